#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

/// Corners of one flat face, clockwise as seen from its front.
using Face = std::vector<Vector3>;

/// A shape that fills a box of size 1 whose foot's middle is at 0. No faces for an unknown name.
std::vector<Face> MakeShape(std::string_view kind, int sides, int cells);

/// What is left of a flat face that is seen from above when another one of at least its height hides it:
/// pieces that together with the cover leave no gap. They go on below it for the margin.
std::vector<Face> Uncovered(const Face& face, const Face& cover, float margin);
