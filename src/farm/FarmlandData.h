#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Vector.h"

/// The player's plots, and what the player has been told to do on them: `PlayerData::Of<FarmlandData>()`.
/// There is no farming yet.
class FarmlandData {
public:
    /// Something is being done on a plot: the player stays there.
    bool isFarming = false;
    /// Forgets what waits to be done. What is being done goes on.
    void ClearAllPreList() {}
    /// The player leaves the place: nobody is there any more to finish what is being done.
    void Leave() {
        ClearAllPreList();
        isFarming = false;
    }
    /// The ground of a domain is known: the places of its plots follow.
    void UpdateTargetFarmPos(std::uint64_t /*domain*/) {}
    /// Where maps show plots; with `needBlock` also those on land that isn't the player's yet.
    std::vector<Vector3> GetFarmForMiniMap(bool /*needBlock*/) const { return {}; }
};
