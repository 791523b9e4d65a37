#pragma once

#include <cstdint>

/// Pages of the in-game shop, as `IngameshopList.InGameShopType` numbers them.
enum class eInGameShopType : std::int32_t {
    None = -1,
    BuyCash,
    BuyCoin,
    MainGiftPack,
    CycleGiftPack,
    FirstBuy = 5,
    GiftPack,
    DaySupply = 9,
    GrowthFund,
    AccuPayment,
    TriggerPack,
    CycleFree,
    VipGiftPack
};
