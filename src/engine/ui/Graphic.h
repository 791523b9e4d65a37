#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/ui/Painter.h"

class Material;

/// Something that the interface shows: an image, a picture, a text. Takes touches unless told otherwise.
class Graphic : public Component {
public:
    Color GetColor() const { return _color; }
    void SetColor(Color color);
    /// Grey and back.
    bool IsGrey() const { return _grey; }
    void SetGrey(bool grey);

    /// Another way to paint it, null for the usual one. Its shader is a file of `assets/shaders` with
    /// `vec4 Look()`, which may use `Seen(at)`, the picture at a point, `uv`, `tint` and uniforms of its own:
    ///
    ///     uniform vec4 shift;
    ///     vec4 Look() { return Seen(uv + shift.xy) * tint; }
    void SetMaterial(std::shared_ptr<const Material> material);
    /// A copy that only this one has, made at the first call. Its values may be set at any time.
    Material& OwnMaterial();

    /// Takes touches, apart from being seen.
    bool touchable = true;

    /// Adds its shapes, with its effect and material, where the matrix puts its object.
    void PaintAt(const Matrix& place, Painter& painter);
    /// Adds its shapes; the painter's matrix is the object's already.
    virtual void Paint(Painter& painter) = 0;

    /// The size that it would like to have. With a width above 0 a text is wrapped in it.
    virtual Vector2 PreferredSize(float /*width*/ = 0) const { return {0, 0}; }

    void Bind(Binder& bind) override;

protected:
    /// Something looks different now: the interface is painted anew before the next picture.
    void Repaint();
    /// It looks different and may want another size.
    void ContentChanged();
    void Enabled() override { ContentChanged(); }
    void Disabled() override { ContentChanged(); }

private:
    Color _color{1, 1, 1, 1};
    bool _grey = false;
    std::shared_ptr<const Material> _material;
    std::shared_ptr<Material> _own;
};
