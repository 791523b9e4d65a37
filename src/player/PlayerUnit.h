#pragma once

#include <cstdint>

/// Where the player's village lies on the big map: `PlayerData::Of<PlayerUnit>()`.
class PlayerUnit {
public:
    std::uint32_t MapId = 0;  // 0 while nothing has been heard of it
    std::uint32_t MapGrid = 0;
};
