/*
 * Keeps one order for each trading place and answers the client when it asks about a cell. A
 * question turns the cell into a place; Renew then decides whether the stored order still holds or
 * the place's group gives another. OfferAt and TakeOffer only work with what a question has stored
 * before, so a place that nobody asked about has nothing to take. They share the map of offers,
 * which goes by the place's key and is kept with the state. Stations stay out of it: their cost is
 * put together at each call.
 */
#include "ivra/bigmap/trade/Offers.h"

#include <algorithm>
#include <map>

#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/QuestsRows.h"
#include "ivra/bigmap/trade/Places.h"
#include "ivra/bigmap/trade/Stations.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Drops.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/BigMapGrid.h"
#include "protocol/enums/TradeBaseType.h"

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::Data::sTradeMissionData;
using Protocol::Outer::BigMap::ePacketId;

namespace {

struct Offer {
    std::uint64_t day = 0;
    std::int32_t taken = 0;  // orders, that day
    sTradeMissionData mission;
    std::int32_t turn = 0;  // of the place's orders
};
std::map<std::int32_t, Offer> offers;  // by place

const state::Kept keptTradeOffers("tradeOffers", offers, [] {
    for (auto& [place, offer] : offers)
        servertime::MoveAlong(offer.mission.OpenTime);
});

bool Is(const TradeBaseList& row, eTradeBaseType type) {
    return row.Type == static_cast<std::int32_t>(type);
}

/// From 80 to 130 percent: by place and day.
std::uint32_t PricesToday(const trade::Place& place) {
    constexpr std::uint32_t lowest = 80, span = 51;
    const auto day = static_cast<std::uint32_t>(servertime::Today() / servertime::day);
    // Day and place together make the seed, so a place keeps its figure until midnight: day 20000
    // and key 12 give 200000012. Draws from 0 to 50 keep the sum within 80 to 130.
    return lowest + people::Draw(day * 10'000 + static_cast<std::uint32_t>(place.key), "prices", span);
}

/// What lies around in a land: travelling markets take it.
eCurrencyType ShellsOf(std::uint32_t cell) {
    constexpr std::int32_t sand = 2, ice = 4, rock = 5;
    const auto* area = tables::Find<MapAreaLayout>(BigMapGrid::AreaOfGrid(cell));
    // The remainder turns the full key into the number of the row, which the constants above are
    // compared with. A cell without an area becomes 0 and so ends up with grass.
    switch (area ? area->AreaType % tables::rowsPerTable : 0) {
        case sand:
        case rock:
            return eCurrencyType::TradeSand;
        case ice:
            return eCurrencyType::TradeIce;
        default:
            return eCurrencyType::TradeGrass;
    }
}

std::int32_t DrawOf(std::int32_t dropGroup) {
    // A group that yields nothing leaves 0, and GoodsOf skips that.
    const DropList* goods = drops::Draw(dropGroup);
    return goods ? goods->Pkey : 0;
}

// A place's key is only the number of a row, so the stronghold is looked up for its full key;
// without one it is 0. OpenTime isn't set here, which marks the order as not taken. A Wave of 100
// stays unless Renew puts the day's percentage in its place.
sTradeMissionData MissionOf(const OrderList& order, const trade::Place& place) {
    const auto* stronghold = tables::Find<MapAreaStronghold>(place.key);
    return {.StrongholdPkey = stronghold ? stronghold->Pkey : 0,
            .TradePkey = place.row->Pkey,
            .OrderPKey = order.Pkey,
            .CurrencyType = eCurrencyType{static_cast<std::uint32_t>(order.TradeOrderCoinType)},
            .Price = static_cast<std::uint32_t>(order.TradeOrderCoinNum),
            .Mission1 = DrawOf(order.OrderDropGroupId01),
            .Mission2 = DrawOf(order.OrderDropGroupId02),
            .Mission3 = DrawOf(order.OrderDropGroupId03),
            .Mission4 = DrawOf(order.OrderDropGroupId04),
            .Reward = order.OrderReward,
            .Wave = 100};
}

/// Its orders take turns. Stations and towns that only sell news have one that nobody can take: the client
/// opens no place without.
const OrderList* OrderOf(const TradeBaseList& row, std::int32_t turn) {
    std::vector<const OrderList*> orders;
    // Group 0 means no group. Without the first test a place without orders would match every
    // order that has no group.
    for (const OrderList& order : tables::Rows<OrderList>())
        if (order.OrderGroup != 0 && order.OrderGroup == row.TradebaseGroup) orders.push_back(&order);
    // The turn wraps around: among 3 orders turn 7 gives the one at index 1.
    return orders.empty() ? nullptr : orders[static_cast<std::size_t>(turn) % orders.size()];
}

/// Another one, when the one before has been taken and the market has rested. With a new day prices change,
/// and what those who travel have.
const Offer* Renew(std::uint32_t cell, const trade::Place& place) {
    const std::uint64_t today = servertime::Today();
    // A place that is asked about for the first time gets an empty offer here; its day 0 differs
    // from today, so it is filled below.
    Offer& offer = offers[place.key];
    const bool isNewDay = offer.day != today;
    const bool isTaken = offer.mission.OpenTime != 0;
    const bool hasRested = isTaken && offer.mission.OpenTime <= servertime::Seconds();
    const bool isOther = offer.mission.TradePkey != place.row->Pkey;
    // A taken order that still rests is returned as it is, with its OpenTime to come. A new day
    // ends the rest early, even if OrderCd reaches past midnight.
    if (!isNewDay && !hasRested && !isOther) return &offer;

    const auto day = static_cast<std::int32_t>(today / servertime::day % 1000);
    // At adds a land that is never 0 to 1000, so a travelling market's key is always greater than
    // that.
    const bool travels = place.key > trade::travelling;
    if (isNewDay) {
        offer.day = today;
        offer.taken = 0;
    }
    // Travelling markets follow the calendar: on day 20005 the one in land 3 has turn 5 + 3 = 8,
    // the next day 9. A fixed place steps on only after its order was taken, and one that nobody
    // took keeps its turn overnight. If its row has changed, it begins at the day's number.
    if (travels)
        offer.turn = day + place.land;
    else if (isOther)
        offer.turn = day;
    else if (isTaken)
        ++offer.turn;
    const OrderList* order = OrderOf(*place.row, offer.turn);
    if (!order) return nullptr;
    offer.mission = MissionOf(*order, place);
    offer.mission.Count = place.row->Ordercount - offer.taken;
    if (Is(*place.row, eTradeBaseType::FixedStronghold)) offer.mission.Wave = PricesToday(place);
    // Only the kind of coin is replaced; the price remains that of the order.
    if (travels) offer.mission.CurrencyType = ShellsOf(cell);
    state::Changed();
    return &offer;
}

void Answer(eErrorId result, const sTradeMissionData& mission = {}, const sTradeMissionData& station = {}) {
    network::Send(ePacketId::A_QueryTradeMission, result, mission, station);
}

const network::On question(10809, "Q_QueryTradeMission", 116, [](network::Request& request) {
    const auto region = request.Read<std::uint32_t>();
    const auto cell = request.Read<std::uint32_t>();
    // In another region the place stays empty, and its missing row leads to the error below.
    const trade::Place place = region == ownvillage::Region() ? trade::At(cell) : trade::Place();
    if (!place.row) return Answer(eErrorId::BigMap_QueryTradeMissionFail_Limit);
    // The first mission stays empty for a station. The second holds its cost and, as OpenTime, the
    // end of the player's place there.
    if (Is(*place.row, eTradeBaseType::StrongholdCanStay))
        return Answer(eErrorId::Success, {}, trade::StationAt(cell));
    const Offer* offer = Renew(cell, place);
    if (!offer) return Answer(eErrorId::BigMap_QueryTradeMissionFail_MissionData);
    Answer(eErrorId::Success, offer->mission);
});

}  // namespace

const sTradeMissionData* trade::OfferAt(std::uint32_t cell) {
    const Place place = At(cell);
    const auto offer = offers.find(place.key);
    // A place with OrderGroup 0 may have a stored order for the client to show, but it never
    // counts as an offer. The stored row must also be the current one: when a place changes, its
    // old order is void until Renew replaces it. The pointer leads into the map, so TakeOffer and
    // Renew change what the caller sees through it.
    const bool isThere = place.row && place.row->OrderGroup != 0 && offer != offers.end() &&
                         offer->second.mission.TradePkey == place.row->Pkey;
    return isThere ? &offer->second.mission : nullptr;
}

void trade::TakeOffer(std::uint32_t cell) {
    const Place place = At(cell);
    const auto found = offers.find(place.key);
    if (!place.row || found == offers.end()) return;
    Offer& offer = found->second;
    ++offer.taken;
    offer.mission.Count = std::max(place.row->Ordercount - offer.taken, 0);
    // With an Ordercount of 5 the fourth order leaves 1, and the place opens again after OrderCd
    // seconds; the fifth leaves 0 and closes it until tomorrow.
    offer.mission.OpenTime = offer.mission.Count > 0
                                 ? servertime::Seconds() + static_cast<std::uint64_t>(place.row->OrderCd)
                                 : servertime::Tomorrow();
    state::Changed();
}

sTradeMissionData trade::StationAt(std::uint32_t cell) {
    const Place place = At(cell);
    if (!place.row || !Is(*place.row, eTradeBaseType::StrongholdCanStay)) return {};
    // Turn 0 is always the first order of the group, so a station's cost doesn't change with the
    // day.
    const OrderList* order = OrderOf(*place.row, 0);
    if (!order) return {};
    sTradeMissionData mission = MissionOf(*order, place);
    mission.OpenTime = PlaceUntil(cell);
    return mission;
}

std::vector<ItemData> trade::GoodsOf(const sTradeMissionData& mission) {
    std::vector<ItemData> goods;
    for (const std::int32_t wanted : {mission.Mission1, mission.Mission2, mission.Mission3, mission.Mission4})
        if (const auto* drop = wanted != 0 ? tables::Find<DropList>(wanted) : nullptr)
            goods.push_back({drop->DropItemId, static_cast<std::uint16_t>(drop->DropCount)});
    return goods;
}

Cost trade::CostOf(const sTradeMissionData& mission) {
    Cost cost(GoodsOf(mission));
    cost.Add(mission.CurrencyType, mission.Price);
    return cost;
}
