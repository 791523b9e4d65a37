/*
 * Fills the panel with the player's own standing. Rank, score, profile and current prize come in
 * one call, the points still missing for a better prize in another. The two calls write to
 * different texts, so either may come first.
 */
#include "activities/races/UIEvent_RankMine.h"

#include "data/StringReader.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/ProfilePicture.h"
#include "ui/look/IconManager.h"

COMPONENT(UIEvent_RankMine);

void UIEvent_RankMine::Bind(Binder& bind) {
    BIND_FIELDS(bind, Profile, Level, RankText, Score, PlayerName, TxtRewardName, TxtNextRewardName,
                TopRankImgs);
}

void UIEvent_RankMine::UpdateBaseData(std::int32_t rank, std::uint32_t score, std::int32_t title) {
    constexpr std::int32_t lastShown = 10'000, farBehind = 1811364, noPrize = 1811366, prize = 1811352,
                           noPlace = 1880103;
    // Images are matched by position, counted from 1: rank 2 shows the second alone, and rank 0 or
    // one beyond the list hides them all.
    for (int medal = 1; const auto& image : TopRankImgs)
        image->SetActive(medal++ == rank);
    // 10000 still appears as a number, 10001 as the text for places too far behind, and 0 as the
    // text for no place.
    RankText->SetText(rank < 1           ? StringReader::GetString(noPlace)
                      : rank > lastShown ? StringReader::GetString(farBehind)
                                         : std::to_string(rank));
    const auto& player = PlayerData::Of<PlayerProfile>();
    IconManager::GetRawImageIcon(Profile, AddressOfProfile(player.resume.PKeyProfile));
    PlayerName->SetText(player.looks.RoleName);
    Level->SetText(std::to_string(player.data.Level));
    Score->SetText(std::to_string(score));
    TxtRewardName->SetText(title < 1 ? StringReader::GetString(noPrize)
                                     : StringReader::GetString(prize, StringReader::GetString(title)));
}

void UIEvent_RankMine::UpdateRankNextScore(std::int64_t points) {
    constexpr std::int32_t missing = 1811351;
    TxtNextRewardName->object->SetActive(points > 0);
    TxtNextRewardName->SetText(StringReader::GetString(missing, points));
}
