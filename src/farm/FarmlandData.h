#pragma once

#include <cstdint>

/// The player's plots, and what the player has been told to do on them: `PlayerData::Of<FarmlandData>()`.
/// There is no farming yet.
class FarmlandData {
public:
    /// Something is being done on a plot: the player stays there.
    bool isFarming = false;
    /// Forgets what waits to be done, and what is being done.
    void ClearAllPreList() {}
    /// The ground of a domain is known: the places of its plots follow.
    void UpdateTargetFarmPos(std::uint64_t /*domain*/) {}
};
