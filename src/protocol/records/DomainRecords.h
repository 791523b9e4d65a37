#pragma once

#include "native/Packed.h"

// Land areas, as the client and the game library tell each other of them.

/// Quarter turns of a building or land block. An odd number swaps width and depth.
enum class eDomainAngleType : std::int32_t { Rotate0, Rotate90, Rotate180, Rotate270 };

/// A cell of a domain's grid.
struct GridPosition {
    std::int32_t x = 0, y = 0;
};

/// Whether any area could reach so far, in cells or slots. What one does with others overflows: they are
/// refused where they come in.
constexpr bool IsWithinReach(std::int32_t number) {
    constexpr std::int32_t farthest = 10'000;
    return number >= -farthest && number <= farthest;
}

struct GridTransform {
    GridPosition pos;
    std::int32_t rotation = 0;  // quarter turns, 0 to 3
};
static_assert(PackedSize<GridTransform> == 12);

namespace DomainRecords {

/// A rectangle of cells by its smallest one.
struct RegionData {
    std::int32_t x = 0, y = 0, w = 0, h = 0;
};
static_assert(PackedSize<RegionData> == 16);

/// A land block. Slots count 0 to 15, four to a row.
struct DomainBlockData {
    static constexpr int packing = 8;
    std::int32_t index = 0;              // slot
    std::int32_t pkey = 0;               // row id in `DomainBlockList`
    std::int32_t rotation = 0;           // quarter turns, 0 to 3
    std::int32_t x = 0, y = 0;           // corner, in slots
    std::int32_t width = 0, height = 0;  // in slots, before the turn
    NString domain;                      // address of its model; with "_Height" that of its ground
};
static_assert(PackedSize<DomainBlockData> == 40);

}  // namespace DomainRecords
