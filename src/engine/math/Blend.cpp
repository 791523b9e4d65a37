/*
 * Blends colours, directions and numbers by a share, and moves a number softly to a target from
 * frame to frame.
 */
#include "engine/math/Blend.h"

#include <cmath>

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/math/Direction.h"

Color Lerp(const Color& a, const Color& b, float share) {
    return {Lerp(a.r, b.r, share), Lerp(a.g, b.g, share), Lerp(a.b, b.b, share), Lerp(a.a, b.a, share)};
}

Vector3 Slerp(Vector3 a, Vector3 b, float share) {
    share = std::clamp(share, 0.0f, 1.0f);
    const Vector3 from = Normalized(a);
    Vector3 side = b;
    Vector3 axis = from;
    // `side` becomes the direction square to `from` in the plane of both, so cosine and sine walk
    // the arc. For opposite directions it is some perpendicular one, and the turn still has a way
    // to go.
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

/// A critically damped spring, exact for any frame time.
float SmoothDamp(float current, float target, float& speed, float seconds, float delta) {
    const float pull = 2 / std::max(seconds, 0.0001f);
    const float left = std::exp(-pull * delta);
    const float away = current - target;
    const float drive = (speed + away * pull) * delta;
    const float next = target + (away + drive) * left;
    speed = (speed - drive * pull) * left;
    // Positive only when `next` lies beyond the target: from 0 to 10, a 9 gives -10 and is
    // returned, an 11 gives 10 and is held at 10.
    if ((target - current) * (next - target) <= 0) return next;
    speed = 0;  // a speed from before would carry it past the target
    return target;
}
