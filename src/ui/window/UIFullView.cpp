#include "ui/window/UIFullView.h"

COMPONENT(UIFullView);

void UIFullView::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_HANDLERS(bind, click_Full);
}
