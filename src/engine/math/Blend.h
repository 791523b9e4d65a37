#pragma once

#include <algorithm>

#include "engine/core/time/Clock.h"
#include "engine/math/Vector.h"

/// From `a` to `b` by a share, which is held between 0 and 1.
template <class T>
T Lerp(const T& a, const T& b, float share) {
    return a + (b - a) * std::clamp(share, 0.0f, 1.0f);
}
Color Lerp(const Color& a, const Color& b, float share);
/// Turns from one direction to the other, and its length from one length to the other.
Vector3 Slerp(Vector3 a, Vector3 b, float share);

/// Between `a` and `b` with a soft beginning and end.
float SmoothStep(float a, float b, float share);

/// One frame on the way to `target`, which is reached softly in about so many seconds and never passed.
/// `speed` belongs to the caller, who keeps it from frame to frame.
float SmoothDamp(float current, float target, float& speed, float seconds, float delta = Clock::Delta());
