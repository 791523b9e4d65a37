#include "farm/production/BuildingCamera.h"

#include "engine/render/Camera.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

constexpr float blendTime = 0.35f;

/// What the camera looks at; none while the building isn't there.
static std::optional<Vector3> MiddleOf(std::uint64_t buildingID) {
    const Building* building = Building::GetBuildingByID(buildingID);
    if (!building) return std::nullopt;
    return building->ModelRoot()->transform.Position() + Vector3(0, 2, 0);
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
    constexpr float distance = 13;
    const Transform& eye = UIBasicControlCamera::main()->object->transform;
    rig->LockToGlobal(*middle - eye.Forward() * distance, eye.Rotation(), blendTime);
    FaceBuilding(buildingID);
}

void FaceBuilding(std::uint64_t buildingID) {
    const auto middle = MiddleOf(buildingID);
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (middle && player) player->FaceTo(*middle - player->position(), blendTime);
}
