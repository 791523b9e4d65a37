#pragma once

#include <span>
#include <vector>

#include "engine/core/life/Ref.h"
#include "engine/math/Ray.h"
#include "world/control/sight/HiddenModels.h"

class BlockEntity;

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
    struct Sight {
        Ray ray;
        float length;
    };
    void HideScenery(std::span<const Sight> sights);

    std::vector<Ref<BlockEntity>> _people;
    HiddenModels _things;
    Vector3 _eye{0};
};
