#pragma once

#include "data/resources/TwoEnumOrIntSwitch.h"
#include "protocol/enums/PlayerEnums.h"

// Which bonus counts where.

/// Mounts are faster on a terrain, a key of `MapAreaTerrain`.
inline constexpr TwoEnumOrIntSwitch TradeSpeedUpMap_TerrainPkey_BuffType =
    std::to_array<std::pair<std::int32_t, eBuffType>>({
        {61000001, eBuffType::Buff_HorseSpeedUpGrass},
        {61000002, eBuffType::Buff_HorseSpeedUpSand},
        {61000003, eBuffType::Buff_HorseSpeedUpForest},
        {61000004, eBuffType::Buff_HorseSpeedUpIce},
        {61000005, eBuffType::Buff_HorseSpeedUpRock},
        {61000006, eBuffType::Buff_HorseSpeedUpSwamp},
    });

/// Mounts go farther on a terrain.
inline constexpr TwoEnumOrIntSwitch TradeDistUpMap_TerrainPkey_BuffType =
    std::to_array<std::pair<std::int32_t, eBuffType>>({
        {61000001, eBuffType::Buff_HorseDistUpGrass},
        {61000002, eBuffType::Buff_HorseDistUpSand},
        {61000003, eBuffType::Buff_HorseDistUpForest},
        {61000004, eBuffType::Buff_HorseDistUpIce},
        {61000005, eBuffType::Buff_HorseDistUpRock},
        {61000006, eBuffType::Buff_HorseDistUpSwamp},
    });

/// Orders pay more of a currency.
inline constexpr TwoEnumOrIntSwitch RewardUpMap_Currency_BuffType =
    std::to_array<std::pair<Protocol::eCurrencyType, eBuffType>>({
        {Protocol::eCurrencyType::Coin, eBuffType::Buff_OrderRewardCoin},
        {Protocol::eCurrencyType::TradeGrass, eBuffType::Buff_OrderRewardGrass},
        {Protocol::eCurrencyType::TradeSand, eBuffType::Buff_OrderRewardSand},
        {Protocol::eCurrencyType::TradeIce, eBuffType::Buff_OrderRewardIce},
    });
