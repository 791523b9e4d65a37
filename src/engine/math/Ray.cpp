#include "engine/math/Ray.h"

#include <cmath>

#include <glm/geometric.hpp>

std::optional<float> HitPlane(const Ray& ray, Vector3 point, Vector3 normal) {
    const float slope = glm::dot(ray.direction, normal);
    if (std::abs(slope) < 1e-7f) return std::nullopt;
    const float distance = glm::dot(point - ray.origin, normal) / slope;
    if (distance < 0) return std::nullopt;
    return distance;
}
