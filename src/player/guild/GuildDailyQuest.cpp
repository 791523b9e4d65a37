/*
 * Takes the server's answer about the guild's daily quest and builds the ranking of members from
 * it. The answer names members by id and count alone, so the player's row is filled from local
 * data and the others wait for name cards. OnUpdateGuildQuestInfo is raised at once,
 * OnUpdateGuildQuestTops after the cards, or right away if none are needed.
 */
#include "player/guild/GuildDailyQuest.h"

#include <algorithm>
#include <span>

#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/ProfilePicture.h"
#include "player/guild/GuildData.h"
#include "protocol/records/social/GuildRecords.h"

PLAYER_PART(GuildDailyQuest);

using Protocol::Outer::Guild::A_GetQuest_Result;
using Protocol::Outer::Meishi::MeishiGeneric;

// The kind has to match the one that SetGuildQuestInfo asks with.
static const MeishiReceiver receivers[] = {
    {eMeishiGenericType::GuildQuestRank, +[](const std::vector<MeishiGeneric>& cards) {
         PlayerData::Of<GuildDailyQuest>().SetQuestRankMeishiData(cards);
     }}};

/// Of the player, who needs no card.
static RankData OwnRow(std::int32_t count) {
    const auto& self = PlayerData::Of<PlayerProfile>();
    return {self.PlayerId(),
            static_cast<std::uint32_t>(count),
            self.data.Level,
            self.looks.RoleName,
            PlayerData::Of<GuildData>().PlayerGuild.GuildName,
            AddressOfProfile(self.data.PKeyProfile)};
}

std::int32_t GuildDailyQuest::GetGuildQuestMsg() const {
    const auto row = GameDataManager::GetData<GuildQuest>(guildQuestPKey, Key::Full, false);
    return row ? row->QuestText : 0;
}

void GuildDailyQuest::SetGuildQuestInfo(const A_GetQuest_Result& answer) {
    guildQuestPKey = answer.GuildQuestPKey;
    NeedCount = answer.NeedCount;
    FinishCount = answer.FinishCount;
    RemainTime = answer.ResetTime;
    NextResetTime = answer.ResetTimeNext;
    AlreadyTakedReward = answer.RewardTaked;
    GuildQuestRewardData = RewardService::GetRewards(answer.QuestReward, true, false);

    // Stands if the player isn't among the top places; otherwise the loop replaces it.
    SelfRank = OwnRow(answer.FinishSelf.Count);
    TopRanks.clear();
    std::vector<std::uint32_t> others;
    const auto& places = answer.FinishCountTopList;
    // The count is capped at the size of the list, so 12 reported for 10 places reads 10.
    for (const auto& place :
         std::span(places).first(std::min<std::size_t>(answer.FinishCountTopListCount, places.size()))) {
        if (place.MemberId == SelfRank.ID) {
            // One row serves both the ranking and SelfRank, so the two show the same count.
            SelfRank = TopRanks.emplace_back(OwnRow(place.Count));
            continue;
        }
        others.push_back(place.MemberId);
        // Until the card comes, the member has level 1, the id as a name, no guild name and the
        // picture for key 0.
        TopRanks.emplace_back(place.MemberId, static_cast<std::uint32_t>(place.Count), 1,
                              std::to_string(place.MemberId), "", AddressOfProfile(0));
    }
    ZOREvent::Raise(OnUpdateGuildQuestInfo{});
    if (others.empty())
        ZOREvent::Raise(OnUpdateGuildQuestTops{});
    else
        SendServerToGetGeneric(eMeishiGenericType::GuildQuestRank, std::move(others));
}

void GuildDailyQuest::SetQuestRankMeishiData(const std::vector<MeishiGeneric>& cards) {
    for (const MeishiGeneric& card : cards) {
        const auto row = std::ranges::find(TopRanks, card.PlayerId, &RankData::ID);
        // The ranking may have been rebuilt since the request, so a card without a row is skipped.
        // Rows without a card keep their provisional values.
        if (row != TopRanks.end()) row->UpdateRankPlayerDetail(card);
    }
    ZOREvent::Raise(OnUpdateGuildQuestTops{});
}
