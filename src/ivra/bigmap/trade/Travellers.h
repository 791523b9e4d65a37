#pragma once

#include <vector>

#include "ivra/bigmap/Units.h"
#include "protocol/records/bigmap/CaravanRecords.h"

namespace trade {

/// Other people's caravans that are under way in a part of the player's region: the ten nearest to a cell.
/// One village in ten has one, which goes to the nearest market and back by the clock.
std::vector<Protocol::Data::sCaravanMoveData> Travellers(const units::Window& window, std::uint32_t middle);

}  // namespace trade
