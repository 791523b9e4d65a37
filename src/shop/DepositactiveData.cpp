/*
 * Answers what the in-game shop has on offer from two lists, `pages` and `giftPacks`, and passes
 * requests to open the shop on to its window. Searches go from the front and return the first
 * match, so the order of the lists decides. The pointers lead into the vectors and hold only until
 * those change.
 */
#include "shop/DepositactiveData.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "events/RegEvent.h"
#include "events/ShopEvents.h"
#include "session/TimeComponent.h"
#include "shop/UIIngameshop.h"

static void HandleBuyCash(const RequestBuyCash&) {
    DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::BuyCash, 0);
}
static const RegEvent listeners[] = {&HandleBuyCash};

// `None` opens nothing.
void DepositactiveData::GetDepositactiveDataToServer(eInGameShopType openType, std::int32_t openInfoPKey) {
    if (openType != eInGameShopType::None) UIIngameshop::OpenAt(openType, openInfoPKey);
}

const DepositactiveData::InGameShopInfo* DepositactiveData::GetInGameShopInfo(
    eInGameShopType targetType, std::int32_t ingameShopInfoPKey) const {
    const auto found = std::ranges::find_if(pages, [=](const InGameShopInfo& page) {
        return page.ShopType == targetType && (ingameShopInfoPKey == 0 || page.Pkey == ingameShopInfoPKey);
    });
    return found == pages.end() ? nullptr : &*found;
}

// Gives 0 for an unknown item. Mind that GetInGameShopInfo takes 0 for any page of the type, not
// for none.
std::int32_t DepositactiveData::GetIngameShopInfoPkeyByItemPKey(std::int32_t ingameShopListPKey) {
    const auto row = GameDataManager::GetData<IngameshopList>(ingameShopListPKey, Key::Any, false);
    return row ? row->InGameShopInfopkey : 0;
}

// Both must hold: not marked as over, and the end still ahead. A pack that ends at 5000 is gone
// when the server's time is 5000.
static bool IsOnOffer(const GiftPack& pack) {
    return pack.CanBuy && pack.EndTime > TimeComponent::GetServerTime();
}

// Finds the pack even when its time is over; IsMainGifPackCanBuy adds that test.
const GiftPack* DepositactiveData::GetMainGiftPack(std::int32_t ingameshopInfoPKey) const {
    const auto found = std::ranges::find_if(giftPacks, [=](const GiftPack& pack) {
        return pack.ShopType == eInGameShopType::MainGiftPack &&
               pack.InGameShopInfoPKey == ingameshopInfoPKey;
    });
    return found == giftPacks.end() ? nullptr : &*found;
}

bool DepositactiveData::IsMainGifPackCanBuy(std::int32_t ingameshopInfoPKey) const {
    const GiftPack* pack = GetMainGiftPack(ingameshopInfoPKey);
    return pack && IsOnOffer(*pack);
}

const GiftPack* DepositactiveData::GetMainUIShowTrigger() const {
    const auto found = std::ranges::find_if(giftPacks, [](const GiftPack& pack) {
        return pack.ShopType == eInGameShopType::TriggerPack && IsOnOffer(pack);
    });
    return found == giftPacks.end() ? nullptr : &*found;
}

// Marks every pack that matches and removes none, so pointers to packs stay valid and
// GetMainGiftPack still finds it.
void DepositactiveData::SetGiftPackTimeOver(eInGameShopType shopType, std::int32_t ingameshopInfoPKey) {
    for (GiftPack& pack : giftPacks)
        if (pack.ShopType == shopType && pack.InGameShopInfoPKey == ingameshopInfoPKey) pack.CanBuy = false;
}
