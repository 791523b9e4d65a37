#pragma once

#include <optional>
#include <vector>

#include "engine/core/life/Ref.h"
#include "engine/math/Vector.h"

class BlockEntity;
class ModelRenderer;
class Object;
struct Ray;

/// Whoever has to be seen, is: whatever hides them from the camera dissolves as a whole, and comes back once
/// it no longer does. Fingers reach what is seen behind it, and names are shown there.
class FreeSight {
public:
    /// Each frame, when the camera has moved. For the second one people make way, too; both may be null.
    void Keep(const BlockEntity* followed, const BlockEntity* faced);

    /// The building or the model that it belongs to has dissolved.
    static bool HasGone(const Object& thing);
    /// A house that is seen stands before the place.
    static bool IsBehindHouse(Vector3 place);
    /// Where the ray meets trees, hay, rocks or whatever else of the land has no collider, before that
    /// distance.
    static std::optional<Vector3> HitScenery(const Ray& ray, float distance);

private:
    std::vector<Ref<ModelRenderer>> _dissolving;
};
