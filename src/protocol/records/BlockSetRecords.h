#pragma once

#include <algorithm>
#include <span>

#include "native/Packed.h"

// The player's set of land blocks, as the client and the game library tell each other of it. Slots count 0 to
// 15, four to a row.
namespace BlockSetRecords {

struct BlockData {
    std::int32_t index = 0;       // slot
    std::int32_t pkey = 0;        // row id in `DomainBlockList`; 0: empty
    std::int32_t rotation = 0;    // quarter turns, 0 to 3
    std::int32_t licence = 0;     // not 0: the slot is unlocked, or the block may lie there
    std::int32_t unlockable = 0;  // not 0: the slot can be unlocked now
};

/// A building that an edit pushes into storage: its cell and size.
struct RemoveBuildingData {
    std::int32_t pkey = 0;
    std::int32_t x = 0, y = 0;
    std::int32_t width = 0, height = 0;
};

/// May the block lie there? The slot may be outside the grid.
struct CheckCanPlaceData {
    std::int32_t pkey = 0;
    std::int32_t x = 0, y = 0;
    std::int32_t rotation = 0;
    std::int32_t result = 0;
};
static_assert(PackedSize<BlockData> == 20 && PackedSize<RemoveBuildingData> == 20);
static_assert(PackedSize<CheckCanPlaceData> == 20);

/// The six items that the block maker turns into a land block.
struct DoForgeData {
    std::array<std::int32_t, 6> items{};
};
static_assert(PackedSize<DoForgeData> == 24);

/// What the block maker is at.
struct DoQueryForgeData {
    static constexpr int packing = 8;
    std::uint64_t time = 0;  // server seconds at which it has finished
    std::int32_t pkey = 0;   // item that waits to be taken; 0: none
    std::int32_t num = 0;
};
static_assert(PackedSize<DoQueryForgeData> == 16);

struct SeedData {
    std::int32_t pkey = 0;  // item
    std::int32_t count = 0;
};
static_assert(PackedSize<SeedData> == 8);

/// How far the player is with the buildings of a land-block group's theme.
struct sUpdateDomainThemeBuilding {
    std::int32_t ThemeBuildingPKey = 0;
    std::array<std::int32_t, 10> FinishedBuildingSet{};
    std::uint8_t FinishedBuildingSetCount = 0;
    std::array<std::uint8_t, 6> StatusSet{};  // of each reward's chest

    /// The count comes from outside and may be anything.
    std::span<const std::int32_t> Finished() const {
        return std::span(FinishedBuildingSet)
            .first(std::min<std::size_t>(FinishedBuildingSetCount, FinishedBuildingSet.size()));
    }
};
static_assert(PackedSize<sUpdateDomainThemeBuilding> == 51);

}  // namespace BlockSetRecords
