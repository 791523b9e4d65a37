// The player's caravans set out, arrive and come home, also while the client is closed.

#include <algorithm>
#include <optional>

#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/QuestsRows.h"
#include "ivra/bigmap/trade/Offers.h"
#include "ivra/bigmap/trade/Places.h"
#include "ivra/bigmap/trade/Road.h"
#include "ivra/bigmap/trade/Stations.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/partners/Rides.h"
#include "ivra/player/Caravans.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/TradeRules.h"

using caravans::Caravan;
using Protocol::eBigMapCaravanState;
using Protocol::eErrorId;
using Protocol::eQuestCondition;
using Protocol::eRideState;
using Protocol::Data::PartnerData;
using Protocol::Data::sSendCaravanData;
using Protocol::Outer::BigMap::ePacketId;

namespace {

/// How many messages had come when the client last asked for its caravans; 0: not on this connection. It
/// hears of changes from then on.
std::uint32_t listedAt = 0;

// The change is marked for saving in any case, but the client hears of it only once it has asked
// for its caravans.
void Tell(const Caravan& caravan) {
    state::Changed();
    if (listedAt != 0) network::Send(ePacketId::N_CaravanState, caravans::RecordOf(caravan).MoveData);
}

// A `stayGrid` of 0 means that the caravan rests nowhere and so starts from the village.
std::uint32_t CellOf(const Caravan& caravan) {
    return caravan.stayGrid ? caravan.stayGrid : ownvillage::Cell();
}

// Every journey by road begins here, on the way out and back. `when` may lie in the past, for a
// way back that began while nobody was looking. `stayGrid` is cleared, so callers have to work out
// `from` beforehand.
void SetOut(Caravan& caravan, const PartnerData& ride, eBigMapCaravanState state, std::uint32_t from,
            std::uint32_t to, std::uint64_t when) {
    caravan.stayGrid = 0;
    caravan.move.PartnerId = ride.PartnerId;
    caravan.move.CaravanState = state;
    caravan.move.StartGrid = from;
    caravan.move.EndGrid = to;
    caravan.move.StartTime = when;
    caravan.move.NeedTime = road::Time(ride, from, to);
    rides::SetState(ride.PartnerId, eRideState::TradingTrip);
}

// Arrivals

void Rest(Caravan& caravan, std::uint32_t cell) {
    // With the mission emptied, a later way home counts as one without trade, and `BringHome` has
    // nothing to unload.
    caravan.move.CaravanState = eBigMapCaravanState::Idle;
    caravan.stayGrid = cell;
    caravan.mission = {};
    rides::SetState(caravan.move.PartnerId, eRideState::Stay);
    deeds::Did(eQuestCondition::BigMapStayUnit);
}
// The ride is set free first, because the next line wipes its id along with everything else but
// the caravan's index.
void ComeHome(Caravan& caravan) {
    rides::SetState(caravan.move.PartnerId, eRideState::Idle);
    caravan = {.move = {.Idx = caravan.move.Idx}};
}

/// Whoever has traded, or tried to, waits to be unloaded.
void BringHome(Caravan& caravan) {
    constexpr std::int32_t learned = 10;
    if (caravan.mission.OrderPKey == 0) return ComeHome(caravan);
    // How it ended was settled when the caravan left; here it only becomes visible. The caravan
    // keeps this state, and its mission, until the player unloads it.
    caravan.move.CaravanState = caravan.isLucky ? eBigMapCaravanState::Success : eBigMapCaravanState::Fail;
    rides::SetState(caravan.move.PartnerId, eRideState::Load);
    rides::AddExp(caravan.move.PartnerId, learned);
}

// One step of a journey: the way out turns into the way back, a trip to a resting place ends
// there, and a way back ends at home.
void Arrive(Caravan& caravan) {
    // Read before `SetOut` writes new times. The way back starts at the moment of arrival, not
    // now: with arrival at 1600 and 600 seconds back, a client that opens at 2500 finds the
    // caravan home since 2200.
    const std::uint64_t then = caravan.ArrivesAt();
    const std::uint32_t cell = caravan.move.EndGrid;
    const PartnerData* ride = rides::Find(caravan.move.PartnerId);
    // Without its ride the caravan can't go on, so it is put back home empty, whatever it was
    // doing.
    if (!ride) return ComeHome(caravan);
    switch (caravan.move.CaravanState) {
        case eBigMapCaravanState::Leave:
            return SetOut(caravan, *ride, eBigMapCaravanState::Back, cell, ownvillage::Cell(), then);
        case eBigMapCaravanState::ToStay:
            return Rest(caravan, cell);
        default:
            return BringHome(caravan);
    }
}

/// Several steps when the client was closed for long.
void FollowTime() {
    for (Caravan& caravan : caravans::All()) {
        // Caravans that rest or are still on the road are passed over, so only those that changed
        // are told of.
        if (!caravan.IsUnderWay() || caravan.ArrivesAt() > servertime::Seconds()) continue;
        // A trade trip needs two rounds when both ways are over: from `Leave` to `Back`, then from
        // `Back` to its end. The client is told once, of the last state.
        while (caravan.IsUnderWay() && caravan.ArrivesAt() <= servertime::Seconds())
            Arrive(caravan);
        Tell(caravan);
    }
}

const library::EachUpdate followsTime([](double) {
    // The count of messages only grows on one connection, so a count below `listedAt` shows that
    // it began anew. Until the client asks again nothing is followed from here; the question
    // itself catches up.
    if (!network::IsConnected() || network::Received() < listedAt) listedAt = 0;  // another connection
    if (listedAt != 0) FollowTime();
});

const network::On question(10807, "Q_QueryCaravan", 8, [](network::Request& request) {
    constexpr std::uint8_t allOfThem = 255;
    const auto index = request.Read<std::uint8_t>();
    // Before `listedAt` is set: at the first question on a connection the changes are then in the
    // list itself and aren't sent as news besides.
    FollowTime();
    listedAt = network::Received();
    std::vector<Protocol::Data::sCaravanFullData> asked;
    for (const Caravan& caravan : caravans::All())
        if (index == allOfThem || index == caravan.move.Idx) asked.push_back(caravans::RecordOf(caravan));
    // An index that no caravan has gives an empty list and the error.
    network::SendList(ePacketId::A_QueryCaravan, asked,
                      asked.empty() ? eErrorId::BigMap_QueryCaravanFail_Idx : eErrorId::Success);
});

// Setting out

struct Sent {
    // Filled by `Prepare` and then used by the steps that send the caravan off. `from` is kept
    // here because `SetOut` clears the cell it was taken from.
    Caravan* caravan = nullptr;
    const PartnerData* ride = nullptr;
    std::uint32_t from = 0;
};

/// Which caravan the player means, and why it can't go there. A ride that rests somewhere goes on with its
/// own one.
eErrorId Prepare(const sSendCaravanData& data, Sent& sent) {
    using enum eErrorId;
    sent.ride = rides::Find(data.PartnerId);
    if (!sent.ride) return BigMap_SendCaravanFail_NoHorseData;
    Caravan* own = caravans::OfRide(data.PartnerId);
    sent.caravan = caravans::Find(data.Idx);
    // A ride that already has a caravan must go with that very one. Any other ride needs a caravan
    // that is at home and whose index is below the number the player may have now; a resting one
    // above that number can still go on.
    if (!sent.caravan ||
        (own ? own != sent.caravan : !sent.caravan->IsHome() || data.Idx >= caravans::Most()))
        return BigMap_SendCaravanFail_NoIdleCaravan;
    // `Idle` with a caravan of its own means resting at a place; on the road or waiting to be
    // unloaded the ride can't be sent.
    if (own && own->move.CaravanState != eBigMapCaravanState::Idle) return BigMap_SendCaravanFail_NoIdleHorse;
    sent.from = CellOf(*sent.caravan);
    return Success;
}

/// The same for places other than home.
eErrorId WhyNotTo(std::uint32_t cell, const Sent& sent) {
    using enum eErrorId;
    if (rides::IsOver(*sent.ride)) return BigMap_SendCaravanFail_RentExpire;
    // A caravan that rests somewhere can go on to another place only while its place there lasts.
    // Home is still open to it, as `SendToStay` doesn't ask here for that.
    if (!sent.caravan->IsHome() && trade::PlaceUntil(sent.from) == 0) return BigMap_SendCaravanFail;
    const trade::Place place = trade::At(cell);
    if (!place.row || cell == sent.from) return BigMap_SendCaravanFail_NoEntity;
    if (static_cast<std::int32_t>(TheProfile().data.Level) < place.row->EnterLevel)
        return BigMap_SendCaravanFail_Limit;
    // Measured from where the caravan is now, so a place too far from the village may be within
    // reach from a resting place.
    return road::CanReach(*sent.ride, sent.from, cell) ? Success : BigMap_SendCaravanFail_RideDis;
}

/// `trade bad` and `trade good`: how it ends for the caravans that leave from now on. `trade` leaves it to
/// luck.
std::optional<bool> chosenLuck;
const Command chooseLuck("trade", [](const Words& words) {
    // Any second word but `bad` means good luck; without one the choice is taken back.
    chosenLuck = words.size() > 1 ? std::optional(words[1] != "bad") : std::nullopt;
});

/// One in twenty can't trade, one in six where the way is hard.
bool IsLucky(const PartnerData& ride, std::uint32_t cell) {
    if (chosenLuck) return *chosenLuck;
    // Only a draw of 0 fails, so the number is how many draws there are for each failure.
    return drops::Below(road::IsHard(ride, cell) ? 6 : 20) != 0;
}

// All that can refuse comes before the mission is written, and paying is the last of it: a refused
// caravan stays as it was and costs nothing.
eErrorId SendToTrade(const sSendCaravanData& data, Sent& sent) {
    using enum eErrorId;
    if (const eErrorId why = Prepare(data, sent); why != Success) return why;
    if (const eErrorId why = WhyNotTo(data.Grid, sent); why != Success) return why;
    const auto* offer = trade::OfferAt(data.Grid);
    if (!offer) return BigMap_SendCaravanFail_NoMissionData;
    if (offer->OpenTime > servertime::Seconds()) return BigMap_SendCaravanFail_CDTime;
    const auto* order = tables::Find<OrderList>(offer->OrderPKey);
    const auto* ride = tables::Find<RideList>(sent.ride->PKey);
    // The ride has to carry the whole order; a missing row for either of them is refused the same
    // way.
    if (!order || !ride || ride->Cargo < order->CargoReqire) return BigMap_SendCaravanFail_CheatNum;
    if (const eErrorId paid = trade::CostOf(*offer).Pay(); paid != Success) return paid;
    // Copied before `TakeOffer` below, since `offer` points to what is being taken. From here on
    // the caravan has its own copy for the reward and the goods.
    sent.caravan->mission = *offer;
    // Drawn once on leaving and kept with the caravan, so closing the client doesn't change how
    // the trip ends.
    sent.caravan->isLucky = IsLucky(*sent.ride, data.Grid);
    trade::TakeOffer(data.Grid);
    SetOut(*sent.caravan, *sent.ride, eBigMapCaravanState::Leave, sent.from, data.Grid,
           servertime::Seconds());
    deeds::Did(eQuestCondition::BigMapSend);
    return Success;
}

/// Home it goes from anywhere and for nothing.
eErrorId SendToStay(const sSendCaravanData& data, Sent& sent) {
    using enum eErrorId;
    if (const eErrorId why = Prepare(data, sent); why != Success) return why;
    const bool isHome = data.Grid == ownvillage::Cell();
    if (isHome && sent.caravan->IsHome()) return BigMap_SendCaravanFail_NoIdleHorse;
    // The way home skips the checks of rent, level and reach, so a caravan can't get stuck at a
    // place it could no longer be sent to.
    if (!isHome) {
        if (rides::IsRented(*sent.ride)) return BigMap_SendCaravanFail_Rent;
        if (const eErrorId why = WhyNotTo(data.Grid, sent); why != Success) return why;
        // Asked last, because it takes the place when it succeeds, and nothing after it can fail.
        if (const eErrorId why = trade::TakePlace(data.Grid, false); why != Success) return why;
        deeds::Did(eQuestCondition::BigMapSend);
    }
    SetOut(*sent.caravan, *sent.ride, isHome ? eBigMapCaravanState::Back : eBigMapCaravanState::ToStay,
           sent.from, data.Grid, servertime::Seconds());
    return Success;
}

/// The answer first, then the news: the client takes the caravan's state from there.
template <eErrorId (*Do)(const sSendCaravanData&, Sent&), ePacketId answer>
void Send(network::Request& request) {
    Sent sent;
    const eErrorId result = Do(request.Read<sSendCaravanData>(), sent);
    const bool isSent = result == eErrorId::Success;
    // On failure the client gets an empty record, as `sent.caravan` may still be null then.
    network::Send(answer, result,
                  isSent ? caravans::RecordOf(*sent.caravan).MoveData : Protocol::Data::sCaravanMoveData());
    if (isSent) Tell(*sent.caravan);
}
const network::On toTrade(10811, "Q_SendCaravanTrade", 38,
                          &Send<&SendToTrade, ePacketId::A_SendCaravanTrade>);
const network::On toStay(10817, "Q_SendCaravanStay", 38, &Send<&SendToStay, ePacketId::A_SendCaravanStay>);

/// By air it is there at once.
eErrorId Fly(const sSendCaravanData& data, Sent& sent) {
    using enum eErrorId;
    if (const eErrorId why = Prepare(data, sent); why != Success) return why;
    if (rides::IsRented(*sent.ride)) return BigMap_SendCaravanFail_Rent;
    // Only a cell with a station can be flown to, and not the one where the caravan already is.
    if (trade::StationAt(data.Grid).OrderPKey == 0 || data.Grid == sent.from)
        return BigMap_SendCaravanFail_CantFlash;
    if (const eErrorId why = trade::TakePlace(data.Grid, true); why != Success) return why;
    // `SetOut` isn't used here, so the ride has to be written down by hand, and before `Rest`,
    // which sets the state of the ride found in the caravan.
    sent.caravan->move.PartnerId = data.PartnerId;
    Rest(*sent.caravan, data.Grid);
    return Success;
}
const network::On byAir(10819, "Q_FlashCaravanStay", 5, [](network::Request& request) {
    Sent sent;
    const eErrorId result = Fly(request.Read<sSendCaravanData>(), sent);
    // Counted after `Fly`, so the number already includes this flight.
    network::Send(ePacketId::A_FlashCaravanStay, result, trade::FlightsLeft());
    if (result == eErrorId::Success) Tell(*sent.caravan);
});

// Unloading

/// What the market has promised: with its prices of that day.
std::vector<rewards::Entry> RewardOf(const Caravan& caravan) {
    auto entries = rewards::Of(caravan.mission.Reward);
    // `Swing` gives the difference and not the new count: 200 with a swing of -30 becomes 170.
    for (rewards::Entry& entry : entries)
        entry.count += TradeRules::Swing(entry.count, caravan.mission.Wave);
    return entries;
}

// Luck brings the reward; without it the goods and the price of the mission come back.
eErrorId Unload(Caravan& caravan) {
    const auto goods = trade::GoodsOf(caravan.mission);
    const auto reward = RewardOf(caravan);
    // Only room for what will really be handed out is needed. When it is missing nothing is given,
    // and the caravan goes on waiting, so the player can make room and try again.
    if (caravan.isLucky ? !rewards::HaveRoom(reward) : !items::HaveRoom(goods))
        return eErrorId::BigMap_CaravanPluckFail_CantReturn;
    if (caravan.isLucky) {
        rewards::Give(reward);
        deeds::Did(eQuestCondition::BigMapTrade);
    } else {
        items::Add(goods);
        money::Add(caravan.mission.CurrencyType, caravan.mission.Price);
    }
    return eErrorId::Success;
}

const network::On pluck(10815, "Q_CaravanPluck", 12, [](network::Request& request) {
    using enum eErrorId;
    const auto answer = [](eErrorId result, std::int32_t reward = 0, std::uint32_t wave = 0) {
        network::Send(ePacketId::A_CaravanPluck, result, reward, wave);
    };
    Caravan* caravan = caravans::Find(request.Read<std::uint8_t>());
    if (!caravan) return answer(BigMap_CaravanPluckFail_CaravanIdx);
    const eBigMapCaravanState state = caravan->move.CaravanState;
    // Only the two states that `BringHome` sets can be unloaded, so a caravan on the road or at
    // rest gives nothing.
    if (state != eBigMapCaravanState::Success && state != eBigMapCaravanState::Fail)
        return answer(BigMap_CaravanPluckFail_State);
    if (const eErrorId result = Unload(*caravan); result != Success) return answer(result);
    // `ComeHome` wipes the mission and the luck, which the answer still needs.
    const Caravan back = *caravan;
    ComeHome(*caravan);
    Tell(*caravan);
    // Here the news has gone out before the answer, the other way round than in `Send`. A failed
    // trade is answered with reward and wave 0.
    back.isLucky ? answer(Success, back.mission.Reward, back.mission.Wave) : answer(Success);
});

}  // namespace
