#pragma once

#include <cstdint>

#include "protocol/ErrorId.h"
#include "protocol/enums/InGameShopType.h"

// Shops and exchange

/// A shop's goods have come.
struct OnShopInfoUpdated {
    std::int32_t ShopId = 0;
};
/// The player has bought something, also in the guild's shop.
struct OnBuyGoodSucceeded {
    std::int32_t PKeyShopGoods = 0;
    bool isMagicShop = false;  // a shop that has only so many of each; there is one less now
};
/// How a purchase went, as the request for it tells its caller.
struct OnBuyGoodResult {
    bool isSuccess = false;
    Protocol::eErrorId errorId{};
    std::int32_t PKeyGoods = 0;
    std::uint32_t BuyNum = 0;
};
/// The goods are no longer those that the player saw. The purchase's result follows.
struct RequestRefreshShop {};
/// What the player has exchanged already is known anew, or an exchange was refused.
struct OnGetExchangeFlags {};
/// The player takes the thing of an exchange.
struct OnExchangeClaimed {
    std::int32_t PKeyExchange = 0;
};

// Adverts

/// There is one more to be watched: a moment after the login, after midnight and after each one.
struct OnAdvertLoaded {};
/// The server has counted one, or all begin anew.
struct OnAdvertsCounted {};
/// The player has been paid for an advert order: it rests now.
struct OnAdOrderComplete {};

// VIP standing

/// The player's level, or what comes with it.
struct OnVipChanged {};
/// The points towards the next level.
struct OnVipPointChanged {};
/// Today's free points are the player's.
struct OnVipPointsOfDay {};
/// So is the daily gift.
struct OnVipDailyReward {};
/// So is a level's pack. The new standing follows.
struct OnVipPackBought {};

// The in-game shop, for real money

/// The player wants more diamonds.
struct RequestBuyCash {};

/// Its goods have come.
struct OnInitIngameshopUI {};
/// The shop is to open at a page, and there at one offer.
struct RequestOpenInGameShop {
    eInGameShopType ShopType{};
    std::int32_t ShopInfoPKey = 0;
};
/// Asks for a page, or tells that its tab is on.
struct OnChangeInGameShopPage {
    std::int32_t ShopInfoPKey = 0;
    eInGameShopType ShopType{};
    bool ToggleUpdate = false;  // turn the first tab of that type on; its own event follows
};
/// The reward for the first purchase is the player's.
struct OnGotFirstBuyReward {};
/// The reward of another page is.
struct OnIngameshopRewardSuccess {
    std::int32_t IngameshopPKey = 0;
};
/// A purchase was paid for.
struct OnPaymentSuccess {
    std::int32_t IngameshopPKey = 0;
};
/// The server has closed the shop.
struct OnIngameshopClose {};
/// A pack is on offer that wasn't before.
struct OnUpdateTriggerPack {
    std::int32_t TriggerPackPKey = 0;
};
