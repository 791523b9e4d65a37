/*
 * Finds the nearest point at which a ray meets the mesh of a visible model that belongs to no
 * entity or building. Each active model first has to pass the cheaper tests of box and size. The
 * exact test then runs in the model's own space.
 */
#include "world/control/sight/Scenery.h"

#include <algorithm>

#include "engine/physics/Colliders.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/domain/Building.h"
#include "world/entities/BlockEntity.h"

/// Not the ground, nor flowers on it.
static bool IsScenery(const ModelRenderer& model, Vector3 size) {
    constexpr float lowest = 0.9f, largest = 12;
    return size.y >= lowest && std::max(size.x, size.z) <= largest && model.GetMesh() &&
           !model.object->GetAbove<BlockEntity>() && !model.object->GetAbove<Building>();
}

std::optional<Vector3> Scenery::Hit(const Ray& ray, float distance) {
    const Camera* camera = Camera::Main();
    std::optional<Vector3> nearest;
    for (const ModelRenderer* model : ModelRenderer::Active()) {
        const Bounds box = model->GetBounds();
        const auto crossed = HitBox(ray, box);
        if (!crossed || crossed->first > distance || !IsScenery(*model, box.Size())) continue;
        const Transform& place = model->object->transform;
        const Vector3 from = place.PointToLocal(ray.origin);
        // The direction isn't brought to length 1, so the result still counts in steps of the
        // world's ray. At a scale of 2 the local direction is 0.5 long, and a mesh 3 away locally
        // is hit at 6.
        const auto hit = HitMesh({from, place.PointToLocal(ray.At(1)) - from}, *model->GetMesh());
        if (!hit || *hit > distance || (camera && camera->Dissolves(*model, ray.At(*hit)))) continue;
        // From here on, only something nearer can replace this hit.
        distance = *hit;
        nearest = ray.At(distance);
    }
    return nearest;
}
