/*
 * Gives shapes a common way to be hit by world rays. `Place` keeps the inverse matrix and the
 * world bounds until the shape or the transform's version changes, and both public queries go
 * through it first. `Cast` then hands the subclass a ray in the object's own space.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Physics.h"

void Collider::Enabled() {
    Physics::Add(*this);
}
void Collider::Disabled() {
    Physics::Remove(*this);
}

void Collider::Place() const {
    const Transform& transform = object->transform;
    // `LookForShape` stands first so that it is asked even when the rest is out of date: it may
    // also take over the new shape, which `LocalBounds` needs below.
    if (!LookForShape() && _placed && _version == transform.Version()) return;
    const Matrix& toWorld = transform.ToWorld();
    _flat = glm::determinant(glm::mat3(toWorld)) == 0;
    if (!_flat) _toLocal = glm::inverse(toWorld);

    _bounds = LocalBounds().Moved(toWorld);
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
    // The 0 keeps the object's position out of the direction. It isn't normalized: at scale 2 it
    // becomes half as long, so the factor found still counts world lengths.
    const Ray local{_toLocal * Vector4(ray.origin, 1), _toLocal * Vector4(ray.direction, 0)};
    const auto distance = CastLocal(local, length);
    return distance && *distance <= length ? distance : std::nullopt;
}

std::optional<float> HitTriangle(const Ray& ray, Vector3 a, Vector3 b, Vector3 c) {
    const Vector3 ab = b - a, ac = c - a;
    const Vector3 side = glm::cross(ray.direction, ac);
    // `u` and `v` below are larger than the true shares by this factor, so they are compared with
    // `facing` instead of 1, and only the distance needs a division.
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
