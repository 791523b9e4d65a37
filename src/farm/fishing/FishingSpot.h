#pragma once

#include <cstdint>
#include <optional>

#include "data/rows/ProductionRows.h"

/// What the tables say of the water before the player: its land block's row, or for the village's own water
/// the scene's.
struct FishingSpot {
    static FishingSpot Here();

    std::int32_t blockKey = 0;  // the land block's full key; 0 for the village's own water
    std::int32_t rodKey = 0;    // the rod to be recommended there
    std::int32_t timesADay = 0;
    std::int32_t dropKey = 0;
    std::optional<FishingDrop> drop;
};
