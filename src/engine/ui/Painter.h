#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/math/Rotation.h"
#include "engine/render/Texture.h"

class Material;
struct TextLayout;

/// Collects what the interface shows as triangles, back to front. The list is drawn again each frame and made
/// anew only when something has changed.
class Painter {
public:
    struct Vertex {
        float x, y;  // picture pixels from the bottom left
        float u, v;
        std::uint32_t color;  // one byte each: red, green, blue, alpha, from the lowest
    };
    enum class Effect : std::uint8_t { Plain, Grey, Letter };  // Letter: the texture holds coverage only
    struct Batch {
        std::shared_ptr<const Texture> texture;
        std::shared_ptr<const Material> material;
        Effect effect = Effect::Plain;
        Rect clip;
        bool covers = false;                 // all of the picture, and nothing shines through
        std::uint32_t first = 0, count = 0;  // indices
    };
    /// The clip of what isn't clipped.
    static constexpr Rect everywhere{-100000, -100000, 200000, 200000};

    /// Where the following shapes lie: from the object's own units to the picture.
    void SetMatrix(const Matrix& matrix) { _matrix = matrix; }
    void SetEffect(Effect effect) { _effect = effect; }
    /// Null for the usual look. Its values are read when the picture is drawn.
    void SetMaterial(std::shared_ptr<const Material> material) { _material = std::move(material); }
    /// Nothing is seen outside of the area, which lies where a shape of this place would, and is cut to the
    /// one before.
    void PushClip(Rect area);
    void PopClip();

    /// Colours from the lower left, counter-clockwise; `uv` is a part of the texture, 0 to 1, the top row at
    /// 0.
    void Quad(const Rect& area, const std::shared_ptr<const Texture>& texture, const Rect& uv,
              const std::array<Color, 4>& colors);
    /// Stretches the sprite over the area; its borders keep their size, and shrink together where the area is
    /// too small for them. `shown` is the share that is seen, from the left and from the bottom.
    void Picture(const Rect& area, const Sprite& sprite, Color color, Vector2 shown = {1, 1});
    /// The part of a stretched texture that lies within a polygon, all of which its first corner sees.
    void Polygon(std::span<const Vector2> corners, const Rect& area,
                 const std::shared_ptr<const Texture>& texture, const Rect& uv, Color color);
    /// From the colour at the text's top to that at its bottom; letters with a colour of their own keep it.
    void Text(Vector2 topLeft, const TextLayout& layout, Color top, Color bottom);
    /// What lies behind the text: its outlines, or its letters when it has none, in one colour.
    void TextBehind(Vector2 topLeft, const TextLayout& layout, Color color);

    /// What covers all of a picture of this size drops what lies below it.
    void Clear(Vector2 picture = {0, 0});
    /// Nothing is seen of what lies behind the interface.
    bool CoversAll() const { return !_batches.empty() && _batches[0].covers; }
    const std::vector<Vertex>& Vertices() const { return _vertices; }
    const std::vector<std::uint32_t>& Indices() const { return _indices; }
    const std::vector<Batch>& Batches() const { return _batches; }

private:
    struct Corner {
        Vector2 place, uv;
        Color color;
    };
    void Letter(Vector2 topLeft, Rect area, const std::shared_ptr<const Texture>& page, const Rect& uv,
                Color low, Color high);
    void Shape(std::span<const Corner> corners, const std::shared_ptr<const Texture>& texture, Effect effect);
    bool Covers(std::span<const Corner> corners, const Rect& seen, const Texture* texture,
                Effect effect) const;
    Batch& BatchFor(const std::shared_ptr<const Texture>& texture, Effect effect, bool covers);
    Vector2 Place(Vector2 point) const;
    Vector2 OnWholePixels(Vector2 point) const;

    Vector2 _picture{0, 0};
    Matrix _matrix{1};
    Effect _effect = Effect::Plain;
    std::shared_ptr<const Material> _material;
    std::vector<Rect> _clips;
    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::vector<Batch> _batches;
};
