#pragma once

#include <optional>
#include <utility>

#include "engine/math/Vector.h"

struct Bounds;

/// A half line. The direction has length 1 where distances matter.
struct Ray {
    Vector3 origin{0};
    Vector3 direction{0, 0, 1};

    Vector3 At(float distance) const { return origin + direction * distance; }
};

/// The distance to a plane through `point`, from either side; none when the plane lies behind or alongside.
std::optional<float> HitPlane(const Ray& ray, Vector3 point, Vector3 normal);

/// Where a ray goes into a box and out of it; the first is negative when it begins inside.
std::optional<std::pair<float, float>> HitBox(const Ray& ray, const Bounds& box);
