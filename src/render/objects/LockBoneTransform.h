#pragma once

#include "engine/core/Component.h"
#include "engine/math/Rotation.h"

/// Holds a bone at a place of its own, whatever the animator does.
class LockBoneTransform : public Component {
public:
    void Set(Vector3 localScale, const Quaternion& localRotation, Vector3 localPosition);
    LateStage StageOfLateUpdate() const override { return LateStage::Pose; }

protected:
    void LateUpdate() override;

private:
    Vector3 m_LocalScale{1, 1, 1};
    Quaternion m_LocalRotation{1, 0, 0, 0};
    Vector3 m_LocalPosition{0, 0, 0};
};
