#include "engine/ui/controls/Button.h"

COMPONENT(Button);

void Button::Click(PointerEvent&) {
    if (IsUsable()) click();
}

void Button::Bind(Binder& bind) {
    Control::Bind(bind);
    BIND_FIELDS(bind, click);
}
