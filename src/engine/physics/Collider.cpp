#include "engine/physics/Collider.h"

#include <cmath>
#include <limits>

#include "engine/physics/Physics.h"

std::optional<std::pair<float, float>> Bounds::Cross(const Ray& ray) const {
    float in = -std::numeric_limits<float>::infinity(), out = -in;
    for (int axis = 0; axis < 3; ++axis) {
        const float origin = ray.origin[axis], way = ray.direction[axis];
        if (way == 0) {
            if (origin < min[axis] || origin > max[axis]) return std::nullopt;
            continue;
        }
        const float a = (min[axis] - origin) / way, b = (max[axis] - origin) / way;
        in = std::max(in, std::min(a, b));
        out = std::min(out, std::max(a, b));
    }
    if (in > out || out < 0) return std::nullopt;
    return std::pair(in, out);
}

bool Bounds::Overlaps(const Bounds& other) const {
    for (int axis = 0; axis < 3; ++axis)
        if (min[axis] > other.max[axis] || other.min[axis] > max[axis]) return false;
    return true;
}

void Collider::Enabled() {
    Physics::Add(*this);
}
void Collider::Disabled() {
    Physics::Remove(*this);
}

void Collider::Place() const {
    const Transform& transform = object->transform;
    if (_placed && _version == transform.Version()) return;
    const Matrix& toWorld = transform.ToWorld();
    _flat = glm::determinant(glm::mat3(toWorld)) == 0;
    if (!_flat) _toLocal = glm::inverse(toWorld);

    const Bounds local = LocalBounds();
    const Vector3 center = toWorld * Vector4((local.min + local.max) * 0.5f, 1);
    const Vector3 half = (local.max - local.min) * 0.5f;
    Vector3 reach(0);
    for (int axis = 0; axis < 3; ++axis)
        reach += glm::abs(Vector3(toWorld[axis])) * half[axis];
    _bounds = {center - reach, center + reach};
    _version = transform.Version();
    _placed = true;
}

const Bounds& Collider::WorldBounds() const {
    Place();
    return _bounds;
}

std::optional<float> Collider::Cast(const Ray& ray, float length) const {
    Place();
    if (_flat) return std::nullopt;
    const Ray local{_toLocal * Vector4(ray.origin, 1), _toLocal * Vector4(ray.direction, 0)};
    const auto distance = CastLocal(local, length);
    return distance && *distance <= length ? distance : std::nullopt;
}

std::optional<float> HitTriangle(const Ray& ray, Vector3 a, Vector3 b, Vector3 c) {
    const Vector3 ab = b - a, ac = c - a;
    const Vector3 side = glm::cross(ray.direction, ac);
    const float facing = glm::dot(ab, side);
    if (facing <= 0) return std::nullopt;  // from behind, or alongside
    const Vector3 away = ray.origin - a;
    const float u = glm::dot(away, side);
    if (u < 0 || u > facing) return std::nullopt;
    const Vector3 across = glm::cross(away, ab);
    const float v = glm::dot(ray.direction, across);
    if (v < 0 || u + v > facing) return std::nullopt;
    const float distance = glm::dot(ac, across) / facing;
    if (distance < 0) return std::nullopt;
    return distance;
}
