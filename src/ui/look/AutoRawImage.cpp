/*
 * Shows a picture loaded by address, or a texture handed in, and hides it while there is none.
 * Created loads the bound address unless a Reload came earlier. Loading hides the picture first
 * and HandleLoaded shows it again on success, so a failed load leaves it hidden.
 */
#include "ui/look/AutoRawImage.h"

#include "data/LangList.h"
#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/system/Settings.h"
#include "engine/ui/graphics/Picture.h"

COMPONENT(AutoRawImage);

namespace {
const AtStart iconKey([] {
    RegisterNodeKey("icon", [](Object& node, const Json& value, const FieldReader& reader) {
        node.GetOrAdd<Picture>();
        Binder bind;
        node.GetOrAdd<AutoRawImage>()->Bind(bind);
        // The value is read just as the component's bound field would be, so this name has to
        // match the one in Bind.
        const auto* address = bind.FindField("IconAddress");
        address->kind->read(address->place, value, reader);
    });
});
}  // namespace

std::string AddressForLanguage(const std::string& address) {
    return address + "_" + NameOf(LangList{Settings::GetInt("lang")});
}

void AutoRawImage::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconAddress, isLanguage, hideByDeactivateElseDisable, onLoadSuccessEvent);
}

Picture& AutoRawImage::Image() {
    return *object->GetOrAdd<Picture>();
}

bool AutoRawImage::IsSeen() {
    return Image().GetTexture() && Image().IsOn() && object->IsShownItself();
}

void AutoRawImage::SetSeen(bool seen) {
    if (hideByDeactivateElseDisable)
        object->SetActive(seen);
    else
        Image().SetOn(seen);
}

void AutoRawImage::Created() {
    const bool hasOwn = Image().GetTexture() || !Image().Address().empty();
    // With neither a bound address nor a picture set beforehand, this passes an empty path, which
    // hides the picture.
    if (!_settedTexture && !(IconAddress.empty() && hasOwn)) Reload(IconAddress);
}

void AutoRawImage::Reload(const std::string& path) {
    _settedTexture = true;
    const std::string address = isLanguage && !path.empty() ? AddressForLanguage(path) : path;
    // A picture that already shows this address stays as it is, and the event isn't raised again.
    if (!address.empty() && IsSeen() && Image().Address() == address) return;
    Hide();
    if (!address.empty()) Image().Load(address, {this, &AutoRawImage::HandleLoaded});
}

void AutoRawImage::HandleLoaded(bool ok) {
    if (!ok) return;
    SetSeen(true);
    onLoadSuccessEvent();
}

void AutoRawImage::Reload(std::shared_ptr<const Texture> texture) {
    _settedTexture = true;
    CancelLoad();
    // Noted before the move, which leaves the pointer empty.
    const bool isGiven = texture != nullptr;
    if (isGiven) Image().SetTexture(std::move(texture));
    SetSeen(isGiven);
    onLoadSuccessEvent();
}

void AutoRawImage::Hide() {
    CancelLoad();
    SetSeen(false);
}

void AutoRawImage::CancelLoad() {
    Image().CancelLoad();
}
