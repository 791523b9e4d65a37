#pragma once

#include "native/Packed.h"

namespace Protocol {

enum class ePartnerUpdate : std::uint32_t { Add, Del };

}  // namespace Protocol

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

/// How often partners of one type were cared for today.
struct PartnerCareData {
    std::uint32_t Type = 0;
    std::uint32_t Stroke = 0;
    std::uint32_t Gift = 0;
};
static_assert(PackedSize<PartnerCareData> == 12);

}  // namespace Protocol::Data
