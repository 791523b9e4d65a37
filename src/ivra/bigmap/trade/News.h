#pragma once

#include <cstdint>
#include <vector>

#include "protocol/records/bigmap/BigMapRecords.h"

/// What the player has heard of hidden places. Towns sell it; it holds until midnight.
namespace trade {

/// By a full key of `MapAreaStronghold`.
bool IsKnown(std::int32_t stronghold);
/// Those places, for whoever looks for one.
std::vector<Protocol::Data::sDynUnitData> KnownPlaces();
/// How often news can still be bought today.
std::uint8_t NewsLeft();

}  // namespace trade
