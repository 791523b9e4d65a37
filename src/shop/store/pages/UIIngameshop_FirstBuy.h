#pragma once

#include "engine/core/Binder.h"

class Button;
class StoreRewards;
class Text;

/// The present for the first purchase.
class UIIngameshop_FirstBuy : public Component {
public:
    void UpdateFirstBuyUI();
    void UpdateFirstBuyBtnText();
    /// It is the player's.
    void GotRewardShowFlyObject();
    void Bind(Binder& bind) override;

private:
    void BtnClick_OpenBuyCash();
    void BtnClick_TakeReward();

    Ref<Text> PropagandaTitle, TitleName, Content;
    Ref<StoreRewards> Rewards;
    Ref<Object> BtnBuyCashObj;
    Ref<Button> BtnTakeReward;
    std::int32_t _rewardID = 0;  // row of `RewardList`
};
