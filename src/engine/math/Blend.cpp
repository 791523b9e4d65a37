#include "engine/math/Blend.h"

#include <cmath>

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/math/Direction.h"

namespace {

/// A critically damped spring, exact for any frame time.
template <class T>
T Spring(const T& current, const T& target, T& speed, float seconds, float delta) {
    const float pull = 2 / std::max(seconds, 0.0001f);
    const float left = std::exp(-pull * delta);
    const T away = current - target;
    const T drive = (speed + away * pull) * delta;
    speed = (speed - drive * pull) * left;
    return target + (away + drive) * left;
}

}  // namespace

Color Lerp(const Color& a, const Color& b, float share) {
    return {Lerp(a.r, b.r, share), Lerp(a.g, b.g, share), Lerp(a.b, b.b, share), Lerp(a.a, b.a, share)};
}

float AngleDifference(float from, float to) {
    return std::remainder(to - from, 360.0f);
}

Vector3 Slerp(Vector3 a, Vector3 b, float share) {
    share = std::clamp(share, 0.0f, 1.0f);
    const Vector3 from = Normalized(a);
    Vector3 side = b;
    Vector3 axis = from;
    MakeOrthonormal(axis, side);
    const float angle = glm::radians(AngleBetween(a, b)) * share;
    const float length = Lerp(glm::length(a), glm::length(b), share);
    if (from == Vector3(0)) return Normalized(b) * length;
    return (from * std::cos(angle) + side * std::sin(angle)) * length;
}

float SmoothStep(float a, float b, float share) {
    share = std::clamp(share, 0.0f, 1.0f);
    return Lerp(a, b, share * share * (3 - 2 * share));
}

float SmoothDamp(float current, float target, float& speed, float seconds, float delta) {
    const float next = Spring(current, target, speed, seconds, delta);
    if ((target - current) * (next - target) <= 0) return next;
    speed = 0;  // a speed from before would carry it past the target
    return target;
}

Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& speed, float seconds, float delta) {
    const Vector3 next = Spring(current, target, speed, seconds, delta);
    if (glm::dot(target - current, next - target) <= 0) return next;
    speed = Vector3(0);
    return target;
}

float SmoothDampAngle(float current, float target, float& speed, float seconds, float delta) {
    return SmoothDamp(current, current + AngleDifference(current, target), speed, seconds, delta);
}
