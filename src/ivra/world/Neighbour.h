#pragma once

#include "protocol/records/PlayerRecords.h"

/// The only other player that there is: invented, and at home next door.
namespace neighbour {

inline constexpr std::uint32_t id = 900001;
inline constexpr Protocol::Data::PlayerVillage village{900002, 900003};
Protocol::Data::PlayerLooks Looks();

}  // namespace neighbour
