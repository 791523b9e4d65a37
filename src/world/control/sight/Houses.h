#pragma once

#include <vector>

#include "engine/math/Vector.h"

class Object;

/// The player's buildings and the houses of the land, as far as they are as large as a house. Boards as wide
/// as one count, too. Models are seen that have a `MeshCollider` in the layer "Terrain".
namespace Houses {

struct House {
    Object* object;
    float distance;
};

/// On the way from one place to the other, the nearest first.
std::vector<House> Between(Vector3 from, Vector3 to);
/// One that isn't hidden stands between the camera and the place.
bool Cover(Vector3 place);

}  // namespace Houses
