#include "ui/window/UIBackEvent.h"

#include <algorithm>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/system/Json.h"
#include "engine/ui/controls/Button.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIBackEvent);

namespace {

auto& uIBackEvents() {
    static auto& events = *new std::vector<UIBackEvent*>;  // the last one is pressed first
    return events;
}

[[maybe_unused]] const bool hasKey =
    (RegisterNodeKey("back",
                     [](Object& node, const Json& value, const FieldReader&) {
                         node.GetOrAdd<UIBackEvent>()->SetOn(value.get<bool>());
                     }),
     true);

}  // namespace

void UIBackEvent::Add() {
    Remove();
    uIBackEvents().push_back(this);
}

void UIBackEvent::Remove() {
    std::erase(uIBackEvents(), this);
}

void UIBackEvent::OnClilk() {
    if (auto* button = object->Get<Button>()) button->click();
}

bool UIBackEvent::Invoke() {
    if (TutorialManager2::IsHoldingPlayer()) {
        UIPromptMessage::StackMsg(1900110);
        return true;
    }
    auto& events = uIBackEvents();
    if (events.empty()) return false;
    const Ref<UIBackEvent> pressed = events.back();
    events.pop_back();
    const std::size_t place = events.size();
    pressed->OnClilk();
    // Its window may ask first, or go back a page only: then it is there for the next press.
    if (pressed && pressed->IsActive() && std::ranges::find(events, pressed.Get()) == events.end())
        events.insert(events.begin() + static_cast<std::ptrdiff_t>(std::min(place, events.size())),
                      pressed.Get());
    return true;
}
