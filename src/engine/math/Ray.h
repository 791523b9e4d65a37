#pragma once

#include "engine/math/Vector.h"

/// A half-line in the world; the direction has length 1.
struct Ray {
    Vector3 origin{0, 0, 0};
    Vector3 direction{0, 0, 1};

    Vector3 At(float distance) const { return origin + direction * distance; }
};
