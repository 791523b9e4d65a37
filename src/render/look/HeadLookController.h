#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "engine/math/Rotation.h"

/// `EulerAngle` poses the bones by itself; `Quaternion` turns them on from where the animator has put them.
enum class RotationMode { EulerAngle, Quaternion };

/// Bones from one above to one below, such as neck and head, that share a turn.
struct BendingSegment {
    Ref<Object> firstTransform, lastTransform;
    // Degrees
    float thresholdAngleDifference = 0;  // up to here it doesn't care
    float bendingMultiplier = 0.6f;      // how far it goes beyond that
    float maxAngleDifference = 30;       // never stays farther behind than this
    float maxBendingAngle = 80;
    float responsiveness = 5;

    void Bind(Binder& bind);

    float angleH = 0, angleV = 0;
    // As the parent of the first bone sees them
    Vector3 dirUp{0, 1, 0}, referenceLookDir{0, 0, 1}, referenceUpDir{0, 1, 0};
    std::vector<Ref<Object>> chain;         // from the last up to the first
    std::vector<Quaternion> origRotations;  // of the chain
};

/// A bone that doesn't go along, or only in part: 0 keeps its old direction, 1 follows.
struct NonAffectedJoints {
    Ref<Object> joint;
    float effect = 0;

    void Bind(Binder& bind);

    Quaternion origRotation{1, 0, 0, 0};
};

/// Lets a model look at something, and turns it back when it doesn't any more:
///
///     "HeadLookController": { "rootNode": "Bip", "stare": false,
///         "segments": [{ "firstTransform": "Bip/body/head", "lastTransform": "Bip/body/head" }] }
///
/// Its bones must be there from the beginning.
class HeadLookController : public Component {
public:
    Ref<Object> target;
    bool stare = true;
    float effect = 1;

    /// From one direction to the other about an axis, in degrees.
    static float AngleAroundAxis(Vector3 dirA, Vector3 dirB, Vector3 axis);

    void Bind(Binder& bind) override;
    LateStage StageOfLateUpdate() const override { return LateStage::Pose; }

protected:
    void Start() override;
    void LateUpdate() override;

private:
    void StareAt();
    void Bend(BendingSegment& segment, Vector3 position) const;
    void Rewind();
    void SetUp(BendingSegment& segment, const Object& root) const;

    RotationMode mode = RotationMode::EulerAngle;
    Ref<Object> rootNode;
    std::vector<BendingSegment> segments;
    std::vector<NonAffectedJoints> nonAffectedJoints;
    Vector3 headLookVector{0, 0, 1}, headUpVector{0, 1, 0};
};
