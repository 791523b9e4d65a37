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

/// How it stands with something that can be taken there.
enum class eIngameShopRewardStatus : std::uint32_t { NoGet, CanBuy, AlreadyBought, CanGet, AlreadyGot };

/// When something there can be had again.
enum class eIngameshopCycleType : std::int32_t { NoReset, Day, Week, Month };
