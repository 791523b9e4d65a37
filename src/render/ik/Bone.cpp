/*
 * Copies an object's place and turn into solver fields, from the world or from within its parent,
 * and can put the stored local pose back or swing the object towards a point.
 */
#include "render/ik/Bone.h"

void Point::StoreDefaultLocalState() {
    m_DefaultLocalPosition = Self().LocalPosition();
    m_DefaultLocalRotation = Self().LocalRotation();
}

void Point::FixTransform() {
    if (!m_Transform) return;
    if (Self().LocalPosition() != m_DefaultLocalPosition) Self().SetLocalPosition(m_DefaultLocalPosition);
    if (Self().LocalRotation() != m_DefaultLocalRotation) Self().SetLocalRotation(m_DefaultLocalRotation);
}

void Point::UpdateSolverPosition() {
    m_SolverPosition = Self().Position();
}
void Point::UpdateSolverState() {
    UpdateSolverPosition();
    m_SolverRotation = Self().Rotation();
}
void Point::UpdateSolverLocalPosition() {
    m_SolverPosition = Self().LocalPosition();
}
void Point::UpdateSolverLocalState() {
    UpdateSolverLocalPosition();
    m_SolverRotation = Self().LocalRotation();
}

void Bone::Swing(Vector3 swingTarget, float weight) {
    if (weight <= 0) return;
    Quaternion turn = ::Rotation::Between(Rotation() * Axis, swingTarget - Position());
    // Blends from no turn to the full one. The blend of two unit quaternions can be shorter than
    // 1, so it is normalized to stay a rotation.
    if (weight < 1) turn = glm::normalize(glm::lerp(Quaternion(1, 0, 0, 0), turn, weight));
    Self().SetRotation(turn * Rotation());
}
