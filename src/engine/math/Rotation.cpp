/*
 * Converts between Euler angles, directions, quaternions and matrices. Everything keeps to one
 * convention, z forward and y up, so that FromEuler and ToEuler undo each other up to equivalent
 * angles. Directions too short to normalize give the identity instead of NaN.
 */
#include "engine/math/Rotation.h"

#include <algorithm>
#include <cmath>

#include <glm/gtx/quaternion.hpp>

namespace Rotation {

Quaternion FromEuler(Vector3 degrees) {
    const Vector3 half = glm::radians(degrees) * 0.5f;
    const Quaternion x(std::cos(half.x), std::sin(half.x), 0, 0);
    const Quaternion y(std::cos(half.y), 0, std::sin(half.y), 0);
    const Quaternion z(std::cos(half.z), 0, 0, std::sin(half.z));
    return y * x * z;
}

Vector3 ToEuler(const Quaternion& rotation) {
    const Quaternion q = glm::normalize(rotation);
    // The sine of the turn about x, for the order y * x * z of FromEuler; another order there
    // needs other formulas here.
    const float sine = 2 * (q.w * q.x - q.y * q.z);
    Vector3 angles;
    if (std::abs(sine) > 0.99999f) {  // looking straight up or down: all turn lies in y
        angles = {std::copysign(90.0f, sine), glm::degrees(2 * std::atan2(q.y, q.w)), 0};
    } else {
        angles = {glm::degrees(std::asin(sine)),
                  glm::degrees(std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y))),
                  glm::degrees(std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z)))};
    }
    for (int i = 0; i < 3; ++i) {
        // A tiny negative angle plus 360 rounds to 360 itself, which the next line brings back to
        // 0.
        if (angles[i] < 0) angles[i] += 360;
        if (angles[i] >= 360) angles[i] -= 360;
    }
    return angles;
}

Quaternion Look(Vector3 forward, Vector3 up) {
    if (glm::length(forward) < 1e-6f) return {1, 0, 0, 0};
    forward = glm::normalize(forward);
    Vector3 right = glm::cross(up, forward);
    // `up` runs along `forward` or has no length, so it can't say where right is.
    if (glm::length(right) < 1e-6f) return Between({0, 0, 1}, forward);
    right = glm::normalize(right);
    // The columns are where x, y and z end up.
    return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

Quaternion Between(Vector3 from, Vector3 to) {
    if (glm::length(from) < 1e-6f || glm::length(to) < 1e-6f) return {1, 0, 0, 0};
    return glm::rotation(glm::normalize(from), glm::normalize(to));
}

float Angle(const Quaternion& a, const Quaternion& b) {
    // A quaternion and its negative are the same turn, hence the absolute value; rounding above 1
    // would make acos give NaN.
    return glm::degrees(2 * std::acos(std::min(std::abs(glm::dot(a, b)), 1.0f)));
}

Quaternion TurnTowards(const Quaternion& from, const Quaternion& to, float degrees) {
    const float angle = Angle(from, to);
    // 90 degrees apart and 30 allowed gives a third of the way.
    return angle <= degrees ? to : glm::slerp(from, to, degrees / angle);
}

}  // namespace Rotation

Matrix MakeMatrix(Vector3 position, const Quaternion& rotation, Vector3 scale) {
    Matrix matrix = glm::mat4_cast(rotation);
    // Scaling the columns scales along the object's own axes, before it is turned.
    for (int axis = 0; axis < 3; ++axis)
        matrix[axis] *= scale[axis];
    matrix[3] = Vector4(position, 1);
    return matrix;
}
