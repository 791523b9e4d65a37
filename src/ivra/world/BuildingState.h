#pragma once

#include <vector>

#include "ivra/world/Buildings.h"

// For the rules of buildings only.

namespace buildings {

enum Status : std::uint8_t { Creating, Done, InUse };

struct State {
    std::vector<UpdateBuilding> all;
    std::vector<std::int32_t> looks;  // full keys of looks that the player has got
    std::uint64_t lastId = 1000;      // 1 is everybody's preview
};
State& TheState();

/// Cells of a kind, at the corner 0, 0.
Footprint SizeOf(std::int32_t key);
void Create(const Domain& domain, const UpdateBuilding& building);
void SetStatus(UpdateBuilding& building, Status status);

}  // namespace buildings
