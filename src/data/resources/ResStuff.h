#pragma once

#include <cstdint>
#include <optional>

#include "data/resources/Reward.h"
#include "data/resources/TwoEnumOrIntSwitch.h"

// The items that stand for money and the like, by kind of resource. `TryGetResType` tells what an item stands
// for; none for any other, without a line in the log. The item of guild coins stands for two kinds.

namespace ResStuff_Cash {

inline constexpr std::int32_t ItemPkey_Cash = Reward::DIAMOND_ITEM_PKEY;
constexpr std::optional<ResType> TryGetResType(std::int32_t itemPkey) {
    return itemPkey == ItemPkey_Cash ? std::optional(ResType::Cash) : std::nullopt;
}

}  // namespace ResStuff_Cash

namespace ResStuff_Currency {

inline constexpr TwoEnumOrIntSwitch _Map_itemPkey_resType =
    std::to_array<std::pair<std::int32_t, ResType_Currency>>({
        {Reward::COIN_ITEM_PKEY, ResType_Currency::Coin},
        {Reward::COUPON_ITEM_PKEY, ResType_Currency::Coupon},
        {Reward::CHAMBER_COMMERCE_CONTRIBUTION_ITEM_PKEY, ResType_Currency::GuildCoin},
        {Reward::CHAMBER_COMMERCE_FUNDS_ITEM_PKEY, ResType_Currency::GuildFunds},
        {Reward::TRADE_GRASS_ITEM_PKEY, ResType_Currency::TradeGrass},
        {Reward::TRADE_SAND_ITEM_PKEY, ResType_Currency::TradeSand},
        {Reward::TRADE_ICE_ITEM_PKEY, ResType_Currency::TradeIce},
    });
inline std::optional<ResType_Currency> TryGetResType(std::int32_t itemPkey) {
    return _Map_itemPkey_resType.tryGetB(itemPkey, false);
}

}  // namespace ResStuff_Currency

namespace ResStuff_Other {

inline constexpr TwoEnumOrIntSwitch _Map_itemPkey_resType =
    std::to_array<std::pair<std::int32_t, ResType_Other>>({
        {Reward::AP_ITEM_PKEY, ResType_Other::ActionPoint},
        {Reward::ROLEEXP_ITEM_PKEY, ResType_Other::PlayerExp},
        {Reward::DAILYACTIVE_ITEM_PKEY, ResType_Other::DailyActive},
        {Reward::CHAMBER_COMMERCE_CONTRIBUTION_ITEM_PKEY, ResType_Other::GuildContribution},
    });
inline std::optional<ResType_Other> TryGetResType(std::int32_t itemPkey) {
    return _Map_itemPkey_resType.tryGetB(itemPkey, false);
}

}  // namespace ResStuff_Other
