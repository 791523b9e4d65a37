#pragma once

#include <cstdint>
#include <span>

#include "ivra/player/people/People.h"
#include "protocol/records/Footprint.h"

// The four ways in which the invented players lay their villages.

namespace others {

struct Land {
    std::int32_t slot, group;
};

/// A building on land of that group, by its cells there; or several in a row.
struct Stands {
    std::int32_t building, land, x, y, turn = 0, count = 1, stepX = 1, stepY = 0;
};

struct Layout {
    std::span<const Land> land;
    GridPosition plots;  // on the field, near the middle of the village, where guests arrive
    std::span<const Stands> buildings;
};
const Layout& LayoutOf(people::Village village);

/// The level from which on a player can have that land.
std::uint32_t OpensAt(std::int32_t landGroup);

enum Group { Field = 1, Orchard, Hamlet, Pond, Grove, Hill, Brookside, FlowerMeadow };

/// Barn and order board
inline constexpr Stands everywhere[] = {{501, Field, 4, 29}, {801, Hamlet, 14, 5}};

}  // namespace others
