#pragma once

#include <cstdint>
#include <string>

#include "protocol/records/social/MeishiRecords.h"
#include "protocol/records/social/RankRecords.h"

/// A row of a ranking: a player, or a guild. `RankPlayerItem` and `RankGuildItem` show it.
class RankData {
public:
    RankData() = default;
    /// As the server sends it. The player's card brings the rest.
    explicit RankData(const Protocol::Outer::Rank::sRankData& row);
    RankData(std::uint32_t playerID, std::uint32_t score, std::uint32_t level, std::string roleName,
             std::string guildName, std::string profileName);

    void UpdateRankPlayerDetail(const Protocol::Outer::Meishi::MeishiGeneric& card);
    void UpdateScore(std::uint32_t score) { RankScore = score; }

    std::uint32_t ID = 0;  // the player's or the guild's
    std::uint32_t RankScore = 0;
    std::uint32_t Level = 0;
    std::string PlayerName;
    std::string GuildName;       // empty for a player without a guild
    std::string MainIconString;  // address of the player's picture, or of the emblem's front
    std::string SubIconString;   // of the emblem's back; empty for players
};
