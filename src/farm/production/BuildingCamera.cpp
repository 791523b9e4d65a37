#include "farm/production/BuildingCamera.h"

#include <cmath>

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

constexpr float blendTime = 0.35f, distance = 16;

/// What the camera looks at; none while the building isn't there.
static std::optional<Vector3> MiddleOf(std::uint64_t buildingID) {
    const Building* building = Building::GetBuildingByID(buildingID);
    if (!building) return std::nullopt;
    return building->ModelRoot()->transform.Position() + Vector3(0, 2, 0);
}

/// As the player looks, but low enough to see more than the roof; from aside where something stands in
/// between.
static Quaternion ViewOf(Vector3 middle) {
    constexpr float down = 20, nearBuilding = 5;
    const Vector3 ahead = UIBasicControlCamera::main()->object->transform.Forward();
    const float direction = glm::degrees(std::atan2(ahead.x, ahead.z));
    for (const float aside : {0.f, 45.f, -45.f, 90.f, -90.f}) {
        const Quaternion view = Rotation::FromEuler({down, direction + aside, 0});
        const Vector3 forward = view * Vector3(0, 0, 1);
        if (!Physics::Raycast({middle - forward * distance, forward}, distance - nearBuilding)) return view;
    }
    return Rotation::FromEuler({down, direction, 0});
}

void BuildingCamera::LockCamera(std::uint64_t buildingID) {
    if (buildingID == _lockCamera) return;
    UIBasicControlCamera* rig = UIBasicControlCamera::instance();
    if (buildingID == 0) {
        _lockCamera = 0;
        if (rig) rig->Unlock(blendTime);
        return;
    }
    const auto middle = MiddleOf(buildingID);
    if (!rig || !middle) return;
    _lockCamera = buildingID;
    const Quaternion view = ViewOf(*middle);
    constexpr float windowsShare = 3.2f;  // so that the building stands above it
    rig->LockToGlobal(*middle - Vector3(0, windowsShare, 0) - view * Vector3(0, 0, distance), view,
                      blendTime);
    FaceBuilding(buildingID);
}

void FaceBuilding(std::uint64_t buildingID) {
    const auto middle = MiddleOf(buildingID);
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (middle && player) player->FaceTo(*middle - player->position(), blendTime);
}
