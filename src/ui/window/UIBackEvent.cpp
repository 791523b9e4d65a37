#include "ui/window/UIBackEvent.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/system/Json.h"
#include "engine/ui/controls/Button.h"
#include "ui/TutorialManager2.h"
#include "ui/UIBase.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIBackEvent);

namespace {

auto& uIBackEvents() {
    static auto& events = *new std::vector<UIBackEvent*>;  // the last one is pressed first
    return events;
}

const AtStart backKey([] {
    RegisterNodeKey("back", [](Object& node, const Json& value, const FieldReader&) {
        node.GetOrAdd<UIBackEvent>()->SetOn(value.get<bool>());
    });
});

/// The layer, and the place among its windows: what lies on top has the greatest.
std::pair<int, int> PlaceOf(const UIBackEvent* event) {
    const auto* window = event->object->GetAbove<UIBase>();
    return window ? std::pair(window->uiLayer, window->object->SiblingIndex()) : std::pair(-1, 0);
}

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
    // A window may have come up beneath a question: what lies on top is closed first.
    const auto top = std::ranges::max_element(events.rbegin(), events.rend(), {}, &PlaceOf).base() - 1;
    const Ref<UIBackEvent> pressed = *top;
    const auto place = static_cast<std::size_t>(top - events.begin());
    events.erase(top);
    pressed->OnClilk();
    // Its window may ask first, or go back a page only: then it is there for the next press.
    if (pressed && pressed->IsActive() && std::ranges::find(events, pressed.Get()) == events.end())
        events.insert(events.begin() + static_cast<std::ptrdiff_t>(std::min(place, events.size())),
                      pressed.Get());
    return true;
}
