#pragma once

#include "ui/UIBase.h"

/// From here the lesson about trade leads onto a small map of its own.
class UITrade_T1 : public UIBase {
public:
    void TeachStep_Click();
    void Bind(Binder& bind) override;
};
