#pragma once

#include "native/Packed.h"

namespace Protocol {
/// How good a cast was: the zone of the meter in which the needle stopped.
enum class eFishingCastingRangeType : std::int32_t { Center, Inner, Outer };
}  // namespace Protocol

// Fishing, as the client and the game library tell each other of it.
namespace FishingRecords {

/// A fishing point. Its counts are tries that are left.
struct sFishingPointPacket {
    std::uint8_t RefreshType = 0;
    std::uint8_t LocateType = 0;
    std::int32_t PKeyPlace = 0;
    std::int32_t OwnerCount = 0;
    std::int32_t GuestCount = 0;
    std::uint64_t NextResetTime = 0;  // server seconds
};
static_assert(PackedSize<sFishingPointPacket> == 22);

struct sFishingResult {
    std::int32_t GetFishItemPKey = 0;
    std::uint16_t GetFishItemCount = 0;
    std::array<std::int32_t, 15> WeightList{};
    std::uint32_t GetExp = 0;
    std::uint32_t GetFishingProExp = 0;
    std::int32_t GetTreasureBoxItemPKey = 0;  // 0: none
};
static_assert(PackedSize<sFishingResult> == 78);

}  // namespace FishingRecords
