#pragma once

#include <cstdint>
#include <map>
#include <string>

/// The player's guild: `PlayerData::Of<GuildData>()`. Nobody is in one yet.
class GuildData {
public:
    /// Full keys of `GuildRank`.
    static constexpr std::int32_t president = 95000001, member = 95000005;

    struct {
        std::uint64_t GuildID = 0;  // 0: in no guild
        std::string GuildName;
        std::int32_t GuildLevel = 0;
        std::uint32_t GuildMoney = 0;
        std::int32_t EmblemFront = 0, EmblemBack = 0;  // `GuildEmblem`
    } PlayerGuild;

    std::map<std::uint32_t, std::int32_t> ranks;  // of its members, by player
    std::int32_t GetGuildRank(std::uint32_t playerId) const {
        const auto found = ranks.find(playerId);
        return found == ranks.end() ? member : found->second;
    }

    /// The player is in a guild, and that one is a member of it.
    bool GetGuildMemberByPID(std::uint32_t playerId) const {
        return PlayerGuild.GuildID != 0 && ranks.contains(playerId);
    }

    static void GetMemberDataFromServer() {}

    /// Whether the guild has that request for items, and it is still open. There are no requests yet.
    bool CheckHelpDataValid(std::uint32_t /*helpId*/) const { return false; }
};
