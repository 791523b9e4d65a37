#pragma once

#include <vector>

#include "data/resources/ResTypes.h"
#include "engine/core/life/Signal.h"
#include "events/ShopEvents.h"

template <class... Result>
class ApiCaller;

// Purchases. Each tells once how it went. One that is asked for while another waits fails at once.
namespace ZORProtocol {

using BuyListener = Callback<void(OnBuyGoodResult)>;

/// For the game's own money. The server checks the price that the player saw.
void Request_Q_Buy(std::int32_t pKeyShop, std::uint32_t BuyNum, ResType_ShopCurrency currencyType,
                   std::uint32_t totalPrice, BuyListener onCallEndFunc);

/// Its `onRespEvent` hears of every purchase.
ApiCaller<OnBuyGoodResult>& ApiCaller_Q_Buy();

// The guild's shop

void GuildRequest_Q_BuyShopItem(std::int32_t shopListPKey, std::uint32_t buyNum, BuyListener onCallEndFunc);
/// Tells the guild's level and its money. Which goods are unlocked comes before.
void Request_Q_GetUnlockShopItem(Callback<void(bool, std::int32_t, std::uint32_t)> onCallEndFunc);
/// Tells the guild's money that is left.
void Request_Q_UnlockShopItem(std::int32_t guildShopUnlockPKey,
                              Callback<void(bool, std::uint32_t)> onCallEndFunc);
/// Goods that the guild has unlocked: keys of `ShopList`. They may come in several parts.
Signal<std::vector<std::uint32_t>>& OnResponce_N_GetUnlockShopItem();
/// Their `onRespEvent` hears of every answer.
ApiCaller<OnBuyGoodResult>& ApiCaller_Q_BuyShopItem();
ApiCaller<bool, std::int32_t, std::uint32_t>& ApiCaller_Q_GetUnlockShopItem();
ApiCaller<bool, std::uint32_t>& ApiCaller_Q_UnlockShopItem();

}  // namespace ZORProtocol
