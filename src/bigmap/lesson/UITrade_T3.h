#pragma once

#include "ui/UIBase.h"

class UITrade_T2;

/// The panels of the lesson about trade: what the market wants, which animal goes, what it has brought.
class UITrade_T3 : public UIBase {
public:
    Ref<UITrade_T2> T2UI;

    void openMapTrade();
    /// In place of the market's panel.
    void openDispatch();
    void onCLickStartTrade();
    void openQuantityReward();
    void closeQuantityReward();

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    Ref<Object> Dispatch, MapTrade, QuantityReward;
};
