#pragma once

#include <vector>

#include "engine/math/Vector.h"

class Mesh;

/// For making models, not for the game.
namespace MeshHelper {

/// Rounds the edges at which two sides meet by no more than so many degrees; all others stay sharp. Vertices
/// at the same place count as one.
void RecalculateNormals(Mesh& mesh, float angle);
/// Of each vertex, the way along the texture's x. `w` is 1 or -1: pictures that are mirrored have the other
/// one.
std::vector<Vector4> RecalculateTangents(const Mesh& mesh);

}  // namespace MeshHelper
