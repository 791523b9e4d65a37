#include "ui/window/UIFullView.h"

#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIFullView);

/// Gone by itself before the picture is taken.
void UIFullView::RegisterEvent() {
    constexpr std::int32_t wayBack = 1750015;
    UIPromptMessage::StackMsg(wayBack);
}

void UIFullView::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_HANDLERS(bind, click_Full);
}
