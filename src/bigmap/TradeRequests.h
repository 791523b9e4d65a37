#pragma once

#include <optional>
#include <vector>

#include "engine/core/life/Callback.h"
#include "events/BigMapEvents.h"
#include "protocol/ErrorId.h"
#include "protocol/records/CaravanRecords.h"

namespace Protocol::Data {

/// A place where one of the player's caravans stays.
struct sStayUnitData {
    std::uint32_t Grid = 0;
    std::uint64_t CloseTime = 0;
};
static_assert(PackedSize<sStayUnitData> == 12);

struct sSendCaravanData {
    std::uint32_t Grid = 0;
    std::uint8_t Idx = 0;  // among the player's caravans
    std::int32_t PartnerId = 0;
    std::uint32_t Level = 0;
};
static_assert(PackedSize<sSendCaravanData> == 13);

}  // namespace Protocol::Data

namespace Protocol::Outer::BigMap {

struct A_CaravanPluck {
    eErrorId Res{};
    std::int32_t Reward = 0;
    std::uint32_t Wave = 0;
};
static_assert(PackedSize<A_CaravanPluck> == 12);

struct A_SendCaravanStay {
    eErrorId Res{};
    Protocol::Data::sCaravanMoveData Data;
};
static_assert(PackedSize<A_SendCaravanStay> == 38);

}  // namespace Protocol::Outer::BigMap

// Trade on the big map. Each tells once how it went; a failure gives false and zeros, or none.
namespace ZORProtocol {

using StayUnits = std::optional<std::vector<Protocol::Data::sStayUnitData>>;

void Request_Q_QueryTradeMission(std::uint32_t mapId, std::uint32_t grid,
                                 Callback<void(bool, OnGetTradeStrongholdInfoSucceed)> onCallEndFunc);
/// Collects what a caravan has brought home.
void Request_Q_CaravanPluck(std::uint8_t CaravanIndex,
                            Callback<void(bool, Protocol::Outer::BigMap::A_CaravanPluck)> onCallEndFunc);
void Request_Q_SendCaravanStay(
    const Protocol::Data::sSendCaravanData& data,
    Callback<void(bool, Protocol::Outer::BigMap::A_SendCaravanStay)> onCallEndFunc);
void Request_Q_QueryStayUnit(Callback<void(bool, StayUnits)> onCallEndFunc);
void Request_Q_CancelStayUnit(std::uint32_t grid, Callback<void(bool, StayUnits)> onCallEndFunc);

}  // namespace ZORProtocol
