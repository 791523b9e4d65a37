/*
 * Declares an item for one amount on sale and the page that fills such items, for diamonds and
 * coins alike.
 */
#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "protocol/enums/PlayerEnums.h"
#include "shop/store/PaymentItem.h"
#include "ui/look/CloneList.h"

class Picture;
class Text;

/// Diamonds or coins at a price.
class IngameshopPaymentItem : public Component {
public:
    void UpdatePayMentItem(const PaymentItem& entry, Protocol::eCurrencyType currency);
    // The key by which the page finds the item again after a payment.
    std::int32_t GetIngameshopListPKey() const { return _keepData.InagmeShopItemPKey; }
    void ShowFlyObjectInChild() const;
    void Bind(Binder& bind) override;

private:
    void BtnClick_BuyPayment();

    Ref<Picture> PaymentIcon, CurrencyIcon;
    Ref<Text> GetCurrencyText, PaymentName, CashText, BonusText;
    Ref<Object> BonusObj;
    // Copied in by `UpdatePayMentItem`; buying and flying both read it.
    PaymentItem _keepData;
};

/// The pages that sell them.
class UIIngameshop_BuyCurrency : public Component {
public:
    void UpdateBuyCurrencyUI(eInGameShopType type);
    void ShowFlyObject(std::int32_t ingameShopListPKey) const;
    void Bind(Binder& bind) override;

private:
    std::vector<Ref<Object>> BannerTypes;  // coins, diamonds
    Ref<Text> PropagandaTitle, Content;
    // Hidden, along with both banners, when the kind has nothing to sell.
    Ref<Object> PaymentParentObj;
    CloneList<IngameshopPaymentItem> PaymentItems;
};
