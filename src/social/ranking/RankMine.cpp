/*
 * Fills the player's own row from two sources: rank and score come from the caller, while name,
 * level, guild and picture are read from `PlayerData`. `UpdateData` makes use of both smaller
 * updates, which can also be called alone when just the score or the player has changed.
 */
#include "social/ranking/RankMine.h"

#include "data/StringReader.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/ProfilePicture.h"
#include "player/guild/GuildData.h"
#include "ui/look/IconManager.h"

COMPONENT(RankMine);

void RankMine::Bind(Binder& bind) {
    BIND_FIELDS(bind, TopRankImgs, RankText, Score, Level, PlayerName, PlayerGuildName, Profile);
}

void RankMine::UpdateData(eRankType type, int rank, std::uint32_t score, Callback<void()> onClick) {
    constexpr std::int32_t none = 1880103;
    // From PlayPoint on these fields stay as they were, so the caller has to call `UpdatePlayer`
    // itself.
    if (type < eRankType::PlayPoint) UpdatePlayer();
    // Rank 2 shows the second image alone; 0 or 4 shows none.
    for (int medal = 1; const auto& image : TopRankImgs)
        image->SetActive(medal++ == rank);
    RankText->SetText(rank < 1 ? StringReader::GetString(none) : std::to_string(rank));
    UpdateScore(score);
    _clickMineAction = std::move(onClick);
}

void RankMine::UpdateScore(std::uint32_t score) {
    Score->SetText(std::to_string(score));
}

void RankMine::UpdatePlayer() {
    const auto& player = PlayerData::Of<PlayerProfile>();
    const auto& guild = PlayerData::Of<GuildData>().PlayerGuild;
    Level->SetText(std::to_string(player.data.Level));
    PlayerName->SetText(player.looks.RoleName);
    PlayerGuildName->object->SetActive(guild.GuildID != 0);
    PlayerGuildName->SetText(guild.GuildName);
    IconManager::GetRawImageIcon(Profile, AddressOfProfile(player.resume.PKeyProfile));
}
