#pragma once

#include "protocol/records/PlayerRecords.h"

/// The player's nine currencies: `PlayerData::Of<PlayerMoney>()`.
class PlayerMoney {
public:
    Protocol::Data::PlayerCurrency currency;

    /// 0 for what is no currency.
    std::uint32_t GetCurrency(Protocol::eCurrencyType type) const;
    /// Whether a price can be paid. Prices are in coins, cash, coupons, guild coins or white gems; any other
    /// currency is refused.
    bool HasEnoughCurrency(Protocol::eCurrencyType type, std::uint32_t price) const;
    /// A price below 0 can't be paid.
    bool HasEnoughCurrency(Protocol::eCurrencyType type, std::int32_t price) const {
        return HasEnoughCurrency(type, static_cast<std::uint32_t>(price));
    }
    /// Whether the player may hold that much more.
    bool checkItemCanChangeCurrency(Protocol::eCurrencyType type, std::int32_t gain) const;

    /// The server's new amount: stores it and raises the events.
    void SetCurrency(Protocol::eCurrencyType type, std::uint32_t amount);
    /// All of them anew: raises the events of those that differ.
    void SetCurrencies(const Protocol::Data::PlayerCurrency& amounts);
};
