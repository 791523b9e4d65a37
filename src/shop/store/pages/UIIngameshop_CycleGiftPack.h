#pragma once

#include "engine/core/Panel.h"
#include "shop/store/PaymentItem.h"
#include "ui/look/CloneList.h"

class Button;
class Picture;
class StoreRewards;
class Text;

/// A pack that can be bought anew each week or month. Its parcel opens when it is sold out.
class IngameshopCycleGiftPackItem : public Component {
public:
    void UpdateCycleGiftPackItem(const PaymentItem& entry);
    std::int32_t GetKeepDataPKey() const { return _keepData.InagmeShopItemPKey; }
    void ShowFlyObjectInChild() const;
    void Bind(Binder& bind) override;

private:
    void BtnClick_PackView();
    void BtnClick_BuyCyclePack();

    Ref<Text> PackTitle, GetCashText, Content, BtnText;
    Ref<Picture> PackIcon;
    Ref<Button> CyclePackBtn;
    Ref<StoreRewards> Rewards;
    bool _isShowPack = false;  // what is in it
    PaymentItem _keepData;     // without a key: none
};

/// The page of such packs, and of one for nothing.
class UIIngameshop_CycleGiftPack : public Panel {
public:
    void UpdateCycleGiftPack(std::int32_t ingameShopInfoPKey);
    void ShowFlyObject(std::int32_t ingameShopListPKey) const;
    /// The one for nothing was taken.
    void ShowFlyObjectForFree(std::int32_t ingameShopListPKey);
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void updateFreeCycleCountTime();
    void BtnClick_GetFreeReward();

    Ref<Text> PropagandaTitle, Content, FreeNextTimeText;
    Ref<Button> FreeBtn;
    CloneList<IngameshopCycleGiftPackItem> DefaultCycleGiftPackItemObj;
    std::int32_t _ingameShopInfoPKey = 0;
    std::int32_t _freeCycleListPKey = 0;  // the pack for nothing; 0 for none
};
