/*
 * Fills a ranking row in two passes: first from the bare server row, then from the player's card,
 * which overwrites level, names and picture but leaves the id and score alone.
 */
#include "player/ranking/RankData.h"

#include <utility>

#include "player/cards/ProfilePicture.h"

// Until the card comes, the id in digits serves as the name and the level is 1.
RankData::RankData(const Protocol::Outer::Rank::sRankData& row)
    : RankData(row.PlayerId, row.Score, 1, std::to_string(row.PlayerId), "", AddressOfProfile(0)) {}

RankData::RankData(std::uint32_t playerID, std::uint32_t score, std::uint32_t level, std::string roleName,
                   std::string guildName, std::string profileName)
    : ID(playerID),
      RankScore(score),
      Level(level),
      PlayerName(std::move(roleName)),
      GuildName(std::move(guildName)),
      MainIconString(std::move(profileName)) {}

void RankData::UpdateRankPlayerDetail(const Protocol::Outer::Meishi::MeishiGeneric& card) {
    Level = card.PlayerLevel;
    PlayerName = card.RoleName;
    GuildName = card.GuildName;
    // An empty address keeps the picture that is already set.
    if (std::string picture = ProfileIconOf(card.PKeyProfile); !picture.empty())
        MainIconString = std::move(picture);
}
