/*
 * Announces a usable button's click to all listeners, then raises its own.
 */
#include "engine/ui/controls/Button.h"

COMPONENT(Button);

void Button::Click(PointerEvent&) {
    if (!IsUsable()) return;
    Tapped()(*this);
    click();
}

void Button::Bind(Binder& bind) {
    Control::Bind(bind);
    BIND_FIELDS(bind, click);
}
