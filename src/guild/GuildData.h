#pragma once

#include <cstdint>

/// The player's guild: `PlayerData::Of<GuildData>()`. Nobody is in one yet.
class GuildData {
public:
    struct {
        std::uint64_t GuildID = 0;  // 0: in no guild
    } PlayerGuild;

    /// Whether the guild has that request for items, and it is still open. There are no requests yet.
    bool CheckHelpDataValid(std::uint32_t /*helpId*/) const { return false; }
};
