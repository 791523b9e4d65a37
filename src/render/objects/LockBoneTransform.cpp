/*
 * Writes a stored local scale, rotation and position to its object in each `LateUpdate`. Before
 * `Set` is called, these are the neutral values.
 */
#include "render/objects/LockBoneTransform.h"

COMPONENT(LockBoneTransform);

void LockBoneTransform::Set(Vector3 localScale, const Quaternion& localRotation, Vector3 localPosition) {
    m_LocalScale = localScale;
    m_LocalRotation = localRotation;
    m_LocalPosition = localPosition;
}

void LockBoneTransform::LateUpdate() {
    object->transform.SetLocalScale(m_LocalScale);
    object->transform.SetLocalRotation(m_LocalRotation);
    object->transform.SetLocalPosition(m_LocalPosition);
}
