#pragma once

#include <optional>

#include "engine/math/Vector.h"

struct Ray;

/// What stands in the land without anything that rays meet: trees, hay, rocks.
namespace Scenery {

/// Where a ray meets some of it before that distance, as far as it is seen.
std::optional<Vector3> Hit(const Ray& ray, float distance);

}  // namespace Scenery
