/*
 * Limits how far a joint may turn from the local rotation it had when created. Each LateUpdate
 * calls Apply, which takes the turn since then, lets the subclass limit it through LimitRotation,
 * and writes it back only if it changed. The angle kind limits swing and then twist, from the
 * current turn alone. The hinge kind also remembers its last rotation and angle, so its result
 * depends on earlier calls.
 */
#include "render/ik/RotationLimit.h"

#include <algorithm>

#include "engine/math/Direction.h"

COMPONENT(RotationLimitAngle);
COMPONENT(RotationLimitHinge);

static const Quaternion none(1, 0, 0, 0);

static Quaternion About(Vector3 axis, float degrees) {
    // A zero axis can't be normalized, so it gives no turn.
    return axis == Vector3(0) ? none : glm::angleAxis(glm::radians(degrees), glm::normalize(axis));
}

void RotationLimit::Bind(Binder& bind) {
    BIND_FIELDS(bind, Axis);
}

void RotationLimit::Created() {
    m_DefaultLocalRotation = object->transform.LocalRotation();
}

bool RotationLimit::Apply() {
    bool changed = false;
    const Quaternion limited = GetLimitedLocalRotation(object->transform.LocalRotation(), changed);
    if (changed) object->transform.SetLocalRotation(limited);
    return changed;
}

Quaternion RotationLimit::GetLimitedLocalRotation(const Quaternion& localRotation, bool& changed) {
    const Quaternion turned = glm::inverse(m_DefaultLocalRotation) * localRotation;
    const Quaternion limited = LimitRotation(turned);
    changed = limited != turned;
    // An allowed rotation is returned as it came, without the rounding of two multiplications.
    return changed ? m_DefaultLocalRotation * limited : localRotation;
}

Quaternion RotationLimit::Limit1DOF(const Quaternion& rotation, Vector3 axis) {
    // Turning the moved axis back to where it was takes the swing away and leaves the twist.
    return Rotation::Between(rotation * axis, axis) * rotation;
}

Quaternion RotationLimit::LimitTwist(const Quaternion& rotation, Vector3 axis, Vector3 orthoAxis,
                                     float twistLimit) {
    twistLimit = std::clamp(twistLimit, 0.0f, 180.0f);
    if (twistLimit == 180) return rotation;
    Vector3 normal = rotation * axis, still = orthoAxis, turned = rotation * orthoAxis;
    MakeOrthonormal(normal, still);
    MakeOrthonormal(normal, turned);
    // Both side vectors are at right angles to the swung axis, so the turn between them is the
    // twist alone. Without it, the joint may turn back towards its rotation by twistLimit: of a
    // twist of 70 with a limit of 30, 30 are left.
    const Quaternion fixed = Rotation::Between(turned, still) * rotation;
    return twistLimit == 0 ? fixed : Rotation::TurnTowards(fixed, rotation, twistLimit);
}

float RotationLimit::GetOrthogonalAngle(Vector3 a, Vector3 b, Vector3 normal) {
    MakeOrthonormal(normal, a);
    MakeOrthonormal(normal, b);
    return AngleBetween(a, b);
}

// A shoulder

void RotationLimitAngle::Bind(Binder& bind) {
    RotationLimit::Bind(bind);
    BIND_FIELDS(bind, AlignToChild, limit, twistLimit);
}

void RotationLimitAngle::Created() {
    RotationLimit::Created();
    if (AlignToChild) CheckAlign();
}

void RotationLimitAngle::CheckAlign() {
    // Without a child the axis stays as it was set.
    if (const Object* child = object->Child(0))
        Axis = object->transform.DirectionToLocal(child->transform.Position() - object->transform.Position());
}

Quaternion RotationLimitAngle::LimitRotation(const Quaternion& rotation) {
    // Swing comes first, so that the twist is measured about the axis where it ends up.
    return LimitTwist(LimitSwing(rotation), Axis, SecondaryAxis(), twistLimit);
}

Quaternion RotationLimitAngle::LimitSwing(const Quaternion& rotation) const {
    if (Axis == Vector3(0) || rotation == none || limit >= 180) return rotation;
    const Vector3 swung = rotation * Axis;
    const Quaternion allowed = Rotation::TurnTowards(none, Rotation::Between(Axis, swung), limit);
    // Only the excess is turned back, which keeps the twist: a swing of 60 with a limit of 45 goes
    // back by 15.
    return Rotation::Between(swung, allowed * Axis) * rotation;
}

// A knee

void RotationLimitHinge::Bind(Binder& bind) {
    RotationLimit::Bind(bind);
    BIND_FIELDS(bind, useLimits, min, max);
}

Quaternion RotationLimitHinge::LimitHinge(const Quaternion& rotation) {
    if (min == 0 && max == 0 && useLimits) return none;
    const Quaternion free = Limit1DOF(rotation, Axis);
    if (!useLimits) return free;
    // What was added since the last limited result, which LimitRotation stores.
    const Quaternion added = free * glm::inverse(m_LastRotation);
    float angle = Rotation::Angle(none, added);
    const Vector3 side(Axis.z, Axis.x, Axis.y);
    // The angle has no sign of its own, so a vector beside the axis shows which way it went.
    if (glm::dot(added * side, glm::cross(side, Axis)) > 0) angle = -angle;
    // With a max of 90, a last angle of 80 and 20 more give 90, not 100.
    m_LastAngle = std::clamp(m_LastAngle + angle, min, max);
    return About(Axis, m_LastAngle);
}
