#pragma once

#include "engine/math/Vector.h"
#include "native/Views.h"

/// The ground of the loaded scene. It is flat: its height file is a text with one number.
namespace ground {

/// The height at x and z: that of the land block there, or the scene's.
float HeightAt(Vector3 place);
/// Reads a height file.
float Read(NArray file);

/// Where the player stands, as the client told last.
Vector3 PlayerPosition();

}  // namespace ground
