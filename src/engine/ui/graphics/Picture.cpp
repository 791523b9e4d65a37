/*
 * Draws a texture, or a part of one, across the object's rectangle, and gets it by address when
 * needed. SetTexture is the common step: it drops a load under way and forgets the address, so
 * SetAddress and Load call it first and set the address after it. HandleLoaded then takes the
 * texture in. A _loading.number other than 0 means that a load is under way.
 */
#include "engine/ui/graphics/Picture.h"

#include "engine/assets/AssetField.h"
#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/ui/UIRect.h"

namespace {

const AtStart pictureKey([] {
    RegisterNodeKey("picture", [](Object& node, const Json& value, const FieldReader&) {
        node.GetOrAdd<Picture>()->SetAddress(TextOf(value));
    });
});

}  // namespace

COMPONENT(Picture);

void Picture::Bind(Binder& bind) {
    Graphic::Bind(bind);
    bind.AddField("picture", _address);
    bind.AddField("texture", _texture);
    bind.AddField("part", _part);
}

void Picture::CancelLoad() {
    if (!_loading.number) return;
    _loading.Drop();
    _loading = {};
    _address.clear();
}

void Picture::SetTexture(std::shared_ptr<const Texture> texture) {
    CancelLoad();
    _address.clear();
    if (texture == _texture) return;
    _texture = std::move(texture);
    ContentChanged();
}

void Picture::SetAddress(std::string address) {
    // The same address keeps its texture or its running load. An empty one goes on, to remove a
    // texture that code has set without an address.
    if (!address.empty() && address == _address) return;
    SetTexture(nullptr);
    _address = std::move(address);
    if (IsActive()) Enabled();
}

void Picture::Load(std::string address, Callback<void(bool ok)> done) {
    const auto before = _texture;  // as long as it is there, the same one isn't read anew
    SetTexture(nullptr);
    _address = address;
    _loading = Assets::Load<Texture>(
        std::move(address),
        {this, [this, before, done = std::move(done)](std::shared_ptr<const Texture> texture) {
             // Without the address, Enabled won't ask again for what Load couldn't get. After
             // SetAddress it stays, so the next Enabled tries anew.
             if (!texture) _address.clear();
             const bool ok = texture != nullptr;
             HandleLoaded(std::move(texture));
             done(ok);
         }});
}

void Picture::Enabled() {
    Graphic::Enabled();
    if (_address.empty() || _texture || _loading.number) return;
    _loading = Assets::Load<Texture>(_address, {this, &Picture::HandleLoaded});
}

void Picture::HandleLoaded(std::shared_ptr<const Texture> texture) {
    _loading = {};
    _texture = std::move(texture);
    ContentChanged();
}

std::string_view Picture::TextureName() const {
    return _texture ? std::string_view(_texture->name) : std::string_view();
}

void Picture::SetPart(Rect part) {
    if (part == _part) return;
    _part = part;
    Repaint();
}

Vector2 Picture::PreferredSize(float) const {
    if (!_texture) return {0, 0};
    // A texture of 512 by 256 with a part 0.5 wide and 1 high wants 256 by 256.
    return {static_cast<float>(_texture->Width()) * _part.width,
            static_cast<float>(_texture->Height()) * _part.height};
}

void Picture::Paint(Painter& painter) {
    if (!_texture || !object->Rect()) return;
    const Color color = GetColor();
    painter.Quad(object->Rect()->LocalRect(), _texture, _part, {color, color, color, color});
}
