#include "world/control/ClearView.h"

#include <glm/geometric.hpp>

#include "engine/core/Layers.h"
#include "engine/physics/Physics.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/entities/BlockEntity.h"
#include "world/entities/players/PlayerEntity.h"

ClearView::~ClearView() {
    for (BlockEntity* one : _people)
        if (one) one->SetShow(true);
    for (Building* building : _buildings)
        if (building && building->ModelRoot()) building->ModelRoot()->SetActive(true);
}

void ClearView::Keep(const BlockEntity& seen) {
    static const LayerMask layers = Layers::Mask("ObjectClick");
    constexpr float halfWidth = 0.45f;
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    const Transform& eye = camera->object->transform;
    const Vector3 from = eye.Position();
    for (const float height : {0.4f, 0.9f, 1.4f})
        for (const float aside : {-halfWidth, 0.0f, halfWidth}) {
            const Vector3 way = seen.position() + Vector3(0, height, 0) + eye.Right() * aside - from;
            const float length = glm::length(way);
            for (const RayHit& hit : Physics::RaycastAll({from, way / length}, length, layers)) {
                auto* one = hit.object ? hit.object->GetAbove<BlockEntity>() : nullptr;
                auto* building = hit.object ? hit.object->GetAbove<Building>() : nullptr;
                if (one && one != &seen && one != PlayerEntity::mainPlayer() && one->show()) {
                    one->SetShow(false);
                    _people.emplace_back(one);
                }
                if (building && building->ModelRoot() && building->ModelRoot()->IsShownItself()) {
                    building->ModelRoot()->SetActive(false);
                    _buildings.emplace_back(building);
                }
            }
        }
}
