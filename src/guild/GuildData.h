#pragma once

#include <cstdint>

/// The player's guild: `PlayerData::Of<GuildData>()`. Nobody is in one yet.
class GuildData {
public:
    struct {
        std::uint64_t GuildID = 0;  // 0: in no guild
    } PlayerGuild;
};
