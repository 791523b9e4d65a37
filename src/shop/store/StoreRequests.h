#pragma once

#include <cstdint>

namespace ZORProtocol {

/// The store's goods: always all of them, -1.
void Request_Q_InGameShopInformation(std::int32_t getType);
/// Takes something that costs nothing. By full key of `IngameshopList`, here and below.
void Request_Q_GetIngameshopReward(std::int32_t inGameShopPKey);
/// Whether one may be bought now.
void Request_Q_InGameShopCheckCanBuy(std::int32_t inGameShopPKey);

}  // namespace ZORProtocol
