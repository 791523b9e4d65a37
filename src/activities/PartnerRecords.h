#pragma once

#include "native/Packed.h"

namespace Protocol::Data {

/// One partner of the player: a villager, a ride or a pet.
struct PartnerData {
    std::int32_t PartnerId = 0;  // type code × 10,000 + serial number; 0 marks an empty record
    std::uint32_t Level = 0;
    std::uint32_t Exp = 0;         // within the level
    std::uint32_t Dispatch = 0;    // what a ride is doing, an eRideState
    std::int32_t PKey = 0;         // of the level: PartnerId × 100 + Level
    std::int32_t PKeyBiology = 0;  // the row of `BiologyList` whose model it shows now
};
static_assert(PackedSize<PartnerData> == 24);

}  // namespace Protocol::Data
