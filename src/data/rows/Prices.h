#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>

#include "data/rows/ItemsRows.h"
#include "protocol/enums/PlayerEnums.h"

/// What things cost: the client shows it, the game library checks it.
namespace Prices {

/// None for a currency that nothing is priced in. Trade currencies cost what orders pay in them.
inline std::optional<std::int32_t> BuyPrice(const ItemPrice& row, Protocol::eCurrencyType currency) {
    using enum Protocol::eCurrencyType;
    switch (currency) {
        case Coin:
            return row.ItemCoinBuyPrice;
        case Cash:
            return row.ItemCashBuyPrice;
        case Coupon:
            return row.ItemCouponBuyPrice;
        case GuildCoin:
            return row.ItemGuildCoinBuyPrice;
        case TradeGrass:
            return row.OrderTradeGrassReward;
        case TradeSand:
            return row.OrderTradeSandReward;
        case TradeIce:
            return row.OrderTradeIceReward;
        default:
            return std::nullopt;
    }
}

constexpr std::uint32_t Capped(std::uint64_t price) {
    return static_cast<std::uint32_t>(std::min<std::uint64_t>(price, UINT32_MAX));
}

/// Of one purchase, which brings a stack.
constexpr std::uint32_t OfStack(std::int32_t unitPrice, std::int32_t stack) {
    return Capped(std::uint64_t(std::max(unitPrice, 0)) * std::uint64_t(std::max(stack, 0)));
}
/// What of it is asked for: 100 is no discount.
inline std::uint32_t PercentOf(const ShopList& goods) {
    const auto discount = goods.DiscountWeight.GetArray<std::int32_t>();
    return discount && discount->size() >= 2 ? static_cast<std::uint32_t>(std::max((*discount)[1], 0)) : 100;
}
/// So many percent of it, rounded up.
constexpr std::uint32_t Discounted(std::uint32_t price, std::uint32_t percent) {
    return Capped((std::uint64_t{price} * percent + 99) / 100);
}

}  // namespace Prices
