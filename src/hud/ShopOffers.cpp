// What the shop offers beside the small map: something special in place of its plain button, and a pack for a
// short time.

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "hud/UIMapInfo.h"
#include "player/PlayerData.h"
#include "session/clock/Countdown.h"
#include "shop/store/DepositactiveData.h"
#include "ui/TutorialManager2.h"
#include "ui/look/IconManager.h"

static DepositactiveData& Shop() {
    return PlayerData::Of<DepositactiveData>();
}

// The two offers are independent of each other: either can be shown without the other.
void UIMapInfo::HandleUpdateIngameShop() {
    updateShowMallUI();
    updateShowTriggerPackUI();
}

// Something special

std::optional<UIMapInfo::Offer> UIMapInfo::FirstPurchase() {
    // Goes from the item for the first purchase to the shop page it belongs to. If either row is
    // missing there is no offer.
    const auto item = GameDataManager::GetData<IngameshopList>(Shop().FirstBuyPKey, Key::Any, false);
    const auto page =
        item ? GameDataManager::GetData<IngameshopInfo>(item->InGameShopInfopkey, Key::Any, false)
             : std::nullopt;
    if (!page) return std::nullopt;
    // An end time of 0 means that the offer doesn't run out, so its name is shown where a
    // countdown would be.
    return Offer{static_cast<eInGameShopType>(page->ShopIndex), page->Pkey, 0,
                 StringReader::GetString(page->IngameshopName), page->IngameshopIcon._String()};
}

/// What the game's designers have chosen, as long as the player can have it.
std::optional<UIMapInfo::Offer> UIMapInfo::FeaturedOffer() {
    constexpr std::int32_t featuredPage = 2000146;
    const DepositactiveData& shop = Shop();
    // Until the gift for the first payment has been fetched, that offer goes before the chosen
    // one. If its rows are missing, the plain button stays; the chosen page isn't tried instead.
    if (shop.FirstPaymentStatus != eFirstPaymentStatus::Got) return FirstPurchase();
    const std::int32_t key = GameDataManager::GetVariableInteger(featuredPage, 0);
    const auto page = GameDataManager::GetData<IngameshopInfo>(key, Key::Any, false);
    if (!page) return std::nullopt;
    // The name stays empty, because the kinds accepted below take an end time from the shop, and
    // the name is shown only when that time is 0.
    Offer offer{static_cast<eInGameShopType>(page->ShopIndex), key, 0, "", page->IngameshopIcon._String()};
    switch (offer.type) {
        case eInGameShopType::AccuPayment:
            if (!shop.GetInGameShopInfo(offer.type, 0) || !shop.IsAccuPaymentCanGet()) return std::nullopt;
            offer.endTime = shop.AccuExpiredTime;
            return offer;
        case eInGameShopType::MainGiftPack:
            if (!shop.GetInGameShopInfo(offer.type, key) || !shop.IsMainGifPackCanBuy(key))
                return std::nullopt;
            // The checks above come first, since the pack is used here without another test.
            offer.endTime = shop.GetMainGiftPack(key)->EndTimeSeconds;
            return offer;
        // Any other kind of page can't be featured and leaves the plain button in place.
        default:
            return std::nullopt;
    }
}

void UIMapInfo::updateShowMallUI() {
    // While the shop can't be used, no offer is even looked for.
    const auto offer = Shop().DepositactiveCanUseStatus ? FeaturedOffer() : std::nullopt;
    if (!offer) return defaultIngameShopIcon();
    // Kept for the click, which comes later and has only these two to go by.
    _keepType = offer->type;
    _keepSpIngamShopPKey = offer->shopInfoPKey;
    IngameShopObj->SetActive(false);
    SpIngameShopObj->SetActive(true);
    CountDownObj->SetActive(true);
    IconManager::GetRawImageIcon(SpIngameShopIcon, offer->icon);
    updateSpIngameShopTime(*offer);
}

void UIMapInfo::updateSpIngameShopTime(const Offer& offer) {
    // When the time is up the callback brings the plain button back by itself.
    if (offer.endTime != 0)
        return Countdown::Show(SpIngameShopCountDown, offer.endTime,
                               {this, &UIMapInfo::defaultIngameShopIcon});
    // The same text may still be counting for an earlier offer, which would write over the name.
    Countdown::Stop(SpIngameShopCountDown);
    SpIngameShopCountDown->SetText(offer.name);
}

// Swaps the buttons back and forgets the offer, so that nothing of it is left for a later click.
void UIMapInfo::defaultIngameShopIcon() {
    IngameShopObj->SetActive(true);
    SpIngameShopObj->SetActive(false);
    CountDownObj->SetActive(false);
    _keepType = eInGameShopType::None;
    _keepSpIngamShopPKey = 0;
}

void UIMapInfo::BtnClick_OpenInGameShop() {
    DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::BuyCash, 0);
}

void UIMapInfo::BtnClick_OpenSpIngameShop() {
    // The offer may have gone since the button was drawn, so the shop is asked again. If it has,
    // the plain button returns and no request is sent.
    if (Shop().GetInGameShopInfo(_keepType, _keepSpIngamShopPKey))
        return DepositactiveData::GetDepositactiveDataToServer(_keepType, _keepSpIngamShopPKey);
    Log::Error("活動已不存在，進行必要更新");
    defaultIngameShopIcon();
}

// A pack for a short time

void UIMapInfo::updateShowTriggerPackUI() {
    const bool isOpen = Shop().DepositactiveCanUseStatus &&
                        TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Mall);
    const auto* pack = isOpen ? Shop().GetMainUIShowTrigger() : nullptr;
    TriggerPackObj->SetActive(pack);
    // Cleared before the early return, so that without a pack the click finds 0 and does nothing.
    _keepTriggerShopInfoPKey = 0;
    if (!pack) return;
    const PaymentItem& entry = pack->PackPaymentItem;
    // The pack names an item, while requests to the shop need the key of the page it is on.
    _keepTriggerShopInfoPKey = DepositactiveData::GetIngameShopInfoPkeyByItemPKey(entry.InagmeShopItemPKey);
    IconManager::GetRawImageIcon(TriggerPackIcon, entry.IconName);
    updateTriggerPackTime(pack->EndTimeSeconds);
}

void UIMapInfo::updateTriggerPackTime(std::uint64_t endTime) {
    Countdown::Show(TriggerPackCountDownText, endTime, {this, &UIMapInfo::EndTriggerPack});
}

void UIMapInfo::EndTriggerPack() {
    // The pack is marked as over before the refresh, which then looks for whichever pack is to be
    // shown next, or hides the button. The key must still be the old one here, as the refresh
    // clears it.
    Shop().SetGiftPackTimeOver(eInGameShopType::TriggerPack, _keepTriggerShopInfoPKey);
    updateShowTriggerPackUI();
}

void UIMapInfo::BtnClick_OpenTriggerIngameShop() {
    if (_keepTriggerShopInfoPKey != 0)
        DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::TriggerPack,
                                                        _keepTriggerShopInfoPKey);
}
