#pragma once

#include <vector>

#include "engine/core/life/Ref.h"

class BlockEntity;
class Building;

/// While it lives, whatever stands between the camera and somebody is out of sight: people,
/// animals and what the player has built, but not the player.
class ClearView {
public:
    ClearView() = default;
    ClearView(const ClearView&) = delete;
    ~ClearView();

    /// Each frame, for others walk on.
    void Keep(const BlockEntity& seen);

private:
    std::vector<Ref<BlockEntity>> _people;
    std::vector<Ref<Building>> _buildings;
};
