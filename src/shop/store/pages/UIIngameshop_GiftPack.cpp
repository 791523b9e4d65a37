/*
 * Lists the packs with a limited number of purchases and counts down to the moment a recurring one
 * starts anew. InitGiftPack sets up the list, ShowGiftPack then feeds it from the store data, and
 * the list calls OnGiftPackUpdate to fill an item. Each item keeps its own copy of the entry,
 * which its timer, button and reward flight work from.
 */
#include "shop/store/pages/UIIngameshop_GiftPack.h"

#include "data/StringReader.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRewards.h"
#include "ui/look/IconManager.h"

COMPONENT(IngameshopGiftPackItem);
COMPONENT(UIIngameshop_GiftPack);

// One pack

void IngameshopGiftPackItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, GiftPackTitle, GiftPackContent_Main, GiftPackContent_Sub, BonusText, PaymentIcon,
                Rewards, CountDownText, BtnText, RemainCount, BuyGiftPackBtn);
    BIND_HANDLERS(bind, BtnClick_BuyPayment);
}

void IngameshopGiftPackItem::UpdateGiftPackItem(const PaymentItem& entry) {
    constexpr std::int32_t diamonds = 1811228, left = 1811210, leftToday = 1811209;
    // An item can be filled again with another pack. If the flag stayed set from the last one,
    // CountDownTime would return early and leave the old text standing. The entry is copied before
    // that call because the countdown reads it.
    alreadyOverTime = false;
    _keepData = entry;
    GiftPackTitle->SetText(entry.PaymentName);
    IconManager::GetRawImageIcon(PaymentIcon, entry.IconName);
    GiftPackContent_Main->SetText(StringReader::GetString(diamonds, entry.GetCash));
    GiftPackContent_Sub->SetText(entry.Description);
    BonusText->SetText(entry.BonusContent);
    Rewards->Show(entry.RewardPKey);
    CountDownText->object->SetActive(!entry.IsDisposable);
    CountDownTime();
    BtnText->SetText(entry.Price);
    RemainCount->SetText(StringReader::GetString(entry.IsDisposable ? left : leftToday, entry.CanBuyNum));
    // A disposable pack has no time limit, so only the remaining count matters. With 2 left, a
    // recurring pack can be bought until just before ResetTime; with 0 left, neither kind can.
    BuyGiftPackBtn->SetUsable(entry.CanBuyNum > 0 &&
                              (entry.IsDisposable || TimeComponent::GetServerTime() < entry.ResetTime));
}

void IngameshopGiftPackItem::Shown() {
    CallEvery({WhileShown(), [this] { CountDownTime(); }}, 0.5f);
}

void IngameshopGiftPackItem::CountDownTime() {
    constexpr std::int32_t endsIn = 1811208, over = 1811230;
    if (_keepData.InagmeShopItemPKey == 0 || _keepData.IsDisposable || alreadyOverTime) return;
    // Once this turns true, the text for the end is written one time and later ticks return above.
    alreadyOverTime = TimeComponent::GetServerTime() >= _keepData.ResetTime;
    CountDownText->SetText(alreadyOverTime ? StringReader::GetString(over)
                                           : TextWithTimeLeft(endsIn, _keepData.ResetTime));
}

void IngameshopGiftPackItem::BtnClick_BuyPayment() {
    if (_keepData.InagmeShopItemPKey != 0)
        StorePurchase::Buy(_keepData.InagmeShopItemPKey, _keepData.NeedVIPLevel);
}

void IngameshopGiftPackItem::ShowFlyObjectInChild() const {
    FlyFrom(*BuyGiftPackBtn->object, _keepData.GetItemList());
}

// The page

void UIIngameshop_GiftPack::Bind(Binder& bind) {
    BIND_FIELDS(bind, ScrollGiftPackInfo, DefaultGiftPackItem);
}

// Comes before the first ShowGiftPack, which does not set up the list itself.
void UIIngameshop_GiftPack::InitGiftPack() {
    ScrollGiftPackInfo.SetUp(this, DefaultGiftPackItem, &UIIngameshop_GiftPack::OnGiftPackUpdate);
}

void UIIngameshop_GiftPack::OnGiftPackUpdate(IngameshopGiftPackItem& item, const PaymentItem& entry) {
    item.UpdateGiftPackItem(entry);
}

void UIIngameshop_GiftPack::ShowGiftPack(bool reset) {
    const auto& packs = *PlayerData::Of<DepositactiveData>().GetGiftPackItems(eInGameShopType::GiftPack, 0);
    reset ? ScrollGiftPackInfo.Show(packs) : ScrollGiftPackInfo.Change(packs);
}

void UIIngameshop_GiftPack::ShowFlyObject(std::int32_t ingameShopListPKey) const {
    for (const auto* item : object->GetAllBelow<IngameshopGiftPackItem>())
        if (item->GetKeepDataPKey() == ingameShopListPKey) return item->ShowFlyObjectInChild();
}
