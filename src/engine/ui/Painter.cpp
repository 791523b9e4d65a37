/*
 * Turns rectangles, sprites, polygons and text into one list of triangles in picture pixels. All
 * of them end in Shape, which places the corners by the current matrix, drops what can't be seen
 * and adds the rest to a batch. Matrix, effect, material and clips apply to the shapes that
 * follow, so they have to be set first; Clear resets them and begins a new list. Triangles aren't
 * cut at the clip: it travels with their batch.
 */
#include "engine/ui/Painter.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/render/Screen.h"
#include "engine/ui/TextLayout.h"

namespace {

Rect Common(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - x),
            std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - y)};
}

/// The smallest upright rectangle around all points.
template <class Points, class PlaceOf>
Rect Around(const Points& points, PlaceOf place) {
    // Starts from the first point, so there must be at least one.
    Vector2 low = place(points[0]), high = low;
    for (const auto& point : points) {
        low = glm::min(low, place(point));
        high = glm::max(high, place(point));
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Shares outside of 0 to 1 are clamped before they could spill into the next byte. {1, 0.5, 0, 1}
// gives the bytes 255, 128, 0, 255, which is 0xFF0080FF.
std::uint32_t Packed(Color color) {
    const auto part = [](float share) {
        return static_cast<std::uint32_t>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255));
    };
    return part(color.r) | part(color.g) << 8 | part(color.b) << 16 | part(color.a) << 24;
}

Color Between(Color a, Color b, float share) {
    const auto part = [&](float from, float to) { return from + (to - from) * share; };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}

Color Grey(Color color) {
    const float light = color.r * 0.299f + color.g * 0.587f + color.b * 0.114f;
    return {light, light * 0.95f, light * 0.86f, color.a};  // warm, as all of the interface is
}

/// Where the cells of a sprite begin and end on one axis, in the area and in the texture. The last cell may
/// end early.
struct Cuts {
    std::array<float, 4> area, uv;

    // Moves every cut beyond the end back to it, and the texture's cut by the same share, so that
    // the picture is cut off instead of squeezed. With cuts at 0, 10, 90, 100 and an end of 50,
    // the third goes to 50 with its uv halfway between its neighbour's and its own; the fourth
    // then starts from 50, has a share of 0 and falls on the same spot. That leaves an empty last
    // cell, which Picture skips.
    void EndAt(float end) {
        for (int i = 1; i < 4; ++i) {
            if (area[i] <= end) continue;
            const float begin = area[i - 1], length = area[i] - begin;
            const float share = length > 0 ? std::max(end - begin, 0.0f) / length : 0;
            uv[i] = uv[i - 1] + (uv[i] - uv[i - 1]) * share;
            area[i] = begin + length * share;
        }
    }
};

}  // namespace

void Painter::PushClip(Rect area) {
    // All four corners are placed because the matrix may turn the area; the clip is then the
    // upright rectangle around it, which is larger than the turned area.
    const Vector2 corners[] = {{area.x, area.y},
                               {area.x + area.width, area.y},
                               {area.x, area.y + area.height},
                               {area.x + area.width, area.y + area.height}};
    const Rect placed = Around(corners, [&](Vector2 corner) { return Place(corner); });
    // Each entry is already cut to the one below it, so the last one alone is the whole clip, and
    // popping it brings back the former.
    _clips.push_back(Common(placed, _clips.empty() ? everywhere : _clips.back()));
}

void Painter::PopClip() {
    // Needs a PushClip before it: an empty vector has nothing to pop.
    _clips.pop_back();
}

void Painter::Quad(const Rect& area, const std::shared_ptr<const Texture>& texture, const Rect& uv,
                   const std::array<Color, 4>& colors) {
    // Places count y upwards but the texture counts its rows downwards, so the lower corners take
    // the larger v. Covers relies on the first and third corner lying opposite each other.
    const float right = area.x + area.width, top = area.y + area.height;
    const float uvRight = uv.x + uv.width, uvBottom = uv.y + uv.height;
    const Corner corners[] = {{{area.x, area.y}, {uv.x, uvBottom}, colors[0]},
                              {{right, area.y}, {uvRight, uvBottom}, colors[1]},
                              {{right, top}, {uvRight, uv.y}, colors[2]},
                              {{area.x, top}, {uv.x, uv.y}, colors[3]}};
    Shape(corners, texture, _effect);
}

void Painter::Picture(const Rect& area, const Sprite& sprite, Color color, Vector2 shown) {
    if (!sprite.texture || area.width <= 0 || area.height <= 0) return;
    const auto [left, bottom, right, top] =
        std::array{sprite.border.x, sprite.border.y, sprite.border.z, sprite.border.w};
    const auto width = static_cast<float>(sprite.texture->Width());
    const auto height = static_cast<float>(sprite.texture->Height());
    const Rect& from = sprite.area;
    // One factor for both axes, so that round corners stay round.
    const float scale = std::min(
        {1.0f, area.width / std::max(left + right, 1.0f), area.height / std::max(bottom + top, 1.0f)});

    const float farX = area.x + area.width, farY = area.y + area.height;
    const float fromRight = from.x + from.width, fromBottom = from.y + from.height;
    // The area takes the scaled borders, the texture the full ones. Borders of 20 and 20 in an
    // area 30 wide give a scale of 0.75 if the height allows it: both are 15 wide, the cuts lie at
    // 0, 15, 15, 30, and the middle cell is empty.
    Cuts x{{area.x, area.x + left * scale, farX - right * scale, farX},
           {from.x / width, (from.x + left) / width, (fromRight - right) / width, fromRight / width}};
    Cuts y{{area.y, area.y + bottom * scale, farY - top * scale, farY},
           {fromBottom / height, (fromBottom - bottom) / height, (from.y + top) / height, from.y / height}};
    if (shown.x < 1) x.EndAt(area.x + area.width * std::max(shown.x, 0.0f));
    if (shown.y < 1) y.EndAt(area.y + area.height * std::max(shown.y, 0.0f));

    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect cell{x.area[column], y.area[row], x.area[column + 1] - x.area[column],
                            y.area[row + 1] - y.area[row]};
            // Without borders only the middle cell is left, so a plain sprite costs one quad
            // instead of nine.
            if (cell.width <= 0 || cell.height <= 0) continue;
            // Rows go up while v goes down, so a cell's upper edge, at row + 1, is where its uv
            // begins.
            const Rect uv{x.uv[column], y.uv[row + 1], x.uv[column + 1] - x.uv[column],
                          y.uv[row] - y.uv[row + 1]};
            Quad(cell, sprite.texture, uv, {color, color, color, color});
        }
}

void Painter::Polygon(std::span<const Vector2> corners, const Rect& area,
                      const std::shared_ptr<const Texture>& texture, const Rect& uv, Color color) {
    std::vector<Corner> placed;
    for (const Vector2& corner : corners) {
        // Where the corner lies in the area, as a share of it: 25 in an area from 0 to 100 is
        // 0.25. The area must not be empty, as its size divides here.
        const Vector2 share{(corner.x - area.x) / area.width, (corner.y - area.y) / area.height};
        placed.push_back({corner, {uv.x + uv.width * share.x, uv.y + uv.height * (1 - share.y)}, color});
    }
    Shape(placed, texture, _effect);
}

void Painter::Text(Vector2 topLeft, const TextLayout& layout, Color top, Color bottom) {
    // The text is moved as a whole, before its letters are added, so that the gaps between them
    // stay as they were laid out.
    topLeft = OnWholePixels(topLeft);
    const auto height = std::max(layout.size.y, 1.0f);
    for (const auto& letter : layout.letters) {
        const Rect& area = letter.area;
        // Letters lie below 0, so the negated edge is the distance from the text's top. In a text
        // 40 high, a letter from -30 to -10 takes its upper colour at 0.25 of the way and its
        // lower one at 0.75.
        Color high = Between(top, bottom, std::clamp(-(area.y + area.height) / height, 0.0f, 1.0f));
        Color low = Between(top, bottom, std::clamp(-area.y / height, 0.0f, 1.0f));
        if (letter.ownColor) {
            const auto& [red, green, blue, alpha] = letter.color;
            // A letter's own colour still fades with the text, whose alpha is multiplied in.
            high = {red, green, blue, alpha * high.a};
            low = {red, green, blue, alpha * low.a};
        }
        Letter(topLeft, area, letter.texture, letter.uv, low, high);
    }
}

void Painter::TextBehind(Vector2 topLeft, const TextLayout& layout, Color color) {
    topLeft = OnWholePixels(topLeft);
    for (const auto& letter : layout.outlines.empty() ? layout.letters : layout.outlines)
        Letter(topLeft, letter.area, letter.texture, letter.uv, color, color);
}

void Painter::Letter(Vector2 topLeft, Rect area, const std::shared_ptr<const Texture>& page, const Rect& uv,
                     Color low, Color high) {
    area.x += topLeft.x;
    area.y += topLeft.y;
    // Put back below, so that shapes painted after the text have the graphic's effect again.
    const Effect before = std::exchange(_effect, Effect::Letter);
    // Letters have their own effect, so it is their colours that turn grey.
    if (before == Effect::Grey) {
        low = Grey(low);
        high = Grey(high);
    }
    Quad(area, page, uv, {low, low, high, high});
    _effect = before;
}

void Painter::Shape(std::span<const Corner> corners, const std::shared_ptr<const Texture>& texture,
                    Effect effect) {
    const auto isClear = [](const Corner& corner) { return corner.color.a <= 0; };
    // With a material even clear corners are kept, as its shader may make something visible of
    // them.
    if (!_material && std::ranges::all_of(corners, isClear)) return;
    const Rect clip = _clips.empty() ? everywhere : _clips.back();
    const Rect bounds = Around(corners, [&](const Corner& corner) { return Place(corner.place); });
    const Rect seen = Common(bounds, clip);
    if (seen.width < 0.01f || seen.height < 0.01f) return;  // also what is turned edge-on

    // Everything collected so far would be hidden, so it is dropped. This has to happen before the
    // first vertex number is taken, and it makes this shape's batch the first one, where CoversAll
    // looks.
    const bool covers = Covers(corners, seen, texture.get(), effect);
    if (covers) {
        _vertices.clear();
        _indices.clear();
        _batches.clear();
    }
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    for (const Corner& corner : corners) {
        const Vector2 place = Place(corner.place);
        _vertices.push_back({place.x, place.y, corner.uv.x, corner.uv.y, Packed(corner.color)});
    }
    // Fetched before the indices are added, because a new batch begins at their present count.
    Batch& batch = BatchFor(texture, effect, covers);
    // A fan around the first corner: four corners give the triangles 0, 1, 2 and 0, 2, 3, so 6
    // indices.
    for (std::uint32_t i = 2; i < corners.size(); ++i) {
        _indices.insert(_indices.end(), {first, first + i - 1, first + i});
        batch.count += 3;
    }
}

bool Painter::Covers(std::span<const Corner> corners, const Rect& seen, const Texture* texture,
                     Effect effect) const {
    constexpr float slack = 0.25f;  // pixels are painted where their middles are covered
    // In a picture 1280 wide, a shape from 0.2 to 1279.8 still reaches both sides. A picture
    // without a width, as Clear has by default, is never covered, so nothing is dropped.
    if (_picture.x <= 0 || seen.x > slack || seen.y > slack || seen.x + seen.width < _picture.x - slack ||
        seen.y + seen.height < _picture.y - slack)
        return false;
    if (corners.size() != 4 || effect == Effect::Letter || _material || (texture && !texture->IsSolid()))
        return false;
    // Each corner has to share its x and its y with the first or the third. A square turned by 45
    // degrees fails at its second corner, though the rectangle around it might fill the picture.
    const Vector2 first = Place(corners[0].place), across = Place(corners[2].place);
    return std::ranges::all_of(corners, [&](const Corner& corner) {
        const Vector2 place = Place(corner.place);  // upright: on the sides that meet in the first and third
        return corner.color.a >= 1 && (place.x == first.x || place.x == across.x) &&
               (place.y == first.y || place.y == across.y);
    });
}

Painter::Batch& Painter::BatchFor(const std::shared_ptr<const Texture>& texture, Effect effect, bool covers) {
    const Rect clip = _clips.empty() ? everywhere : _clips.back();
    // Only the last batch can take more: joining an earlier one would put the shape below what was
    // painted in between. Since covers is compared too, a covering batch holds that one shape
    // alone.
    if (!_batches.empty()) {
        Batch& last = _batches.back();
        if (last.texture == texture && last.material == _material && last.effect == effect &&
            last.clip == clip && last.covers == covers)
            return last;
    }
    _batches.push_back(
        {texture, _material, effect, clip, covers, static_cast<std::uint32_t>(_indices.size()), 0});
    return _batches.back();
}

Vector2 Painter::Place(Vector2 point) const {
    // The 1 lets the matrix move the point as well as turn it.
    return Vector2(_matrix * Vector4(point, 0, 1));
}

Vector2 Painter::OnWholePixels(Vector2 point) const {
    const bool onlyMoved =
        _matrix[0][0] == 1 && _matrix[1][1] == 1 && _matrix[0][1] == 0 && _matrix[1][0] == 0;
    // Turned or scaled text can't be brought onto the pixel grid by moving it, so it stays where
    // it is.
    if (!onlyMoved) return point;
    const Vector2 place = Place(point);
    // At a sharpness of 2, a place of 10.3 is 20.6 window pixels, rounded to 21, or 10.5; the
    // point moves by 0.2. Adding that to the object's own units is right only because the matrix
    // doesn't scale.
    return point + glm::round(place * Screen::Sharpness()) / Screen::Sharpness() - place;
}

void Painter::Clear(Vector2 picture) {
    _picture = picture;
    _matrix = Matrix{1};
    _effect = Effect::Plain;
    _material.reset();
    _clips.clear();
    _vertices.clear();
    _indices.clear();
    _batches.clear();
}
