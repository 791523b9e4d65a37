/*
 * Meets a half line with a plane or an axis-aligned box, in multiples of the ray's direction.
 */
#include "engine/math/Ray.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include <glm/geometric.hpp>

#include "engine/math/Bounds.h"

std::optional<float> HitPlane(const Ray& ray, Vector3 point, Vector3 normal) {
    const float slope = glm::dot(ray.direction, normal);
    if (std::abs(slope) < 1e-7f) return std::nullopt;
    const float distance = glm::dot(point - ray.origin, normal) / slope;
    if (distance < 0) return std::nullopt;
    return distance;
}

std::optional<std::pair<float, float>> HitBox(const Ray& ray, const Bounds& box) {
    // Each axis narrows the stretch from `in` to `out` where the ray lies between both faces; an
    // empty stretch is a miss.
    float in = -std::numeric_limits<float>::infinity(), out = -in;
    for (int axis = 0; axis < 3; ++axis) {
        const float origin = ray.origin[axis], way = ray.direction[axis];
        // Parallel to these faces, which would divide by zero: it misses unless it begins between
        // them.
        if (way == 0) {
            if (origin < box.min[axis] || origin > box.max[axis]) return std::nullopt;
            continue;
        }
        const float a = (box.min[axis] - origin) / way, b = (box.max[axis] - origin) / way;
        in = std::max(in, std::min(a, b));
        out = std::min(out, std::max(a, b));
    }
    if (in > out || out < 0) return std::nullopt;
    return std::pair(in, out);
}
