/*
 * Reads and writes the player's currencies through one table that ties each type to its field, its
 * use as a price and its event. The type's number is the index of its row. SetCurrencies hands
 * each amount that differs to SetCurrency, which stores it and then tells the listeners.
 */
#include "player/PlayerMoney.h"

#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "protocol/records/CurrencyLimits.h"

PLAYER_PART(PlayerMoney);

using Protocol::eCurrencyType;

namespace {

struct Currency {
    std::uint32_t Protocol::Data::PlayerCurrency::*amount;
    bool isPrice;  // shops and the like take it
    void (*changed)(std::uint32_t before, std::uint32_t now);
};

template <class Event>
void Tell(std::uint32_t before, std::uint32_t now) {
    ZOREvent::Raise(Event{before, now});
}

/// In the order of eCurrencyType.
using All = Protocol::Data::PlayerCurrency;
// The order must also match currencyLimits, which is read with the same index.
constexpr Currency currencies[] = {
    {&All::Coin, true, &Tell<OnCoinChanged>},
    {&All::Cash, true, &Tell<OnCashChanged>},
    {&All::Coupon, true, &Tell<OnCouponChanged>},
    {&All::DailyActive, false, &Tell<OnDailyActiveChanged>},
    {&All::GuildCoin, true, &Tell<OnGuildCoinChanged>},
    {&All::TradeGrass, false, &Tell<OnTradeGrassChanged>},
    {&All::TradeSand, false, &Tell<OnTradeSandChanged>},
    {&All::TradeIce, false, &Tell<OnTradeIceChanged>},
    {&All::WhiteGem, true, &Tell<OnWhiteGemChanged>},
};

// There are nine rows, so 8 finds the last one and 9 gives null.
const Currency* Find(eCurrencyType type) {
    const auto place = static_cast<std::size_t>(type);
    return place < std::size(currencies) ? &currencies[place] : nullptr;
}

}  // namespace

std::uint32_t PlayerMoney::GetCurrency(eCurrencyType type) const {
    const Currency* kind = Find(type);
    return kind ? currency.*kind->amount : 0;
}

bool PlayerMoney::HasEnoughCurrency(eCurrencyType type, std::uint32_t price) const {
    const Currency* kind = Find(type);
    if (kind && kind->isPrice) return currency.*kind->amount >= price;
    Log::Error("例外的幣別：{}", TextOf(type));
    return false;
}

bool PlayerMoney::checkItemCanChangeCurrency(eCurrencyType type, std::int32_t gain) const {
    const Currency* kind = Find(type);
    // An unknown type gets -1 and so ends in the same refusal as a type whose limit is negative.
    const std::int64_t limit = kind ? currencyLimits[kind - currencies] : -1;
    // The sum is made in 64 bits: in 32 bits, 4294967295 plus 1 would wrap to 0 and pass.
    if (limit >= 0) return std::int64_t{currency.*kind->amount} + gain <= limit;
    Log::Error("where this new type need to change!! currencyType : {}", TextOf(type));
    return false;
}

void PlayerMoney::SetCurrency(eCurrencyType type, std::uint32_t amount) {
    const Currency* kind = Find(type);
    if (!kind) return Log::Error("例外的貨幣類型：{}", TextOf(type));
    // Stored before the events go out, so a listener that calls GetCurrency gets the new amount.
    // The events are raised even if the amount is the same.
    const std::uint32_t before = std::exchange(currency.*kind->amount, amount);
    kind->changed(before, amount);
    ZOREvent::Raise(OnAnyCurrencyChanged{type, before, amount});
}

void PlayerMoney::SetCurrencies(const Protocol::Data::PlayerCurrency& amounts) {
    // The amounts change one after another: while the coin event is raised, the cash field still
    // holds its old value.
    for (std::size_t type = 0; type < std::size(currencies); ++type) {
        const std::uint32_t amount = amounts.*currencies[type].amount;
        if (currency.*currencies[type].amount != amount) SetCurrency(eCurrencyType(type), amount);
    }
}
