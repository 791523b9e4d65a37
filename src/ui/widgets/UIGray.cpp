/*
 * Greys graphics, gives them their colour back and picks text colours that can be read on a
 * button. The two components let an animator's states call the same functions on their own
 * object's graphic, without what lies below.
 */
#include "ui/widgets/UIGray.h"

#include <utility>

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UIGray_Animator);
COMPONENT(UIGrayRecovery_Animator);

void UIGray::SetUIGray(Graphic* graphic, bool children, bool isGray) {
    // Without a graphic nothing below is touched either, even if children is set.
    if (!graphic) return;
    graphic->SetGrey(isGray);
    if (!children) return;
    for (Graphic* below : graphic->object->GetAllBelow<Graphic>(true))  // an icon may still be on its way
        below->SetGrey(isGray);
}

void UIGray::Recovery(Graphic* graphic, bool children) {
    SetUIGray(graphic, children, false);
}

void UIGray::SetButtonTextColor(const Object& node, bool enabled) {
    const auto* surface = node.GetAbove<Image>();
    const Color below = surface ? surface->GetColor() : Color(1, 1, 1, 1);
    // Weighs the channels roughly as the eye does. (0.2, 0.4, 0.6) gives 0.06 + 0.24 + 0.06 =
    // 0.36, a dark surface that gets the light text colours. Without an image above, white is
    // assumed, which gets the dark ones.
    const bool isLight = 0.3f * below.r + 0.6f * below.g + 0.1f * below.b > 0.5f;
    const Color color = isLight   ? enabled ? DARK_ENABLE_COLOR : DARK_DISABLE_COLOR
                        : enabled ? BUTTON_ENABLE_COLOR
                                  : BUTTON_DISABLE_COLOR;
    for (Text* text : node.GetAllBelow<Text>(true))
        text->SetColor(color);
}

void UIGray_Animator::Bind(Binder& bind) {
    BIND_HANDLERS(bind, GrayState);
}

void UIGray_Animator::GrayState(bool entered) {
    // Acts only on a change. So Disabled, which calls this with false, doesn't recolour a graphic
    // that this component hasn't greyed.
    if (std::exchange(_on, entered) != entered) UIGray::SetUIGray(object->Get<Graphic>(), false, entered);
}

void UIGrayRecovery_Animator::Bind(Binder& bind) {
    BIND_HANDLERS(bind, RecoverGray);
}

void UIGrayRecovery_Animator::RecoverGray() {
    UIGray::Recovery(object->Get<Graphic>(), false);
}
