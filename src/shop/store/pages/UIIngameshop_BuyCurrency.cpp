/*
 * Offers amounts of diamonds or coins on one look that serves both kinds of page.
 * `UpdateBuyCurrencyUI` takes the entries of the kind from `DepositactiveData` and has
 * `PaymentItems` fill an item for each. An item keeps its entry, and both the purchase and the
 * flight of the goods work from that. A tap only starts `StorePurchase::Buy`; the flight comes
 * later, when the window passes the paid key to `ShowFlyObject`.
 */
#include "shop/store/pages/UIIngameshop_BuyCurrency.h"

#include "data/GameDataManager.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRewards.h"
#include "ui/look/IconManager.h"

COMPONENT(IngameshopPaymentItem);
COMPONENT(UIIngameshop_BuyCurrency);

// One amount

void IngameshopPaymentItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, PaymentIcon, CurrencyIcon, GetCurrencyText, PaymentName, CashText, BonusText, BonusObj);
    BIND_HANDLERS(bind, BtnClick_BuyPayment);
}

void IngameshopPaymentItem::UpdatePayMentItem(const PaymentItem& entry, Protocol::eCurrencyType currency) {
    // A copy, so a later tap or flight doesn't depend on the store's list, which may have changed
    // by then.
    _keepData = entry;
    const auto item =
        GameDataManager::GetData<Itemlist>(Reward::GetCurrencyItemPKey(currency), Key::Full, false);
    IconManager::GetRawImageIcon(PaymentIcon, entry.IconName);
    IconManager::GetRawImageIcon(CurrencyIcon, item ? item->ItemIcon._String() : "");
    GetCurrencyText->SetText(std::to_string(entry.GetCash));
    PaymentName->SetText(entry.PaymentName);
    CashText->SetText(entry.Price);
    BonusObj->SetActive(entry.HasBonus);
    BonusText->SetText(entry.BonusContent);
}

void IngameshopPaymentItem::BtnClick_BuyPayment() {
    StorePurchase::Buy(_keepData.InagmeShopItemPKey, _keepData.NeedVIPLevel);
}

void IngameshopPaymentItem::ShowFlyObjectInChild() const {
    FlyFrom(*CashText->object, _keepData.GetItemList());
}

// The page

void UIIngameshop_BuyCurrency::Bind(Binder& bind) {
    BIND_FIELDS(bind, BannerTypes, PropagandaTitle, Content, PaymentParentObj, PaymentItems);
}

void UIIngameshop_BuyCurrency::UpdateBuyCurrencyUI(eInGameShopType type) {
    const auto& store = PlayerData::Of<DepositactiveData>();
    if (const InGameShopInfo* page = store.GetInGameShopInfo(type, 0)) {
        PropagandaTitle->SetText(page->PropagandaTextMain);
        Content->SetText(page->PropagandaTextSub);
    }
    const auto* entries = store.GetIngameShopCurrencyItems(type);
    // No list and an empty one count the same: both banners and the entries are hidden, and the
    // return below keeps a null list from being read.
    const bool isEmpty = !entries || entries->empty();
    // Whatever isn't `BuyCash` counts as coins; the window calls this for `BuyCash` and `BuyCoin`
    // only.
    const bool isCash = type == eInGameShopType::BuyCash;
    BannerTypes[0]->SetActive(!isEmpty && !isCash);
    BannerTypes[1]->SetActive(!isEmpty && isCash);
    PaymentParentObj->SetActive(!isEmpty);
    if (isEmpty) return;
    using enum Protocol::eCurrencyType;
    PaymentItems.fill(*entries, [=](IngameshopPaymentItem& item, const PaymentItem& entry) {
        item.UpdatePayMentItem(entry, isCash ? Cash : Coin);
    });
}

void UIIngameshop_BuyCurrency::ShowFlyObject(std::int32_t ingameShopListPKey) const {
    // A key without an item on this page lets nothing fly.
    for (const auto* item : object->GetAllBelow<IngameshopPaymentItem>())
        if (item->GetIngameshopListPKey() == ingameShopListPKey) return item->ShowFlyObjectInChild();
}
