/*
 * Vector helpers that keep to length 1 and treat nearly zero vectors as zero.
 */
#include "engine/math/Direction.h"

#include <cmath>

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace {

template <class T>
T WithLengthOne(T vector) {
    const float length = glm::length(vector);
    return length > 1e-6f ? vector / length : T(0);
}

}  // namespace

Vector3 Normalized(Vector3 vector) {
    return WithLengthOne(vector);
}

float AngleBetween(Vector3 a, Vector3 b) {
    // Exact for small angles too, unlike the arc cosine.
    return glm::degrees(std::atan2(glm::length(glm::cross(a, b)), glm::dot(a, b)));
}

void MakeOrthonormal(Vector3& normal, Vector3& tangent) {
    normal = Normalized(normal);
    tangent = Normalized(tangent);
    // Takes away the part along `normal`. Nothing is left when the two are parallel, and the lines
    // below then pick another perpendicular.
    tangent = Normalized(tangent - normal * glm::dot(normal, tangent));
    if (tangent != Vector3(0)) return;
    // The helper axis mustn't lie along `normal`, or the cross product would vanish.
    const Vector3 other = std::abs(normal.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0);
    tangent = Normalized(glm::cross(normal, other));
}
