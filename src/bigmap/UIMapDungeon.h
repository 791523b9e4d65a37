#pragma once

#include <cstdint>

/// Shows a dungeon of the big map. There is no window yet.
class UIMapDungeon {
public:
    /// How often the player may still enter, for the dungeon that it shows.
    static void RefreshDungeonTimes(std::int32_t /*dungeonID*/, std::int32_t /*count*/) {}
};
