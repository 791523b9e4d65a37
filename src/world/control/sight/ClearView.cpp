/*
 * Clears the view from the camera to one person. Keep sends nine rays there: people and buildings
 * are found by physics, scenery by the boxes of its models. Whatever has been hidden is remembered
 * in _people and _things and stays hidden until this object is destroyed, even when it no longer
 * stands in the way.
 */
#include "world/control/sight/ClearView.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include <glm/geometric.hpp>

#include "engine/core/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/entities/BlockEntity.h"
#include "world/entities/players/PlayerEntity.h"

// Only people need showing here; the models come back when _things is destroyed. Entries that have
// become null are passed over.
ClearView::~ClearView() {
    for (BlockEntity* one : _people)
        if (one) one->SetShow(true);
}

/// It has nothing that a ray would meet, so its boxes count. Whose box holds the person is no obstacle but
/// the place itself.
void ClearView::HideScenery(std::span<const Sight> sights) {
    constexpr float largest = 12;
    // The ray has to leave the box before it reaches the person. With a length of 10, a box
    // crossed from 4 to 6 is in the way, while one crossed from 8 to 12 holds the person and
    // stays.
    const auto isInTheWay = [&](const ModelRenderer& model) {
        const Bounds box = model.GetBounds();
        const Vector3 size = box.Size();
        const auto crosses = [&](const Sight& sight) {
            const auto way = HitBox(sight.ray, box);
            return way && way->second < sight.length;
        };
        return std::max(size.x, size.z) < largest && std::ranges::any_of(sights, crosses) &&
               !model.object->GetAbove<BlockEntity>() && !model.object->GetAbove<Building>();
    };
    // Gathered first, so that no model is switched off while the active ones are still being
    // walked through.
    std::vector<ModelRenderer*> found;
    std::ranges::copy_if(ModelRenderer::Active(), std::back_inserter(found),
                         [&](const ModelRenderer* model) { return isInTheWay(*model); });
    for (ModelRenderer* model : found)
        _things.Hide(*model);
}

void ClearView::Keep(const BlockEntity& seen) {
    static const LayerMask layers = Layers::Mask("ObjectClick");
    constexpr float halfWidth = 0.45f;
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    const Transform& eye = camera->object->transform;
    const Vector3 from = eye.Position();
    std::vector<Sight> sights;
    // Three heights by three places from side to side, along the camera's right, cover the body
    // and not just one point of it.
    for (const float height : {0.4f, 0.9f, 1.4f})
        for (const float aside : {-halfWidth, 0.0f, halfWidth}) {
            const Vector3 way = seen.position() + Vector3(0, height, 0) + eye.Right() * aside - from;
            const float length = glm::length(way);
            sights.push_back({{from, way / length}, length});
        }
    // _eye takes the new place and gives back the last one, so scenery is hidden only when the
    // camera hasn't moved since the previous call.
    if (std::exchange(_eye, from) == from) HideScenery(sights);  // else it hides what it only passes by
    for (const Sight& sight : sights)
        for (const RayHit& hit : Physics::RaycastAll(sight.ray, sight.length, layers)) {
            auto* one = hit.object ? hit.object->GetAbove<BlockEntity>() : nullptr;
            const auto* building = hit.object ? hit.object->GetAbove<Building>() : nullptr;
            // Who is hidden already isn't recorded. That avoids double entries, and the destructor
            // doesn't show somebody who was hidden elsewhere.
            if (one && one != &seen && one != PlayerEntity::mainPlayer() && one->show()) {
                one->SetShow(false);
                _people.emplace_back(one);
            }
            if (building) _things.HideAll(*building->object);
        }
}
