/*
 * Shows a sprite, or a plain area in its colour when it has neither sprite nor address. An address
 * is resolved only while the image is active: `Enabled` looks at once or asks for the atlas, and
 * `Look` then takes the sprite. `Paint` draws nothing while an address has no sprite yet. It fills
 * straight through `Picture`, and a partial radial fill as a polygon.
 */
#include "engine/ui/graphics/Image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/assets/AssetField.h"
#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Atlases.h"
#include "engine/ui/graphics/Fields.h"

namespace {

// Must keep the order of `FillWay`: the place of a name here is cast to the enumerator.
constexpr std::string_view fillNames[] = {"horizontal", "vertical", "radial"};

const AtStart imageKey([] {
    RegisterNodeKey("image", [](Object& node, const Json& value, const FieldReader&) {
        node.GetOrAdd<Image>()->SetAddress(TextOf(value));
    });
});

}  // namespace

template <>
struct FieldTraits<FillWay> : NamedField<FillWay, fillNames> {};

COMPONENT(Image);

void Image::Bind(Binder& bind) {
    Graphic::Bind(bind);
    bind.AddField("image", _address);
    bind.AddField("sprite", _sprite);
    bind.AddField("atlas", _atlas);
    bind.AddField("fill", _fill);
    bind.AddField("fillWay", _fillWay);
    bind.AddField("keepsShape", _keepsShape);
}

void Image::SetSprite(std::shared_ptr<const Sprite> sprite) {
    // The same sprite counts as no change only without an address; otherwise the address still has
    // to be cleared.
    if (_address.empty() && sprite == _sprite) return;
    _address.clear();
    _atlas.reset();
    _sprite = std::move(sprite);
    ContentChanged();
}

void Image::SetAddress(std::string address) {
    // An empty address always goes on, because a sprite that was set directly has an empty address
    // too and must be removed.
    if (!address.empty() && address == _address) return;
    // Comes first, since it clears the address that is set next.
    SetSprite(nullptr);
    _address = std::move(address);
    if (IsActive()) Enabled();
}

void Image::Enabled() {
    Graphic::Enabled();
    if (_address.empty() || _sprite) return;
    // The part after the last slash names the sprite: "ui/coin" is "coin" in the atlas "ui", and
    // "a/b/c" is "c" in "a/b".
    const std::string atlas = _address.substr(0, _address.rfind('/'));
    if (Atlases::Find(atlas))
        Look();
    else
        Atlases::Ask(atlas, {this, &Image::Look});
}

/// Also told when an atlas has come that is no longer wanted: it looks only for what is wanted now.
void Image::Look() {
    if (_address.empty() || _sprite) return;
    const auto slash = _address.rfind('/');
    const auto atlas = Atlases::Find(_address.substr(0, slash));
    // The source may have answered that there is no such atlas; the image then stays unseen.
    if (!atlas) return;
    _sprite = atlas->Find(std::string_view(_address).substr(slash + 1));
    if (!_sprite) return Log::Write(Log::Level::Warning, "no sprite '" + _address + "'", object);
    // `Atlases` holds only a weak reference, so this one keeps the atlas loaded for as long as the
    // image uses it.
    _atlas = atlas;
    ContentChanged();
}

void Image::SetFill(float share) {
    share = std::clamp(share, 0.0f, 1.0f);
    if (share == _fill) return;
    _fill = share;
    Repaint();
}

void Image::SetFillWay(FillWay way) {
    _fillWay = way;
    Repaint();
}

Vector2 Image::PreferredSize(float) const {
    return _sprite ? Vector2(_sprite->area.width, _sprite->area.height) : Vector2(0, 0);
}

Rect Image::Area() const {
    Rect area = object->Rect()->LocalRect();
    const Vector2 own = PreferredSize();
    if (!_keepsShape || own.x <= 0 || own.y <= 0) return area;
    // The smaller scale fits both ways: a sprite of 50 by 50 in 200 by 100 doubles to 100 by 100
    // and gets 50 free on each side.
    const float scale = std::min(area.width / own.x, area.height / own.y);
    const Vector2 size = own * scale;
    return {area.x + (area.width - size.x) / 2, area.y + (area.height - size.y) / 2, size.x, size.y};
}

void Image::Paint(Painter& painter) {
    if (!object->Rect() || _fill <= 0) return;
    // Without this a white area would show until the atlas arrives.
    if (!_sprite && !_address.empty()) return;
    const Rect area = Area();
    if (area.width <= 0 || area.height <= 0) return;
    // A full radial fill takes the ordinary way below, where `Vector2(_fill, 1)` is then the whole
    // picture.
    if (_fillWay == FillWay::Radial && _fill < 1) return PaintRadial(painter, area);

    static const Sprite plain{"", Texture::White(), {0, 0, 1, 1}, {0, 0, 0, 0}};
    painter.Picture(area, _sprite ? *_sprite : plain, GetColor(),
                    _fillWay == FillWay::Vertical ? Vector2(1, _fill) : Vector2(_fill, 1));
}

/// A fan around the middle: up, over the corners that are passed, to the border at the end's angle.
void Image::PaintRadial(Painter& painter, const Rect& area) const {
    const auto at = [&](float x, float y) {
        return area.Center() + Vector2(x * area.width / 2, y * area.height / 2);
    };
    std::vector<Vector2> corners{at(0, 0), at(0, 1)};
    static constexpr std::array<Vector2, 4> passed{{{1, 1}, {1, -1}, {-1, -1}, {-1, 1}}};
    // Corners lie at an eighth, three eighths and so on of the turn. A fill of 0.5 passes the two
    // on the right and ends at (0, -1), the middle of the lower border.
    for (int i = 0; i < 4; ++i)
        if (_fill > 0.125f + 0.25f * static_cast<float>(i)) corners.push_back(at(passed[i].x, passed[i].y));
    const float angle = _fill * 2 * std::numbers::pi_v<float>;
    // Dividing by the larger part moves the point from the circle out to the border of the square.
    const float x = std::sin(angle), y = std::cos(angle), reach = std::max(std::abs(x), std::abs(y));
    corners.push_back(at(x / reach, y / reach));

    if (!_sprite) return painter.Polygon(corners, area, Texture::White(), {0, 0, 1, 1}, GetColor());
    const auto& texture = _sprite->texture;
    const auto width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    const Rect& part = _sprite->area;
    // The sprite's pixels as shares of its whole texture, since an atlas holds many sprites in
    // one.
    painter.Polygon(corners, area, texture,
                    {part.x / width, part.y / height, part.width / width, part.height / height}, GetColor());
}
