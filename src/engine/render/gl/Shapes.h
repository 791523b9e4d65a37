#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

/// Corners of one flat face, clockwise as seen from its front.
using Face = std::vector<Vector3>;

/// A shape that fills a box of size 1 whose foot's middle is at 0. No faces for an unknown name.
std::vector<Face> MakeShape(std::string_view kind, int sides, int cells);
