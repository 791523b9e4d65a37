/*
 * Has the interface repainted when SetOrder brings another order, or when the canvas is switched
 * on or off.
 */
#include "engine/ui/layout/UICanvas.h"

#include "engine/core/Binder.h"
#include "engine/ui/Interface.h"

COMPONENT(UICanvas);

void UICanvas::SetOrder(int order) {
    if (order == _order) return;
    _order = order;
    Interface::Repaint();
}

void UICanvas::Bind(Binder& bind) {
    bind.AddField("order", _order);
}

void UICanvas::Enabled() {
    Interface::Repaint();
}
void UICanvas::Disabled() {
    Interface::Repaint();
}
