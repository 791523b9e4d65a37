/*
 * Looks along a line for things as large as a house. Between casts the ray, finds the house that
 * each hit belongs to and keeps it if the collider is large enough; Cover then asks whether one of
 * them still shows a model.
 */
#include "world/control/sight/Houses.h"

#include <algorithm>

#include <glm/geometric.hpp>

#include "engine/core/Layers.h"
#include "engine/core/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/domain/Building.h"

static Object* HouseOf(Object& hit) {
    if (const auto* building = hit.GetAbove<Building>()) return building->object;
    // Outside a building, the object that was hit has to carry the model itself.
    return hit.Get<ModelRenderer>() ? &hit : nullptr;
}

std::vector<Houses::House> Houses::Between(Vector3 from, Vector3 to) {
    static const LayerMask layers = Layers::Mask("ObjectClick", "Terrain");
    constexpr float tall = 2.2f, broad = 1.4f, wide = 2.5f;
    const float distance = glm::distance(from, to);
    std::vector<House> houses;
    for (const RayHit& hit : Physics::RaycastAll({from, (to - from) / distance}, distance, layers)) {
        const auto* shape = hit.object ? hit.object->Get<Collider>() : nullptr;
        Object* house = shape ? HouseOf(*hit.object) : nullptr;
        if (!house) continue;
        // The collider that was hit is measured, not the whole house. Hits aren't merged, so a
        // house may be listed more than once.
        const Vector3 size = shape->WorldBounds().Size();
        // Sorted, so that a quarter turn makes no difference. At a height of 2.5, a board of 0.2
        // by 3 counts by its width, while a post of 1 by 2 fails both tests.
        const auto [depth, width] = std::minmax(size.x, size.z);
        if (size.y >= tall && (depth >= broad || width >= wide)) houses.push_back({house, hit.distance});
    }
    return houses;
}

bool Houses::Cover(Vector3 place) {
    const Camera* camera = Camera::Main();
    return camera &&
           std::ranges::any_of(Between(camera->object->transform.Position(), place), [](House house) {
               const auto* model = house.object->GetBelow<ModelRenderer>();
               return model && model->IsActive();
           });
}
