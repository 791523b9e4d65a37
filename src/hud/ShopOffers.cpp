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
#include "session/TimeComponent.h"
#include "shop/DepositactiveData.h"
#include "ui/look/IconManager.h"

static DepositactiveData& Shop() {
    return PlayerData::Of<DepositactiveData>();
}

/// Milliseconds until that time, and the text for them.
static std::uint64_t ShowTimeLeft(Text& into, std::uint64_t end) {
    constexpr std::int32_t nothingLeft = 1800006;
    const std::uint64_t now = TimeComponent::GetServerTime(), left = end > now ? end - now : 0;
    into.SetText(StringReader::GetCountDownTimeMilliseconds(left, nothingLeft));
    return left;
}

/// That of the offer before goes, also when the new one has none.
static void ShowIcon(Picture& into, const std::string& icon) {
    into.SetOn(false);
    IconManager::GetRawImageIcon(&into, icon);
}

void UIMapInfo::HandleUpdateIngameShop() {
    updateShowMallUI();
    updateShowTriggerPackUI();
}

// Something special

std::optional<UIMapInfo::Offer> UIMapInfo::FirstPurchase() {
    const auto item = GameDataManager::GetData<IngameshopList>(Shop().FirstBuyPKey, Key::Any, false);
    const auto page =
        item ? GameDataManager::GetData<IngameshopInfo>(item->InGameShopInfopkey, Key::Any, false)
             : std::nullopt;
    if (!page) return std::nullopt;
    return Offer{static_cast<eInGameShopType>(page->ShopIndex), page->Pkey, 0,
                 StringReader::GetString(page->IngameshopName), page->IngameshopIcon._String()};
}

/// What the game's designers have chosen, as long as the player can have it.
std::optional<UIMapInfo::Offer> UIMapInfo::FeaturedOffer() {
    constexpr std::int32_t featuredPage = 2000146;
    const DepositactiveData& shop = Shop();
    if (shop.FirstPaymentStatus != eFirstPaymentStatus::Got) return FirstPurchase();
    const std::int32_t key = GameDataManager::GetVariableInteger(featuredPage, 0);
    const auto page = GameDataManager::GetData<IngameshopInfo>(key, Key::Any, false);
    if (!page) return std::nullopt;
    Offer offer{static_cast<eInGameShopType>(page->ShopIndex), key, 0, "", page->IngameshopIcon._String()};
    switch (offer.type) {
        case eInGameShopType::AccuPayment:
            if (!shop.GetInGameShopInfo(offer.type, 0) || !shop.IsAccuPaymentCanGet()) return std::nullopt;
            offer.endTime = shop.AccuExpiredTime;
            return offer;
        case eInGameShopType::MainGiftPack:
            if (!shop.GetInGameShopInfo(offer.type, key) || !shop.IsMainGifPackCanBuy(key))
                return std::nullopt;
            offer.endTime = shop.GetMainGiftPack(key)->EndTime;
            return offer;
        default:
            return std::nullopt;
    }
}

void UIMapInfo::updateShowMallUI() {
    const auto offer = Shop().DepositactiveCanUseStatus ? FeaturedOffer() : std::nullopt;
    if (!offer) return defaultIngameShopIcon();
    _keepType = offer->type;
    _keepSpIngamShopPKey = offer->shopInfoPKey;
    _spIngameShopCountTime = offer->endTime;
    IngameShopObj->SetActive(false);
    SpIngameShopObj->SetActive(true);
    CountDownObj->SetActive(true);
    SpIngameShopCountDown->SetText(offer->name);
    updateSpIngameShopTime();
    ShowIcon(*SpIngameShopIcon, offer->icon);
}

void UIMapInfo::defaultIngameShopIcon() {
    IngameShopObj->SetActive(true);
    SpIngameShopObj->SetActive(false);
    CountDownObj->SetActive(false);
    _keepType = eInGameShopType::None;
    _keepSpIngamShopPKey = 0;
    _spIngameShopCountTime = 0;
}

/// One that has ended leaves its place empty until there is news from the shop.
void UIMapInfo::updateSpIngameShopTime() {
    if (_spIngameShopCountTime == 0 || ShowTimeLeft(*SpIngameShopCountDown, _spIngameShopCountTime) > 0)
        return;
    SpIngameShopObj->SetActive(false);
    CountDownObj->SetActive(false);
    _spIngameShopCountTime = 0;
}

void UIMapInfo::BtnClick_OpenInGameShop() {
    DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::BuyCash, 0);
}

void UIMapInfo::BtnClick_OpenSpIngameShop() {
    if (Shop().GetInGameShopInfo(_keepType, _keepSpIngamShopPKey))
        return DepositactiveData::GetDepositactiveDataToServer(_keepType, _keepSpIngamShopPKey);
    Log::Error("活動已不存在，進行必要更新");
    defaultIngameShopIcon();
}

// A pack for a short time

void UIMapInfo::updateShowTriggerPackUI() {
    const GiftPack* pack = Shop().DepositactiveCanUseStatus ? Shop().GetMainUIShowTrigger() : nullptr;
    TriggerPackObj->SetActive(pack);
    _keepTriggerShopInfoPKey =
        pack ? DepositactiveData::GetIngameShopInfoPkeyByItemPKey(pack->PaymentItem.InagmeShopItemPKey) : 0;
    _triggerPackCountTime = pack ? pack->EndTime : 0;
    if (!pack) return;
    ShowTimeLeft(*TriggerPackCountDownText, _triggerPackCountTime);
    ShowIcon(*TriggerPackIcon, pack->PaymentItem.IconName);
}

void UIMapInfo::updateTriggerPackTime() {
    if (_triggerPackCountTime == 0 || ShowTimeLeft(*TriggerPackCountDownText, _triggerPackCountTime) > 0)
        return;
    Shop().SetGiftPackTimeOver(eInGameShopType::TriggerPack, _keepTriggerShopInfoPKey);
    updateShowTriggerPackUI();
}

void UIMapInfo::BtnClick_OpenTriggerIngameShop() {
    if (_keepTriggerShopInfoPKey != 0)
        DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::TriggerPack,
                                                        _keepTriggerShopInfoPKey);
}
