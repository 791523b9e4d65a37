#pragma once

#include <vector>

#include "engine/core/life/Ref.h"
#include "engine/math/Vector.h"

class BlockEntity;
class Building;
class ModelRenderer;

/// While it lives, whatever stands between the camera and somebody is out of sight: people,
/// animals, what the player has built, fences, lamps and trees, but not the player.
class ClearView {
public:
    ClearView() = default;
    ClearView(const ClearView&) = delete;
    ~ClearView();

    /// Each frame, for others walk on.
    void Keep(const BlockEntity& seen);

private:
    void HideScenery(Vector3 from, Vector3 to);

    std::vector<Ref<BlockEntity>> _people;
    std::vector<Ref<Building>> _buildings;
    std::vector<Ref<ModelRenderer>> _scenery;
    Vector3 _eye{0};
};
