/*
 * Keeps the running rents in a list, with at most one of each type once `Begin` has run for it.
 * Each way for a rent to end, by time, by `Drop` or by another taking its place, goes through
 * `End`, which removes it, tells the client and then calls the type's listener. Keys are cut down
 * to row numbers before they are stored or compared.
 */
#include "ivra/player/things/Rents.h"

#include <algorithm>
#include <map>
#include <vector>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/tables/Table.h"
#include "ivra/time/ServerTime.h"
#include "protocol/ErrorId.h"
#include "protocol/records/PlayerRecords.h"

namespace rents {
namespace {

using Protocol::eErrorId;
using Protocol::eRentType;
using Protocol::eRentUpdate;
using Protocol::Data::RentData;
using namespace Protocol::Outer;

std::vector<RentData> running;

const state::Kept keptRents("rents", running, [] {
    for (RentData& rent : running)
        servertime::MoveAlong(rent.ExpiredTime);
});

// Built on first use, because an `Ended` may be a global of another file and be constructed before
// this file's globals.
auto& Listeners() {
    static std::map<eRentType, void (*)(std::int32_t)> listeners;
    return listeners;
}

void Tell(eRentUpdate update, const RentData& rent) {
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshRent, update, rent);
}

template <class Test>
void End(Test&& isOver) {
    // Goes through a copy, since the list shrinks on the way and a listener may change it too.
    for (const RentData& rent : std::vector(running)) {
        if (!isOver(rent)) continue;
        // Removed before anyone hears of it, so a listener that asks `Has` already gets no.
        std::erase_if(running,
                      [&](const RentData& one) { return one.Type == rent.Type && one.PKey == rent.PKey; });
        Tell(eRentUpdate::Del, rent);
        if (const auto listener = Listeners().find(rent.Type); listener != Listeners().end())
            listener->second(rent.PKey);
    }
}

/// While nobody plays, times run on, and end with the next connection.
const network::EachUpdate endsRents([] {
    if (!running.empty())
        End([](const RentData& rent) {
            // These two outlive their time: `Has` still finds them, while `Runs` doesn't.
            const bool staysInUse = rent.Type == eRentType::DomainBlock || rent.Type == eRentType::Ride;
            return !staysInUse && rent.ExpiredTime <= servertime::Now();
        });
});

const network::On question(6054, "Q_Rent", {PackedSize<eErrorId>, Information::ePacketId::A_Rent},
                           [](network::Request&) {
                               network::SendList(Information::ePacketId::A_RentList, running);
                               network::Send(Information::ePacketId::A_Rent, eErrorId::Success);
                           });

std::int32_t RowOf(std::int32_t key) {
    return key % tables::rowsPerTable;
}

}  // namespace

bool Has(eRentType type, std::int32_t key) {
    return std::ranges::any_of(
        running, [&](const RentData& rent) { return rent.Type == type && rent.PKey == RowOf(key); });
}

bool Runs(eRentType type, std::int32_t key) {
    return std::ranges::any_of(running, [&](const RentData& rent) {
        // At the very millisecond of its end a rent no longer runs, which agrees with the `<=` in
        // `endsRents`.
        return rent.Type == type && rent.PKey == RowOf(key) && rent.ExpiredTime > servertime::Now();
    });
}

void Drop(eRentType type, std::int32_t key) {
    End([&](const RentData& rent) { return rent.Type == type && rent.PKey == RowOf(key); });
}

void Begin(eRentType type, std::int32_t key, std::int32_t minutes) {
    constexpr std::uint64_t minute = 60 * 1000;
    const auto isSame = [&](const RentData& rent) { return rent.Type == type && rent.PKey == RowOf(key); };
    // Another rent of this type ends first, and its listener hears of it before the new one
    // begins.
    End([&](const RentData& rent) { return rent.Type == type && !isSame(rent); });
    std::uint64_t from = servertime::Now();
    // More time is added to what is left: with 10 minutes left, 30 more make 40. If the time is
    // already over, the 30 count from now.
    if (const auto same = std::ranges::find_if(running, isSame); same != running.end())
        from = std::max(from, same->ExpiredTime);
    // The old entry is replaced without a `Del`; the client just gets the new end with `Add`.
    std::erase_if(running, isSame);
    running.push_back({type, RowOf(key), from + static_cast<std::uint64_t>(minutes) * minute});
    Tell(eRentUpdate::Add, running.back());
}

Ended::Ended(eRentType type, void (*run)(std::int32_t row)) {
    // One listener for each type: a later one replaces the one before.
    Listeners()[type] = run;
}

}  // namespace rents
