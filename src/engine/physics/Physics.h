#pragma once

#include <optional>
#include <vector>

#include "engine/core/Layers.h"
#include "engine/core/life/Ref.h"
#include "engine/math/Ray.h"

class Collider;
class Object;

struct RayHit {
    Ref<Object> object;
    Vector3 point{0};
    float distance = 0;
};

/// Which colliders a ray of the world meets. Its direction has length 1; only faces turned towards it count.
namespace Physics {

std::optional<RayHit> Raycast(const Ray& ray, float length, LayerMask layers = allLayers);
/// Nearest first, one a collider.
std::vector<RayHit> RaycastAll(const Ray& ray, float length, LayerMask layers = allLayers);
/// Against this collider alone, also when it isn't active.
std::optional<RayHit> Raycast(const Ray& ray, float length, const Collider& collider);

/// For colliders: they are hit from now on, or no longer.
void Add(Collider& collider);
void Remove(Collider& collider);

}  // namespace Physics
