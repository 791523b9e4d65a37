#pragma once

#include <cstdint>

/// What is left to gather in the dungeon that the player is in: `PlayerData::Of<DungeonCollects>()`. There
/// are no dungeons yet.
class DungeonCollects {
public:
    /// How often one can still gather there; 0 for a place that isn't listed.
    std::int32_t GetDungeonCollectRemainTimes(std::int32_t /*pKeyCollect*/, std::uint8_t /*index*/) const {
        return 0;
    }
};
