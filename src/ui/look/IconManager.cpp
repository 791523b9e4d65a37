/*
 * Makes the icon prototypes under its own inactive node and finds them again by name. Their loads
 * finish later, and only then does each get the name that GetPrototypeObj looks for, so an earlier
 * lookup logs an error and gives null. Loading an icon into a picture is independent of the
 * prototypes.
 */
#include "ui/look/IconManager.h"

#include <array>
#include <utility>

#include "data/AddressReader.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Picture.h"

COMPONENT(IconManager);

void IconManager::Init() {
    // The widgets become children of this node, so switching it off keeps them all hidden.
    object->SetActive(false);
    constexpr std::array<std::pair<const char*, int>, 2> widgets{
        {{"UIItemIcon", 11}, {"UINPCQuestIcon", 14}}};
    for (const auto& [type, addressKey] : widgets)
        Assets::Instantiate(AddressReader::GetAddress(addressKey), object,
                            {this, [type = type](Object* made) {
                                 if (made) made->SetName(type);
                             }});
}

Object* IconManager::GetPrototypeObj(std::string_view widgetType) const {
    Object* prototype = object->Find(widgetType);
    if (!prototype) Log::Error("Prototype does not contains type [{}]", widgetType);
    return prototype;
}

void IconManager::GetRawImageIcon(Picture* into, std::string iconPath, Callback<void()> done) {
    if (!into) return;
    // Cancelled before anything else, so that an older icon can't turn up after this call, even
    // when the new address is empty.
    into->CancelLoad();
    into->SetOn(false);
    if (iconPath.empty()) return;
    into->Load(std::move(iconPath), {into, [into, done = std::move(done)](bool ok) {
                                         // After a failure the picture stays hidden and done isn't
                                         // called.
                                         if (!ok) return;
                                         into->SetOn(true);
                                         done();
                                     }});
}
