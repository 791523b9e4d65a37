/*
 * Keeps the player's places at stations and the number of flights made today. Both are reached
 * through Places and Flights, which first clear away what has run out, so no timer has to do it.
 * TakePlace checks, pays and only then notes the place and the flight; a refusal leaves neither
 * behind.
 */
#include "ivra/bigmap/trade/Stations.h"

#include <algorithm>
#include <map>
#include <utility>
#include <vector>

#include "data/rows/MapRows.h"
#include "ivra/bigmap/trade/Offers.h"
#include "ivra/bigmap/trade/Places.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/things/Cost.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"
#include "protocol/Constant.h"

using Protocol::eErrorId;
using Protocol::Data::sStayUnitData;
using Protocol::Outer::BigMap::ePacketId;

namespace {

struct Stations {
    std::map<std::uint32_t, std::uint64_t> places;  // cells, and when their time is over
    std::uint64_t day = 0;
    std::int32_t flights = 0;  // that day
};
Stations stations;

const state::Kept keptStations("stations", stations, [] {
    for (auto& [cell, end] : stations.places)
        servertime::MoveAlong(end);
});

std::map<std::uint32_t, std::uint64_t>& Places() {
    std::erase_if(stations.places, [](const auto& place) { return place.second <= servertime::Seconds(); });
    return stations.places;
}
std::int32_t& Flights() {
    // Stores today and compares the day that was there before, so the first call on a new day
    // starts the count at 0.
    if (std::exchange(stations.day, servertime::Today()) != servertime::Today()) stations.flights = 0;
    return stations.flights;
}

void Answer(ePacketId number, eErrorId result) {
    // The whole list goes out with each answer, also when a cancellation fails.
    std::vector<sStayUnitData> all;
    for (const auto& [cell, end] : Places())
        all.push_back({cell, end});
    network::SendList(number, all, result);
}

const network::On question(10836, "Q_QueryStayUnit", 8,
                           [](auto&) { Answer(ePacketId::A_QueryStayUnit, eErrorId::Success); });

const network::On cancel(10838, "Q_CancelStayUnit", 8, [](network::Request& request) {
    // A place whose time is over has already been dropped by Places, so cancelling it fails like
    // one that never was.
    const bool hadOne = Places().erase(request.Read<std::uint32_t>()) > 0;
    state::Changed();
    Answer(ePacketId::A_CancelStayUnit, hadOne ? eErrorId::Success : eErrorId::BigMap_CancelStayUnitFail);
});

}  // namespace

std::uint64_t trade::PlaceUntil(std::uint32_t cell) {
    const auto found = Places().find(cell);
    return found == Places().end() ? 0 : found->second;
}

eErrorId trade::TakePlace(std::uint32_t cell, bool byAir) {
    const Protocol::Data::sTradeMissionData station = StationAt(cell);
    if (station.OrderPKey == 0) return eErrorId::BigMap_SendCaravanFail_CantStay;
    // The row can't be null here: StationAt gives an OrderPKey only after finding it.
    const TradeBaseList& row = *At(cell).row;
    const bool isNew = PlaceUntil(cell) == 0;
    // Only a new place counts against the limit; one that still runs can be used even when all are
    // taken.
    if (isNew && Places().size() >= Protocol::Constant::cBigMapMaxStayUnit)
        return eErrorId::BigMap_SendCaravanFail_CantStay;
    if (byAir && FlightsLeft() == 0) return eErrorId::BigMap_SendCaravanFail_CantFlash;
    Cost cost = isNew ? CostOf(station) : Cost();
    const auto ticket = ListOf<std::int32_t>(row.TransportCost);
    // The list holds a currency and an amount: 2 and 50 add 50 of currency 2. With a running place
    // this ticket is the whole cost.
    if (byAir && ticket.size() >= 2)
        cost.Add(Protocol::eCurrencyType{static_cast<std::uint32_t>(ticket[0])}, ticket[1]);
    // Has to come before the changes below, or a player who can't pay would still get the place.
    if (const eErrorId paid = cost.Pay(); paid != eErrorId::Success) return paid;
    if (isNew) Places()[cell] = servertime::Seconds() + static_cast<std::uint64_t>(row.TransportCd);
    if (byAir) ++Flights();
    state::Changed();
    return eErrorId::Success;
}

std::uint8_t trade::FlightsLeft() {
    constexpr std::int32_t aDay = 69;
    // Stays at 0 if more flights were made than the table allows, since a negative number would
    // turn into a large one in the cast.
    return static_cast<std::uint8_t>(std::max(0, tables::Variable(aDay, 0) - Flights()));
}
