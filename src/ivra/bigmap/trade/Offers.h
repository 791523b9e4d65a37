#pragma once

#include <cstdint>
#include <vector>

#include "ivra/player/things/Cost.h"
#include "protocol/records/PlayerRecords.h"
#include "protocol/records/bigmap/CaravanRecords.h"

/// What markets ask for and pay. A market waits for what it has asked for; travellers have something else the
/// next day. An offer changes only when somebody asks for it: a window shows what holds.
namespace trade {

/// What the player was last shown there; null before that. One that rests has an `OpenTime` to come.
const Protocol::Data::sTradeMissionData* OfferAt(std::uint32_t cell);
/// The player takes it: the market rests until it has another, at the latest tomorrow.
void TakeOffer(std::uint32_t cell);

/// What a place at a station costs; its `OrderPKey` is 0 where there is no station.
Protocol::Data::sTradeMissionData StationAt(std::uint32_t cell);

/// The things that it asks for; and all of it, with the money.
std::vector<ItemData> GoodsOf(const Protocol::Data::sTradeMissionData& mission);
Cost CostOf(const Protocol::Data::sTradeMissionData& mission);

}  // namespace trade
