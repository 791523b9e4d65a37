#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/life/Ref.h"
#include "engine/math/Rotation.h"
#include "render/shape/ShapeItem.h"

/// A bone of a face: where it rests, and what the sliders make of it.
struct SkinedBoneInfo {
    enum class BoneType : std::int32_t {
        Bip,       // of the skeleton: sliders leave it alone
        Shape,     // only there to be shaped
        BipShape,  // of the skeleton, and shaped as well
        Illegal
    };
    /// By the way in which models name their bones.
    static BoneType GetBoneType(std::string_view bone);

    BoneType boneType = BoneType::Bip;
    Ref<Object> bone;
    /// The skeleton's bone that its vertices follow once the shape is melted in.
    std::int32_t rootID = 0;
    /// From itself up to the last one below that bone.
    std::vector<Ref<Object>> bipParents;
    Matrix bindpose{1};
    Matrix rootMatrix{1};   // from the root bone to the mesh
    bool erasable = false;  // nothing follows it once the shape is melted in

    struct Place {
        Vector3 position{0, 0, 0};
        Quaternion rotation{1, 0, 0, 0};
        Vector3 scale{1, 1, 1};
    };
    Place original;  // at rest
    Place local;     // as it was last put

    /// What the sliders want, since the last time that it was applied.
    struct Changes {
        Vector3 deltaPosition{0, 0, 0}, deltaRotation{0, 0, 0}, deltaScale{1, 1, 1};
        bool ifPositionChanged = false, ifRotationChanged = false, ifScaleChanged = false;
    };
    void RecordChanges(ShapeBoneItem::TransformType type, Vector3 change);
    void ApplyChanges();
    void ResetToOriginal();

    /// Works out where the shape puts what follows the bone, in the mesh at rest.
    void CalculateShapedPose();
    const Matrix& GetShapedPose() const { return localToWorld; }

private:
    Changes _changes;
    Matrix localToWorld{1};
};
