#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Painter.h"

/// Something that the interface shows: an image, a picture, a text. Takes touches unless told otherwise.
class Graphic : public Component {
public:
    Color GetColor() const { return _color; }
    void SetColor(Color color);
    /// Grey and back.
    bool IsGrey() const { return _grey; }
    void SetGrey(bool grey);

    /// Takes touches, apart from being seen.
    bool touchable = true;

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
};
