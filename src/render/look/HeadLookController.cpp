/*
 * Turns chains of bones towards a target, or eases them back to their first pose while `stare` is
 * off. `Start` records the chains, their rotations and the rest directions, and all later work
 * builds on these. While staring, `Bend` smooths two angles for each segment and shares the
 * resulting turn out among its bones; after that the joints that shouldn't follow are turned back.
 * The angles are measured in the space of the first bone's parent, so a turn of the whole model
 * doesn't count as a turn of the head.
 */
#include "render/look/HeadLookController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/math/Direction.h"

COMPONENT(HeadLookController);

static const Quaternion none(1, 0, 0, 0);

void BendingSegment::Bind(Binder& bind) {
    BIND_FIELDS(bind, firstTransform, lastTransform, thresholdAngleDifference, bendingMultiplier,
                maxAngleDifference, maxBendingAngle, responsiveness);
}
void NonAffectedJoints::Bind(Binder& bind) {
    BIND_FIELDS(bind, joint, effect);
}
void HeadLookController::Bind(Binder& bind) {
    BIND_FIELDS(bind, mode, rootNode, segments, nonAffectedJoints, headLookVector, headUpVector, target,
                effect, stare);
}

static Vector3 Without(Vector3 direction, Vector3 axis) {
    // The squared length makes up for an axis that isn't normalized, as `Bend` passes one. A zero
    // axis takes nothing away.
    const float length = glm::dot(axis, axis);
    return length > 0 ? direction - axis * (glm::dot(direction, axis) / length) : direction;
}

float HeadLookController::AngleAroundAxis(Vector3 dirA, Vector3 dirB, Vector3 axis) {
    const Vector3 a = Without(dirA, axis), b = Without(dirB, axis);
    const float angle = AngleBetween(a, b);
    // The cross product gives the sign: from +z to +x about +y is 90, and the way back is -90.
    return glm::dot(axis, glm::cross(a, b)) < 0 ? -angle : angle;
}

static Quaternion ParentRotation(const Object& bone) {
    return bone.Parent() ? bone.Parent()->transform.Rotation() : none;
}

// Setting up

void HeadLookController::Start() {
    const Object& root = rootNode ? *rootNode : *object;
    for (BendingSegment& segment : segments)
        SetUp(segment, root);
    for (NonAffectedJoints& joint : nonAffectedJoints)
        if (joint.joint) joint.origRotation = joint.joint->transform.LocalRotation();
}

void HeadLookController::SetUp(BendingSegment& segment, const Object& root) const {
    if (!segment.firstTransform || !segment.lastTransform) return;
    // `headLookVector` and `headUpVector` are given in the space of the root. This carries them
    // into that of the first bone's parent, as both stand at the start.
    const Quaternion toParent =
        glm::inverse(ParentRotation(*segment.firstTransform)) * root.transform.Rotation();
    segment.referenceLookDir = toParent * Normalized(headLookVector);
    segment.referenceUpDir = segment.dirUp = toParent * Normalized(headUpVector);
    // `firstTransform` must be `lastTransform` itself or lie above it, else the walk takes in all
    // bones up to the top.
    for (Object* bone = segment.lastTransform; bone; bone = bone->Parent()) {
        segment.chain.emplace_back(bone);
        segment.origRotations.push_back(bone->transform.LocalRotation());
        if (bone == segment.firstTransform) break;
    }
}

// Each frame, after the animators

void HeadLookController::LateUpdate() {
    stare ? StareAt() : Rewind();
}

/// Where a joint points: to its first child.
static Vector3 DirectionOf(const Object& joint) {
    const Object* child = joint.Child(0);
    return child ? child->transform.Position() - joint.transform.Position() : Vector3(0);
}

void HeadLookController::StareAt() {
    // With the clock stopped, `Quaternion` mode would still add its turn to the bones, and pile it
    // up if no animator resets them.
    if (!target || Clock::Delta() == 0) return;
    // Must be read before the segments bend, since that carries the children along.
    std::vector<Vector3> jointDirections;
    for (const NonAffectedJoints& joint : nonAffectedJoints)
        jointDirections.push_back(joint.joint ? DirectionOf(*joint.joint) : Vector3(0));
    for (BendingSegment& segment : segments)
        Bend(segment, target->transform.Position());
    for (std::size_t i = 0; i < nonAffectedJoints.size(); ++i) {
        const NonAffectedJoints& kept = nonAffectedJoints[i];
        if (!kept.joint) continue;
        const Vector3 now = DirectionOf(*kept.joint);
        const Vector3 wanted = Slerp(jointDirections[i], now, kept.effect);
        Transform& joint = kept.joint->transform;
        joint.SetRotation(Rotation::Between(now, wanted) * joint.Rotation());
    }
}

/// How far the bones turn for something that lies so many degrees aside.
static float BendingFor(const BendingSegment& segment, float angle) {
    const float beyond = std::max(0.0f, std::abs(angle) - segment.thresholdAngleDifference);
    // With the default values, 50 degrees aside gives max(30, 20) = 30, and 100 gives max(60, 70)
    // = 70. At -120 the result would be -90 and is held at -80.
    const float bent =
        std::max(beyond * std::abs(segment.bendingMultiplier), std::abs(angle) - segment.maxAngleDifference);
    const float signs = std::copysign(1.0f, segment.bendingMultiplier) * std::copysign(1.0f, angle);
    return std::clamp(signs * bent, -segment.maxBendingAngle, segment.maxBendingAngle);
}

void HeadLookController::Bend(BendingSegment& segment, Vector3 position) const {
    if (segment.chain.empty() || !segment.firstTransform || !segment.lastTransform) return;
    const Vector3 forward = segment.referenceLookDir, up = segment.referenceUpDir;
    const Vector3 goal = glm::inverse(ParentRotation(*segment.firstTransform)) *
                         Normalized(position - segment.lastTransform->transform.Position());
    const float h = AngleAroundAxis(forward, goal, up);
    // The height of the goal: the angle between its level part and itself. A goal above the level
    // gives a negative angle, which the matching axis below turns into a look upwards.
    const float v = AngleAroundAxis(Without(goal, up), goal, glm::cross(up, goal));
    // The part of the remaining gap that is closed in this frame: 0.02 s at a responsiveness of 5
    // closes a tenth.
    const float share = Clock::Delta() * segment.responsiveness;
    segment.angleH = Lerp(segment.angleH, BendingFor(segment, h), share);
    segment.angleV = Lerp(segment.angleV, BendingFor(segment, v), share);

    Vector3 look =
        glm::angleAxis(glm::radians(segment.angleH), up) *
        (glm::angleAxis(glm::radians(segment.angleV), Normalized(glm::cross(up, forward))) * forward);
    segment.dirUp = up;
    MakeOrthonormal(look, segment.dirUp);
    // Undoes the rest pose, then applies the new one, which leaves just the turn between them.
    const Quaternion whole = Rotation::Look(look, segment.dirUp) * glm::inverse(Rotation::Look(forward, up));
    const float part = effect / static_cast<float>(segment.chain.size());
    // A quaternion and its negative are the same rotation. The one with a positive w keeps the
    // blend from `none` on the short way round.
    const Quaternion each =
        glm::normalize(glm::lerp(none, whole.w < 0 ? -whole : whole, std::min(part, 1.0f)));
    for (const Ref<Object>& bone : segment.chain) {
        if (!bone) continue;
        Transform& place = bone->transform;
        place.SetLocalRotation(mode == RotationMode::Quaternion ? each * place.LocalRotation() : each);
    }
}

void HeadLookController::Rewind() {
    for (BendingSegment& segment : segments)
        for (std::size_t i = 0; i < segment.chain.size(); ++i) {
            if (!segment.chain[i]) continue;
            Transform& place = segment.chain[i]->transform;
            // A share of what is left in each frame, whatever its length: with an effect of 1, a
            // single bone is back at once, while two bones go half the remaining way each time.
            const float part = effect / static_cast<float>(segment.chain.size());
            place.SetLocalRotation(glm::slerp(place.LocalRotation(), segment.origRotations[i], part));
        }
    for (const NonAffectedJoints& joint : nonAffectedJoints)
        if (joint.joint) joint.joint->transform.SetLocalRotation(joint.origRotation);
}
