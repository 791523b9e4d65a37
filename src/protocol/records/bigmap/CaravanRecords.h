#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/PlayerEnums.h"

// Caravans and what trade points ask of them. Times are the server's, in seconds; grids are cells of the big
// map.

namespace Protocol {

enum class eBigMapCaravanState : std::uint8_t {
    Idle,     // at home without a ride, or at a stay station
    Leave,    // on the way to a trade point
    Back,     // on the way home
    Success,  // back with a reward to collect
    Fail,     // back with a failure to see
    ToStay    // on the way to a stay station
};

}  // namespace Protocol

namespace Protocol::Data {

/// A caravan's journey. Owner and Idx name the caravan.
struct sCaravanMoveData {
    std::uint32_t Owner = 0;  // player id
    std::uint8_t Idx = 0;     // among the owner's caravans
    std::uint32_t StartGrid = 0;
    std::uint32_t EndGrid = 0;
    std::uint64_t StartTime = 0;
    std::uint64_t NeedTime = 0;
    eBigMapCaravanState CaravanState{};
    std::int32_t PartnerId = 0;  // the ride that draws it; 0 for none
};
static_assert(PackedSize<sCaravanMoveData> == 34);

/// One of the player's caravans. With a ride it is in use: under way, at a station, or waiting with its
/// result.
struct sCaravanFullData {
    std::uint32_t Owner = 0;  // 0 for an empty slot
    sCaravanMoveData MoveData;
    std::uint32_t StayGrid = 0;  // where it rests when it doesn't move
    std::int32_t Helper = 0;
    std::int32_t Mission = 0;
    std::int32_t Reward = 0;  // `RewardList`: what it has brought; 0 for nothing
};
static_assert(PackedSize<sCaravanFullData> == 54);

/// Sends a caravan somewhere: to a trade point, a stay station, or the player's village.
struct sSendCaravanData {
    std::uint32_t Grid = 0;
    std::uint8_t Idx = 0;  // that of the ride, else a free one at home
    std::int32_t PartnerId = 0;
    std::uint32_t Level = 0;  // of the ride
};
static_assert(PackedSize<sSendCaravanData> == 13);

/// A stay station at which the player's caravans may rest, up to a time.
struct sStayUnitData {
    std::uint32_t Grid = 0;
    std::uint64_t CloseTime = 0;
};
static_assert(PackedSize<sStayUnitData> == 12);

/// What a trade point offers.
struct sTradeMissionData {
    std::int32_t StrongholdPkey = 0;  // `MapAreaStronghold`
    std::int32_t TradePkey = 0;       // `TradeBaseList`
    std::int32_t OrderPKey = 0;       // `OrderList`; 0 for no order
    eCurrencyType CurrencyType{};
    std::uint32_t Price = 0;
    std::int32_t Mission1 = 0;  // goods that are asked for: rows of `DropList`
    std::int32_t Mission2 = 0;
    std::int32_t Mission3 = 0;
    std::int32_t Mission4 = 0;
    std::int32_t Count = 0;      // orders that are left here today
    std::int32_t Reward = 0;     // `RewardList`
    std::uint32_t Wave = 0;      // how well the point pays, in per cent
    std::uint64_t OpenTime = 0;  // end of an order's cooldown, or of a stay station
};
static_assert(PackedSize<sTradeMissionData> == 56);

}  // namespace Protocol::Data

namespace Protocol::Outer::BigMap {

struct A_CaravanPluck {
    eErrorId Res{};
    std::int32_t Reward = 0;  // `RewardList`; 0 for nothing to show
    std::uint32_t Wave = 0;
};
static_assert(PackedSize<A_CaravanPluck> == 12);

struct A_SendCaravanStay {
    eErrorId Res{};
    Protocol::Data::sCaravanMoveData Data;
};
static_assert(PackedSize<A_SendCaravanStay> == 38);

}  // namespace Protocol::Outer::BigMap
