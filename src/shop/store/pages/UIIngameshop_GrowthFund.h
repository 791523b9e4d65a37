/*
 * Declares the growth fund page and the item for one of its levels. The page drives the items: it
 * fills them through ShowTier and finds them again by key when a reward arrives.
 */
#pragma once

#include "engine/core/Binder.h"
#include "engine/core/Panel.h"
#include "shop/store/PaymentItem.h"
#include "ui/lists/LongList.h"

class Button;
class Picture;
class Text;

/// What the fund brings at a level.
class IngameshopGrowthFundItem : public Component {
public:
    void UpdateGrowthFundItem(const IngameShopRewardItem& tier);
    std::int32_t GetIngameshopListPKey() const { return _keepPKey; }
    void ShowFlyObjectInChild() const;
    void Bind(Binder& bind) override;

private:
    void BtnClick_GetReward();

    Ref<Object> ArrowObj;
    Ref<Picture> RewardIcon;
    Ref<Text> ConditionText, RewardText, BtnText;
    Ref<Button> GetRewardBtn;
    // Key in IngameshopList, 0 until the first fill. The reward row and the request both go by it.
    std::int32_t _keepPKey = 0;
};

/// A fund that is bought once and pays back with the player's levels.
class UIIngameshop_GrowthFund : public Panel {
public:
    void UpdateGrowthFund();
    void ShowFlyObject(std::int32_t ingameShopListPKey);
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void ShowTier(IngameshopGrowthFundItem& item, const int& index);
    void BtnClick_BuyGrowthFund();

    Ref<Text> PropagandaTitle, Content, PaymentText, NeedVIPText;
    Ref<Button> PaymentBtn;
    // Holds positions in the store data, not the tiers themselves, so filling an item reads the
    // current status.
    LongList<IngameshopGrowthFundItem, int> FundScroll;
    Ref<Object> DefaultFundItemObj;
    // Guards the one-time SetUp of the list in UpdateGrowthFund.
    bool _isInited = false;
};
