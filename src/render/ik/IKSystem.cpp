/*
 * Runs a FABRIK chain as a component: Update puts the bones back to their stored pose, and
 * LateUpdate solves from whatever pose they have by then.
 */
#include "render/ik/IKSystem.h"

COMPONENT(IKSystem);

void IKSystem::Bind(Binder& bind) {
    BIND_FIELDS(bind, FixTransforms, DetectSingularity, UseRotationLimits, Target, First, Last, Weight,
                Tolerance, MaxIterations);
}

void IKSystem::Created() {
    // The chain has to be made first, as SetFABRIKState writes into it.
    m_FABRIK.emplace(First, Last);
    SetFABRIKState();
}

void IKSystem::SetFABRIKState() {
    m_FABRIK->DetectSingularity = DetectSingularity;
    m_FABRIK->Target = Target;
    m_FABRIK->Weight = Weight;
    m_FABRIK->Tolerance = Tolerance;
    m_FABRIK->MaxIterations = MaxIterations;
    m_FABRIK->UseRotationLimits = UseRotationLimits;
}

void IKSystem::Update() {
    if (FixTransforms) m_FABRIK->FixTransforms();
}

void IKSystem::LateUpdate() {
    m_FABRIK->OnUpdate();
}
