/*
 * Solves a chain of bones in passes over copied positions and writes the result to the objects at
 * the end. OnUpdate copies the current pose, measures the bones and runs passes, each pulling the
 * joints from tip to root and back, until the tolerance or the number of passes ends them. Each
 * pass goes on from the positions the last one left. Within an update only OnPostSolve moves the
 * objects, so the root's place, which every pass reads from its object, stays the same meanwhile.
 */
#include "render/ik/FABRIK.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/math/Direction.h"

Quaternion IKSolverHelper::FromToRotation(const Quaternion& from, const Quaternion& to) {
    return from == to ? Quaternion(1, 0, 0, 0) : to * glm::inverse(from);
}

/// As far from `pos2` as the bone is long, in the direction of `pos1`.
static Vector3 SolveJoint(Vector3 pos1, Vector3 pos2, float length) {
    return pos2 + Normalized(pos1 - pos2) * length;
}

// The chain

FABRIK::FABRIK(Object* first, Object* last) {
    if (!first || !last) {
        Log::Error("节点不能为空！");
        return;
    }
    if (last != first && !last->IsBelow(first)) {
        Log::Error("{} is not child of {}", last->Name(), first->Name());
        return;
    }
    // Climbs from the tip up to and including the first bone, so the list has to be reversed
    // afterwards.
    for (Object* bone = last; bone != first->Parent(); bone = bone->Parent())
        m_Bones.emplace_back(*bone);
    std::ranges::reverse(m_Bones);
    for (Bone& bone : m_Bones)
        bone.UpdateSolverState();
    InitBones();
}

void FABRIK::InitBones() {
    m_ChainLength = 0;
    m_SolverLocalPositions.resize(m_Bones.size());
    for (std::size_t i = 0; i < m_Bones.size(); ++i) {
        Bone& bone = m_Bones[i];
        const bool isTip = i + 1 == m_Bones.size();
        // The tip has no next bone: its axis points away from the root, and its length of 0 adds
        // nothing to the chain.
        const Vector3 way = isTip ? bone.m_SolverPosition - m_Bones[0].m_SolverPosition
                                  : m_Bones[i + 1].m_SolverPosition - bone.m_SolverPosition;
        bone.Axis = glm::inverse(bone.m_SolverRotation) * way;
        bone.Length = isTip ? 0 : glm::length(way);
        m_ChainLength += bone.Length;
        m_SolverLocalPositions[i] =
            glm::inverse(GetParentSolverRotation(i)) * (bone.m_SolverPosition - GetParentSolverPosition(i));
    }
}

bool FABRIK::IsWhole() const {
    return m_Bones.size() > 1 && std::ranges::all_of(m_Bones, &Bone::IsThere);
}

void FABRIK::FixTransforms() {
    if (Weight <= 0) return;
    for (Bone& bone : m_Bones)
        bone.FixTransform();
}

Quaternion FABRIK::GetParentSolverRotation(std::size_t index) const {
    if (index > 0) return m_Bones[index - 1].m_SolverRotation;
    const Object* parent = m_Bones[0].ParentTransform();
    return parent ? parent->transform.Rotation() : Quaternion(1, 0, 0, 0);
}

Vector3 FABRIK::GetParentSolverPosition(std::size_t index) const {
    if (index > 0) return m_Bones[index - 1].m_SolverPosition;
    const Object* parent = m_Bones[0].ParentTransform();
    return parent ? parent->transform.Position() : Vector3(0);
}

// Each frame

void FABRIK::OnUpdate() {
    if (!Target || Weight <= 0 || !IsWhole()) return;
    OnPreSolve();
    // The first pass aims beside the target, so a second is needed to aim at the target itself.
    const bool looksForIt = DetectSingularity && MaxIterations >= 2;
    const Vector3 offset = looksForIt ? GetSingularityOffset() : Vector3(0);
    const Vector3 target = Target->transform.Position();
    for (int i = 0; i < MaxIterations; ++i) {
        // Both sides are squared: a tolerance of 0.01 is compared as 0.0001. With an offset the
        // passes aren't cut short, as the first one went elsewhere on purpose.
        if (i >= 1 && offset == Vector3(0) && Tolerance > 0 && PositionOffset() < Tolerance * Tolerance)
            break;
        m_LastLocalDirection = LocalDirection();
        Solve(i == 0 ? target + offset : target);
    }
    OnPostSolve();
}

void FABRIK::OnPreSolve() {
    // The pose may have changed since the last frame, so axes and lengths are measured anew from
    // it.
    for (Bone& bone : m_Bones)
        bone.UpdateSolverState();
    InitBones();
}

void FABRIK::OnPostSolve() {
    m_Bones[0].SetToSolverPosition();
    // Root first, since turning a bone carries those below it along. Swing gets its full weight
    // here because ForwardReach has already applied Weight to the tip.
    for (std::size_t i = 0; i + 1 < m_Bones.size(); ++i)
        if (UseRotationLimits)
            m_Bones[i].Self().SetRotation(m_Bones[i].m_SolverRotation);
        else
            m_Bones[i].Swing(m_Bones[i + 1].m_SolverPosition);
    m_LastLocalDirection = LocalDirection();
}

void FABRIK::Solve(Vector3 targetPosition) {
    ForwardReach(targetPosition);
    const Vector3 root = m_Bones[0].Position();
    UseRotationLimits ? BackwardReachLimited(root) : BackwardReach(root);
}

void FABRIK::ForwardReach(Vector3 position) {
    Vector3& tip = m_Bones.back().m_SolverPosition;
    // Weight acts in each pass, from where the tip is by then: at 0.5, a tip 8 away from the
    // position is moved to 4 away.
    tip = glm::mix(tip, position, std::min(Weight, 1.0f));
    for (std::size_t i = m_Bones.size() - 1; i-- > 0;)
        m_Bones[i].m_SolverPosition =
            SolveJoint(m_Bones[i].m_SolverPosition, m_Bones[i + 1].m_SolverPosition, m_Bones[i].Length);
}

void FABRIK::BackwardReach(Vector3 position) {
    m_Bones[0].m_SolverPosition = position;
    // Now the joint nearer the root is the fixed one, so the length is that of the bone before.
    for (std::size_t i = 1; i < m_Bones.size(); ++i)
        m_Bones[i].m_SolverPosition =
            SolveJoint(m_Bones[i].m_SolverPosition, m_Bones[i - 1].m_SolverPosition, m_Bones[i - 1].Length);
}

void FABRIK::BackwardReachLimited(Vector3 position) {
    m_Bones[0].m_SolverPosition = position;
    for (std::size_t i = 0; i + 1 < m_Bones.size(); ++i) {
        Bone& bone = m_Bones[i];
        Bone& next = m_Bones[i + 1];
        const Vector3 goal = SolveJoint(next.m_SolverPosition, bone.m_SolverPosition, bone.Length);
        const Quaternion before = bone.m_SolverRotation;
        // Turns the bone on from its rotation so far instead of building one from the direction
        // alone, which is how it keeps its roll.
        bone.m_SolverRotation = Rotation::Between(before * bone.Axis, goal - bone.m_SolverPosition) * before;
        // The bones below have to turn along before their own step, just as children follow a
        // parent.
        SolverRotateChildren(i, IKSolverHelper::FromToRotation(before, bone.m_SolverRotation));
        next.m_SolverPosition = bone.m_SolverPosition + bone.m_SolverRotation * m_SolverLocalPositions[i + 1];
    }
    for (Bone& bone : m_Bones)
        bone.m_SolverRotation = Rotation::Look(bone.m_SolverRotation * Vector3(0, 0, 1),
                                               bone.m_SolverRotation * Vector3(0, 1, 0));
}

void FABRIK::SolverRotateChildren(std::size_t index, const Quaternion& rotation) {
    for (std::size_t i = index + 1; i < m_Bones.size(); ++i)
        m_Bones[i].m_SolverRotation = rotation * m_Bones[i].m_SolverRotation;
}

// When it is done

Vector3 FABRIK::LocalDirection() const {
    return m_Bones[0].Self().DirectionToLocal(m_Bones.back().m_SolverPosition - m_Bones[0].m_SolverPosition);
}

float FABRIK::PositionOffset() const {
    const Vector3 change = LocalDirection() - m_LastLocalDirection;
    return glm::dot(change, change);
}

bool FABRIK::SingularityDetected() const {
    const Vector3 root = m_Bones[0].m_SolverPosition;
    const Vector3 toTip = m_Bones.back().m_SolverPosition - root,
                  toTarget = Target->transform.Position() - root;
    const float tip = glm::length(toTip), target = glm::length(toTarget);
    const float lastLength = m_Bones[m_Bones.size() - 2].Length;
    // With bones of length 3 and 2 before the tip, the chain counts as stretched from 4.8 on; a
    // dot product of 0.999 is about 2.6 degrees. On an exactly straight line the passes would only
    // slide the joints along it and never bend the chain. The index of the last length needs two
    // bones, which IsWhole has checked.
    return tip >= target && tip != 0 && target != 0 && tip >= m_ChainLength - 0.1f * lastLength &&
           glm::dot(toTip / tip, toTarget / target) >= 0.999f;
}

Vector3 FABRIK::GetSingularityOffset() const {
    if (!SingularityDetected()) return Vector3(0);
    const Vector3 way = Normalized(Target->transform.Position() - m_Bones[0].m_SolverPosition);
    // The cross product stands at right angles to the way: for (0, 0, 1) and a last length of 2
    // the offset is (-1, 0, 0).
    return glm::cross(way, Vector3(way.y, way.z, way.x)) * m_Bones[m_Bones.size() - 2].Length * 0.5f;
}
