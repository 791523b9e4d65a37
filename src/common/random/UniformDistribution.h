#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Vector.h"

/// Evenly spread points in the square from 0 to 1.
namespace UniformDistribution {

/// So many Hammersley points.
std::vector<Vector2> Hammersley(int n);
/// Point i of n.
Vector2 Hammersley2D(std::uint32_t i, std::uint32_t n);
/// The bits in reverse order behind the point: 0 to below 1.
float RadicalInverse_Vdc(std::uint32_t bits);

/// So many points laid out like the seeds of a sunflower. The larger `alpha`, the more lie on the rim.
std::vector<Vector2> Sunflower(int n, float alpha);
/// Distance of point k (from 1) of n from the middle, with b points on the rim.
float Radius(int k, int n, int b);

}  // namespace UniformDistribution
