/*
 * Holds the nine amounts in one array, with the currency's number as the index. Changes in play go
 * through `Add`, which keeps the amount between zero and its limit, marks the state as changed and
 * sends the new amount. `Pay` checks first and then adds a negative amount.
 */
#include "ivra/player/things/Money.h"

#include <algorithm>

#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "protocol/ErrorId.h"
#include "protocol/records/CurrencyLimits.h"
#include "protocol/records/PlayerRecords.h"

namespace money {
namespace {

using Protocol::eCurrencyType;
using namespace Protocol::Outer;

std::array<std::uint32_t, 9> amounts{};  // as `PlayerCurrency` has them
// The array is sent whole as the answer to `Q_Currency`, so it must be exactly as long as the
// record.
static_assert(PackedSize<decltype(amounts)> == PackedSize<Protocol::Data::PlayerCurrency>);

const state::Part keptMoney(
    "money", [] { return ToJson(amounts); },
    [](const Json& json) {
        amounts = {5000, 100, 0, 0, 0, 0, 0, 0, 10};
        // The shorter list sets the other seven to zero, the last one's 10 included.
        if (state::IsNewcomer()) amounts = {200, 20};
        FromJson(json, amounts);
    });

const network::On question(6007, "Q_Currency", 40, [](network::Request&) {
    network::Send(Information::ePacketId::A_Currency, Protocol::eErrorId::Success, amounts);
});

const Command addMoney("addmoney", [](const Words& words) {
    Add(eCurrencyType{static_cast<std::uint32_t>(NumberAt(words, 1))}, NumberAt(words, 2));
});

std::size_t Place(eCurrencyType type) {
    return static_cast<std::size_t>(type);
}

std::int64_t MostOf(eCurrencyType type) {
    const std::int64_t limit = currencyLimits[Place(type)];
    // A negative limit means none of its own; then the 32-bit amount sets the bound.
    return limit < 0 ? std::numeric_limits<std::uint32_t>::max() : limit;
}

}  // namespace

std::uint32_t Has(eCurrencyType type) {
    return Place(type) < amounts.size() ? amounts[Place(type)] : 0;
}

bool Pay(eCurrencyType type, std::int64_t amount) {
    if (amount < 0 || amount > Has(type)) return false;
    // Paying nothing succeeds, but counts as no deed.
    if (amount == 0) return true;
    Add(type, -amount);
    deeds::Did(Protocol::eQuestCondition::CurrencyUse, static_cast<std::int32_t>(type), amount);
    return true;
}

bool HaveRoom(eCurrencyType type, std::int64_t amount) {
    // The place is tested first, since `MostOf` reads its table without a check.
    return Place(type) < amounts.size() && Has(type) + amount <= MostOf(type);
}

void Add(eCurrencyType type, std::int64_t amount) {
    if (Place(type) >= amounts.size()) return;
    auto& now = amounts[Place(type)];
    // The sum is made in 64 bits, so 5 - 8 gives -3 and is raised to 0 instead of wrapping round.
    now = static_cast<std::uint32_t>(std::clamp<std::int64_t>(now + amount, 0, MostOf(type)));
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshCurrency, type, now);
}

}  // namespace money
