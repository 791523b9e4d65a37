#include "ui/window/UIBackEvent.h"

#include <vector>

#include "engine/assets/Template.h"
#include "engine/system/Json.h"
#include "engine/ui/controls/Button.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIBackEvent);

namespace {

auto& Shown() {
    static auto& shown = *new std::vector<UIBackEvent*>;  // the last one is pressed first
    return shown;
}

[[maybe_unused]] const bool hasKey =
    (RegisterNodeKey("back",
                     [](Object& node, const Json& value, const FieldReader&) {
                         node.GetOrAdd<UIBackEvent>()->SetOn(value.get<bool>());
                     }),
     true);

}  // namespace

void UIBackEvent::Enabled() {
    Shown().push_back(this);
}

void UIBackEvent::Disabled() {
    std::erase(Shown(), this);
}

bool UIBackEvent::Invoke() {
    if (TutorialManager2::IsHoldingPlayer()) {
        UIPromptMessage::StackMsg(1900110);
        return true;
    }
    if (Shown().empty()) return false;
    const UIBackEvent* pressed = Shown().back();
    Shown().pop_back();
    if (auto* button = pressed->object->Get<Button>()) button->click();
    return true;
}
