#pragma once

#include <vector>

#include "engine/core/Panel.h"
#include "ui/look/CloneList.h"

class Graphic;
class Text;
class TipOperate;
struct VipList;

/// A bonus of a level.
class VipBuff : public Component {
public:
    Ref<Text> buffText;
    Ref<Object> showNewObj;

    void Bind(Binder& bind) override;
};

/// The page of a VIP level: what it brings, its daily gift and its pack.
class VipInfo : public Panel {
public:
    /// By full key of `VipList`.
    void Setup(std::int32_t id);
    /// What asks to be tapped, unless something lies over it.
    void UpdateFX(bool isUperPanelOpen);

    Ref<Object> VipRankFreeGiftGroup, VipRankBuyGiftGroup;  // the two boxes, as far as they can be taken

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void ShowFreeGift(const VipList& level);
    void ShowBuyGift(const VipList& level);
    void CountDown();
    void click_VipRankDailyFreeGift();
    void click_VipRankDailyBuyGift();

    Ref<Text> LeftTitle, RightTitle;
    CloneList<VipBuff> buffItemBase;
    Ref<Object> NoBuffObj;

    Ref<Graphic> VipRankFreeGiftBox, VipRankBuyGiftBox;
    Ref<Object> VipRankFreeGiftFX, VipRankBuyGiftFX;
    Ref<TipOperate> VipRankFreeGiftTip, VipRankBuyGiftTip;
    Ref<Object> VipRankFreeGiftCanNot, VipRankBuyGiftCanNot;
    Ref<Text> VipRankFreeGiftCanNotText, VipRankBuyGiftCanNotText;
    Ref<Object> VipRankFreeGiftCD, VipRankBuyGiftPurchased;
    Ref<Text> VipRankFreeGiftCDText, VipRankBuyGiftPrice;

    std::int32_t _id = 0;
    bool isFreeBigtUpdating = false;  // the daily gift is taken: the time until the next is shown
};
