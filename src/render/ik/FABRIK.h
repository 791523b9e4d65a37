#pragma once

#include <vector>

#include "render/ik/Bone.h"

namespace IKSolverHelper {
/// What turns one rotation into the other.
Quaternion FromToRotation(const Quaternion& from, const Quaternion& to);
}  // namespace IKSolverHelper

/// Bends a chain of bones, such as an arm, so that its tip reaches a target: it goes back and forth along the
/// chain, each time pulling every joint to its neighbour.
class FABRIK {
public:
    /// From the root to the tip, which lies below it. Anything else is logged, and no chain is built.
    FABRIK(Object* first, Object* last);

    /// To be called once a frame after the animators. Nothing without a chain of two bones or a target.
    void OnUpdate();
    /// The bones are as they were at first, before the animators pose them.
    void FixTransforms();

    const std::vector<Bone>& Bones() const { return m_Bones; }

    Ref<Object> Target;
    float Weight = 1;     // how far the tip goes there, 0 to 1
    float Tolerance = 0;  // ends the passes when the tip's direction changes less; 0: never
    int MaxIterations = 4;
    bool UseRotationLimits = false;  // bones keep their roll
    bool DetectSingularity = false;  // bends a chain that is stretched straight towards its target

private:
    bool IsWhole() const;
    void InitBones();
    void OnPreSolve();
    void OnPostSolve();
    void Solve(Vector3 targetPosition);
    void ForwardReach(Vector3 position);
    void BackwardReach(Vector3 position);
    void BackwardReachLimited(Vector3 position);
    void SolverRotateChildren(std::size_t index, const Quaternion& rotation);
    Quaternion GetParentSolverRotation(std::size_t index) const;
    Vector3 GetParentSolverPosition(std::size_t index) const;

    /// From the root to the tip, as the root sees it.
    Vector3 LocalDirection() const;
    /// How much it has changed, squared.
    float PositionOffset() const;
    bool SingularityDetected() const;
    Vector3 GetSingularityOffset() const;

    std::vector<Bone> m_Bones;  // root first
    float m_ChainLength = 0;
    std::vector<Vector3> m_SolverLocalPositions;  // of each bone, as its parent in the chain sees it
    Vector3 m_LastLocalDirection{0};
};
