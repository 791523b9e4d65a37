#pragma once

#include "engine/core/Panel.h"
#include "shop/store/PaymentItem.h"
#include "ui/lists/LongList.h"

class Button;
class Picture;
class Text;

/// A pack that brings something on each of many days. What it shows follows from its state in the catalogue.
class IngameshopDaySupplyItem : public Panel {
public:
    void UpdateDaySupplyItem(const DaySupplyData& pack);
    std::int32_t GetIngameshopListPKey() const { return _keepPKey; }
    /// What the purchase brings, or what the day does.
    void ShowFlyObjectInChild(bool isAfterPurchase);
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void changeStatusAndUpdateUI(eIngameShopRewardStatus status);
    void updateCountTimeProcess();
    void BtnClick_BuyDaySupply();
    void BtnClick_GetDaySupplyReward();

    Ref<Picture> SupplyIcon;
    Ref<Object> NextGetTimeObj, GetBtnObj;
    Ref<Button> BuyBtnObj;
    Ref<Text> NextGetTimeText, SupplyTitle, RewardText, Content, BtnText, TimeInfo;
    std::int32_t _keepPKey = 0;
    eIngameShopRewardStatus _nowStatus = eIngameShopRewardStatus::CanBuy;
    std::uint64_t _resetTime = 0;  // when all of it is over, in server milliseconds
};

/// The page of such packs.
class UIIngameshop_DaySupply : public Component {
public:
    void UpdateDaySupply();
    void ShowFlyObject(std::int32_t ingameShopListPKey, bool isAfterPurchase) const;
    void Bind(Binder& bind) override;

private:
    void ShowPack(IngameshopDaySupplyItem& item, const int& index);

    Ref<Text> PropagandaTitle, Content;
    LongList<IngameshopDaySupplyItem, int> DaySupplyScroll;
    Ref<Object> DefaultDaySupplyItemObj;
    bool _isInited = false;
};
