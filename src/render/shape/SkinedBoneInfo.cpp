/*
 * Gathers what the sliders want of one bone, puts it on the bone's transform, and works out the
 * matrix by which the shape is melted into a mesh. RecordChanges may run many times before
 * ApplyChanges, which uses the sum up and starts afresh from the rest place, so nothing builds up
 * from frame to frame.
 */
#include "render/shape/SkinedBoneInfo.h"

#include <utility>

#include "engine/core/Object.h"
#include "render/objects/LockBoneTransform.h"

using TransformType = ShapeBoneItem::TransformType;

SkinedBoneInfo::BoneType SkinedBoneInfo::GetBoneType(std::string_view bone) {
    constexpr std::string_view shape = "Shape";
    // "Bip_ShapeJaw" is a BipShape and "Bip_Head" a Bip; the fourth character may be anything. The
    // length is checked first because `substr(4)` throws on a name as short as "Bip".
    if (bone.starts_with("Bip"))
        return bone.size() >= 9 && bone.substr(4, shape.size()) == shape ? BoneType::BipShape : BoneType::Bip;
    return bone.starts_with(shape) ? BoneType::Shape : BoneType::Illegal;
}

void SkinedBoneInfo::RecordChanges(TransformType type, Vector3 change) {
    if (boneType == BoneType::Bip) return;
    if (type == TransformType::T) {
        _changes.deltaPosition += change;
        _changes.ifPositionChanged = true;
    } else if (type == TransformType::R) {
        _changes.deltaRotation += change;
        _changes.ifRotationChanged = true;
    } else if (type == TransformType::S) {
        // Scales multiply where the others add: changes of 0.4 and 0.5 give 1.4 * 1.5 = 2.1.
        _changes.deltaScale *= change + Vector3(1);
        _changes.ifScaleChanged = true;
    }
}

void SkinedBoneInfo::ApplyChanges() {
    if (boneType == BoneType::Bip || !bone) return;
    const Changes changes = std::exchange(_changes, {});
    Transform& place = bone->transform;
    // A part that no slider recorded keeps what the animator gave it.
    if (changes.ifPositionChanged)
        place.SetLocalPosition(local.position = original.position + changes.deltaPosition);
    if (changes.ifRotationChanged)
        place.SetLocalRotation(local.rotation =
                                   original.rotation * Rotation::FromEuler(changes.deltaRotation * 180.0f));
    if (changes.ifScaleChanged) place.SetLocalScale(local.scale = original.scale * changes.deltaScale);
}

void SkinedBoneInfo::ResetToOriginal() {
    if (!bone) return;
    bone->transform.SetLocalPosition(original.position);
    bone->transform.SetLocalRotation(original.rotation);
    bone->transform.SetLocalScale(original.scale);
}

void SkinedBoneInfo::CalculateShapedPose() {
    localToWorld = Matrix(1);
    if (boneType == BoneType::Bip) return;
    if (boneType == BoneType::BipShape && bone) {
        const Transform& place = bone->transform;
        bone->GetOrAdd<LockBoneTransform>()->Set(place.LocalScale(), place.LocalRotation(),
                                                 place.LocalPosition());
    }
    // Goes from the mesh into the bone, up through the local places to the root, and back to the
    // mesh. With all bones at rest these cancel out to the identity, so an unshaped face stays as
    // it is.
    Matrix pose = bindpose;
    for (const Object* parent : bipParents)
        if (parent)
            pose = MakeMatrix(parent->transform.LocalPosition(), parent->transform.LocalRotation(),
                              parent->transform.LocalScale()) *
                   pose;
    localToWorld = rootMatrix * pose;
}
