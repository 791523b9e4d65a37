/*
 * Keeps the list of enabled colliders and answers ray queries against it. The inner `Cast` sifts
 * by life, layer and world bounds before it asks the shape itself, and its callback decides how
 * far later hits may lie. The nearest-hit query shortens the ray with it, while the one for all
 * hits keeps the length.
 */
#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/physics/Collider.h"

namespace Physics {
namespace {

std::vector<Collider*>& Active() {
    // Never destroyed, so a collider that is disabled while the program ends still finds the list.
    static auto& active = *new std::vector<Collider*>;
    return active;
}

/// Calls `found` for each hit. It gives back how far the next ones may lie.
template <class Found>
void Cast(const Ray& ray, float length, LayerMask layers, Found found) {
    for (Collider* collider : Active()) {
        // The shift comes before the `&`: layer 3 looks at bit 3 of the mask.
        if (!collider->IsAlive() || !(layers >> collider->object->Layer() & 1)) continue;
        const auto crossed = HitBox(ray, collider->WorldBounds());
        if (!crossed || crossed->first > length) continue;
        if (const auto distance = collider->Cast(ray, length)) length = found(*collider, *distance);
    }
}

RayHit MakeHit(const Ray& ray, const Collider& collider, float distance) {
    return {collider.object, ray.At(distance), distance};
}

}  // namespace

void Add(Collider& collider) {
    Active().push_back(&collider);
}
void Remove(Collider& collider) {
    std::erase(Active(), &collider);
}

std::optional<RayHit> Raycast(const Ray& ray, float length, LayerMask layers) {
    const Collider* nearest = nullptr;
    float distance = 0;
    Cast(ray, length, layers, [&](const Collider& collider, float at) {
        // A shape at exactly the same distance is still reported, but the collider that was added
        // first stays.
        if (!nearest || at < distance) nearest = &collider, distance = at;
        return distance;
    });
    if (!nearest) return std::nullopt;
    return MakeHit(ray, *nearest, distance);
}

std::vector<RayHit> RaycastAll(const Ray& ray, float length, LayerMask layers) {
    std::vector<RayHit> hits;
    Cast(ray, length, layers, [&](const Collider& collider, float at) {
        hits.push_back(MakeHit(ray, collider, at));
        return length;
    });
    // Stable, so hits at equal distance stay in the order in which their colliders were added.
    std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
    return hits;
}

std::optional<RayHit> Raycast(const Ray& ray, float length, const Collider& collider) {
    // Neither the list nor the layers are asked here.
    const auto distance = collider.Cast(ray, length);
    if (!distance) return std::nullopt;
    return MakeHit(ray, collider, *distance);
}

}  // namespace Physics
