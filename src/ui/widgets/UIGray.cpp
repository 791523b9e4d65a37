#include "ui/widgets/UIGray.h"

#include <utility>

#include "engine/ui/graphics/Text.h"

COMPONENT(UIGray_Animator);
COMPONENT(UIGrayRecovery_Animator);

namespace {

void Set(Graphic* graphic, bool children, bool grey) {
    if (!graphic) return;
    graphic->SetGrey(grey);
    if (!children) return;
    for (Graphic* below : graphic->object->GetAllBelow<Graphic>(true))  // an icon may still be on its way
        below->SetGrey(grey);
}

}  // namespace

void UIGray::SetUIGray(Graphic* graphic, bool children) {
    Set(graphic, children, true);
}

void UIGray::Recovery(Graphic* graphic, bool children) {
    Set(graphic, children, false);
}

void UIGray::SetButtonTextColor(const Object& node, bool enabled) {
    for (Text* text : node.GetAllBelow<Text>(true))
        text->SetColor(enabled ? BUTTON_ENABLE_COLOR : BUTTON_DISABLE_COLOR);
}

void UIGray_Animator::Bind(Binder& bind) {
    BIND_HANDLERS(bind, GrayState);
}

void UIGray_Animator::GrayState(bool entered) {
    if (std::exchange(_on, entered) != entered) Set(object->Get<Graphic>(), false, entered);
}

void UIGrayRecovery_Animator::Bind(Binder& bind) {
    BIND_HANDLERS(bind, RecoverGray);
}

void UIGrayRecovery_Animator::RecoverGray() {
    UIGray::Recovery(object->Get<Graphic>(), false);
}
