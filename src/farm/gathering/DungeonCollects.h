#pragma once

#include <cstdint>
#include <optional>

#include "protocol/records/bigmap/DungeonRecords.h"

/// The dungeon that the player is in, and what is left to gather there: `PlayerData::Of<DungeonCollects>()`.
class DungeonCollects {
public:
    /// The server's answer that let the player in; none outside of dungeons.
    std::optional<Protocol::Outer::Dungeon::EnterDungeon_Response> DungeonData;
    /// As it was listed last.
    std::optional<Protocol::Outer::Dungeon::DungeonCollectInfo> DungeonCollectData;
    void ClearDungeonData() { *this = {}; }

    /// Ignores news of another dungeon, and of places that aren't listed.
    void UpdateDungeonCollectData(const Protocol::Outer::Dungeon::N_DungeonCollectUpdate& data);
    /// How often one can still gather there; 0 for a place that isn't listed.
    std::int32_t GetDungeonCollectRemainTimes(std::int32_t pKeyCollect, std::int32_t index) const;
};
