#pragma once

#include <optional>

#include "engine/core/Binder.h"
#include "render/ik/FABRIK.h"

/// Lets a part of a model reach for something:
///
///     "IKSystem": { "First": "armRight", "Last": "armRight/hand", "Target": "bell" }
///
/// The settings hold from its beginning on.
class IKSystem : public Component {
public:
    void Bind(Binder& bind) override;
    LateStage StageOfLateUpdate() const override { return LateStage::Pose; }

protected:
    void Created() override;
    void Update() override;
    void LateUpdate() override;

private:
    void SetFABRIKState();

    bool FixTransforms = true, DetectSingularity = false, UseRotationLimits = false;
    Ref<Object> Target, First, Last;
    float Weight = 1, Tolerance = 0;
    int MaxIterations = 4;
    std::optional<FABRIK> m_FABRIK;
};
