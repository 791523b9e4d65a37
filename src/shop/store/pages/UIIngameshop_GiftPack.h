#pragma once

#include "engine/core/Panel.h"
#include "shop/store/PaymentItem.h"
#include "ui/lists/LongList.h"

class Button;
class Picture;
class StoreRewards;
class Text;

/// A pack that is sold only so often, ever or until it begins anew.
class IngameshopGiftPackItem : public Panel {
public:
    void UpdateGiftPackItem(const PaymentItem& entry);
    std::int32_t GetKeepDataPKey() const { return _keepData.InagmeShopItemPKey; }
    void ShowFlyObjectInChild() const;
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void CountDownTime();
    void BtnClick_BuyPayment();

    Ref<Text> GiftPackTitle, GiftPackContent_Main, GiftPackContent_Sub, BonusText;
    Ref<Picture> PaymentIcon;
    Ref<StoreRewards> Rewards;
    Ref<Text> CountDownText, BtnText, RemainCount;
    Ref<Button> BuyGiftPackBtn;
    PaymentItem _keepData;  // without a key: none
    bool alreadyOverTime = false;
};

/// The page of all such packs.
class UIIngameshop_GiftPack : public Component {
public:
    void InitGiftPack();
    /// From the first one, or where it stands.
    void ShowGiftPack(bool reset);
    void ShowFlyObject(std::int32_t ingameShopListPKey) const;
    void Bind(Binder& bind) override;

private:
    void OnGiftPackUpdate(IngameshopGiftPackItem& item, const PaymentItem& entry);

    LongList<IngameshopGiftPackItem, PaymentItem> ScrollGiftPackInfo;
    Ref<Object> DefaultGiftPackItem;
};
