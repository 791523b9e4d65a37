#pragma once

#include "engine/core/Binder.h"
#include "engine/math/Rotation.h"

/// Keeps a joint from turning farther than it can, after the animators. It counts from how the joint was at
/// first.
class RotationLimit : public Component {
public:
    Vector3 Axis{0, 0, 1};
    Vector3 SecondaryAxis() const { return {Axis.y, Axis.z, Axis.x}; }
    Vector3 CrossAxis() const { return glm::cross(Axis, SecondaryAxis()); }

    /// Whether it had turned too far.
    bool Apply();
    Quaternion GetLimitedLocalRotation(const Quaternion& localRotation, bool& changed);

    /// Turns about the axis alone are left.
    static Quaternion Limit1DOF(const Quaternion& rotation, Vector3 axis);
    /// At most so many degrees about the axis.
    static Quaternion LimitTwist(const Quaternion& rotation, Vector3 axis, Vector3 orthoAxis,
                                 float twistLimit);
    /// In degrees, as seen along the normal.
    static float GetOrthogonalAngle(Vector3 a, Vector3 b, Vector3 normal);

    void Bind(Binder& bind) override;
    LateStage StageOfLateUpdate() const override { return LateStage::Pose; }

protected:
    void Created() override;
    void LateUpdate() override { Apply(); }
    /// Of a turn from how the joint was at first.
    virtual Quaternion LimitRotation(const Quaternion& rotation) = 0;

private:
    Quaternion m_DefaultLocalRotation{1, 0, 0, 0};
};

/// A joint like a shoulder: swings within a cone, and twists.
class RotationLimitAngle : public RotationLimit {
public:
    float limit = 45, twistLimit = 180;  // degrees

    /// Its axis leads to its first child.
    void CheckAlign();
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    Quaternion LimitRotation(const Quaternion& rotation) override;

private:
    Quaternion LimitSwing(const Quaternion& rotation) const;

    bool AlignToChild = false;
};

/// A joint like a knee: turns about its axis only.
class RotationLimitHinge : public RotationLimit {
public:
    bool useLimits = true;
    float min = -45, max = 90;  // degrees

    void Bind(Binder& bind) override;

protected:
    Quaternion LimitRotation(const Quaternion& rotation) override {
        return m_LastRotation = LimitHinge(rotation);
    }

private:
    Quaternion LimitHinge(const Quaternion& rotation);

    Quaternion m_LastRotation{1, 0, 0, 0};
    float m_LastAngle = 0;
};
