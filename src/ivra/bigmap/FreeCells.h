#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Vector.h"

/// Where one can settle and walk on the big map: in all regions alike. The client has the files of the areas
/// and hands them over when it opens the map; until then no cell is free.
namespace freecells {

/// Nothing stands there by nature, and no road leads over it.
bool IsFree(std::uint32_t cell);

/// The places to go to one after the other, the last is the target; roads and open ground, straight where
/// nothing is in the way. None when there is no way.
std::vector<Vector3> FindWay(Vector3 from, Vector3 to);

}  // namespace freecells
