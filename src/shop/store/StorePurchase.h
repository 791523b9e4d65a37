#pragma once

#include <cstdint>

#include "protocol/ErrorId.h"

/// What real money buys, from the button to the goods: the server says whether it may be bought, the player
/// pays in the platform's store, and the server delivers what was paid. Goods by full key of
/// `IngameshopList`.
namespace StorePurchase {

/// Asks the platform's store for its products; then all that the game's store knows begins anew.
void LoadProducts();

/// Somebody with too low a VIP level buys nothing, and isn't told.
void Buy(std::int32_t offer, std::int32_t needVIPLevel = 0);
/// The server's answer: the payment may begin.
void HandleCanBuy(Protocol::eErrorId result, std::int32_t offer);

}  // namespace StorePurchase
