/*
 * Hides what blocks the camera's view of somebody and shows it again at the end. Keep sends a
 * bundle of rays from the camera to the person, switches off what they meet and notes it in one of
 * three lists. Things without colliders are found by their bounding boxes in HideScenery, and only
 * while the camera rests. Nothing is shown again before the destructor runs, even if it has long
 * moved out of the way.
 */
#include "world/control/ClearView.h"

#include <algorithm>
#include <utility>

#include <glm/geometric.hpp>

#include "engine/core/Layers.h"
#include "engine/math/Ray.h"
#include "engine/physics/Physics.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/entities/BlockEntity.h"
#include "world/entities/players/PlayerEntity.h"

// The lists hold only what this object itself switched off, so people and buildings hidden by
// others stay hidden. Entries may have gone in the meantime, hence the checks.
ClearView::~ClearView() {
    for (BlockEntity* one : _people)
        if (one) one->SetShow(true);
    for (Building* building : _buildings)
        if (building && building->ModelRoot()) building->ModelRoot()->SetActive(true);
    for (ModelRenderer* model : _scenery)
        if (model) model->SetOn(true);
}

/// It has nothing that a ray would meet, so its boxes count. Whose box holds the person is no obstacle but
/// the place itself.
void ClearView::HideScenery(Vector3 from, Vector3 to) {
    // Anything 12 or more across on the ground is left alone, whatever its height.
    constexpr float largest = 12;
    const float length = glm::distance(from, to);
    const Ray ray{from, (to - from) / length};
    const auto isInTheWay = [&](const ModelRenderer& model) {
        const Bounds box = model.GetBounds();
        const Vector3 size = box.Size();
        const auto way = std::max(size.x, size.z) < largest ? HitBox(ray, box) : std::nullopt;
        // The far side of the box has to lie before the person. At a distance of 10, a box crossed
        // from 4 to 6 is hidden, while one crossed from 8 to 11 holds the person and stays.
        return way && way->second < length && !model.object->GetAbove<BlockEntity>() &&
               !model.object->GetAbove<Building>();
    };
    // Finds first and switches off afterwards, because switching off within the loop could change
    // the list of active models while it is being walked.
    const std::size_t before = _scenery.size();
    for (ModelRenderer* model : ModelRenderer::Active())
        if (isInTheWay(*model)) _scenery.emplace_back(model);
    for (std::size_t i = before; i < _scenery.size(); ++i)
        _scenery[i]->SetOn(false);
}

void ClearView::Keep(const BlockEntity& seen) {
    static const LayerMask layers = Layers::Mask("ObjectClick");
    constexpr float halfWidth = 0.45f;
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    const Transform& eye = camera->object->transform;
    const Vector3 from = eye.Position();
    // Compares with the last call's place and stores the new one in the same step, so scenery is
    // hidden from the second call at an unchanged place on.
    const bool isAtRest = std::exchange(_eye, from) == from;  // else it hides what it only passes by
    // Three heights by three sides make nine rays, so that the person's edges are cleared as well
    // as the middle.
    for (const float height : {0.4f, 0.9f, 1.4f})
        for (const float aside : {-halfWidth, 0.0f, halfWidth}) {
            const Vector3 to = seen.position() + Vector3(0, height, 0) + eye.Right() * aside, way = to - from;
            const float length = glm::length(way);
            if (isAtRest) HideScenery(from, to);
            for (const RayHit& hit : Physics::RaycastAll({from, way / length}, length, layers)) {
                auto* one = hit.object ? hit.object->GetAbove<BlockEntity>() : nullptr;
                auto* building = hit.object ? hit.object->GetAbove<Building>() : nullptr;
                // Several of the rays can meet the same body. Asking show() keeps it from being
                // listed twice and passes over those who were hidden already.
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
