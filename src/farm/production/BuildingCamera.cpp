#include "farm/production/BuildingCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Ray.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"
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

static Vector3 PlaceOf(Vector3 middle, const Quaternion& view) {
    constexpr float windowsShare = 3.2f;  // so that the building stands above it
    return middle - Vector3(0, windowsShare, 0) - view * Vector3(0, 0, distance);
}

/// A house or a tree stands before the building. People are too small to be in the way, hills too large.
static bool IsHidden(Vector3 middle, Vector3 eye) {
    constexpr float nearBuilding = 5, beside = 1, lowest = 2, large = 14;
    const Ray sight{eye, glm::normalize(middle - eye)};
    return std::ranges::any_of(ModelRenderer::Active(), [&](const ModelRenderer* one) {
        if (!one->castsShadow) return false;
        Bounds box = one->GetBounds();
        const Vector3 size = box.max - box.min;
        if (size.y < lowest || std::max(size.x, size.z) > large) return false;
        box.min -= beside;
        box.max += beside;
        const auto hit = HitBox(sight, box);
        return hit && hit->second > 0 && hit->first < distance - nearBuilding;
    });
}

/// As the player looks, but low enough to see more than the roof; from aside where something stands in
/// between or only the back would be seen.
static Quaternion ViewOf(Vector3 middle, Vector3 front) {
    constexpr float down = 20;
    const Vector3 ahead = UIBasicControlCamera::main()->object->transform.Forward();
    const float direction = glm::degrees(std::atan2(ahead.x, ahead.z));
    std::optional<Quaternion> fromBehind;
    for (const float aside :
         {0.f, 30.f, -30.f, 60.f, -60.f, 90.f, -90.f, 120.f, -120.f, 150.f, -150.f, 180.f}) {
        const Quaternion view = Rotation::FromEuler({down, direction + aside, 0});
        if (IsHidden(middle, PlaceOf(middle, view))) continue;
        if (glm::dot(view * Vector3(0, 0, 1), front) < -0.4f) return view;
        if (!fromBehind) fromBehind = view;
    }
    return fromBehind.value_or(Rotation::FromEuler({down, direction, 0}));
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
    const Quaternion view =
        ViewOf(*middle, -Building::GetBuildingByID(buildingID)->ModelRoot()->transform.Forward());
    rig->LockToGlobal(PlaceOf(*middle, view), view, blendTime);
    FaceBuilding(buildingID);
}

void FaceBuilding(std::uint64_t buildingID) {
    const auto middle = MiddleOf(buildingID);
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (middle && player) player->FaceTo(*middle - player->position(), blendTime);
}
