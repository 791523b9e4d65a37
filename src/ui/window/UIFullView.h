#pragma once

#include "ui/UIBase.h"

/// Nothing but the village. A tap anywhere brings the windows back.
class UIFullView : public UIBase {
public:
    void click_Full() { Close(); }
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
};
