#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>

#include "engine/math/Vector.h"

using Quaternion = glm::quat;
using Matrix = glm::mat4;

namespace Rotation {

/// Degrees about x, y and z, turned about z first, then x, then y. Yaw (y) 0 looks along +z and grows towards
/// +x.
Quaternion FromEuler(Vector3 degrees);
/// The same angles back, each from 0 up to 360.
Vector3 ToEuler(const Quaternion& rotation);

/// Looks along `forward` with `up` upwards; no turn for a forward of length zero.
Quaternion Look(Vector3 forward, Vector3 up = {0, 1, 0});
/// The shortest turn from one direction to another.
Quaternion Between(Vector3 from, Vector3 to);
/// From `from` towards `to`, by at most so many degrees.
Quaternion TurnTowards(const Quaternion& from, const Quaternion& to, float degrees);
/// In degrees.
float Angle(const Quaternion& a, const Quaternion& b);

}  // namespace Rotation

Matrix MakeMatrix(Vector3 position, const Quaternion& rotation, Vector3 scale);
