#pragma once

#include "engine/ui/controls/Control.h"

/// Tells when it is clicked: `"button": "OK", "click": "ClickConfirm true"`. Code may raise `click` as well.
class Button : public Control, public TakesClick {
public:
    Event<> click;

    void Click(PointerEvent& event) override;
    void Bind(Binder& bind) override;
};
