#pragma once

#include <cstdint>
#include <vector>

#include "data/resources/Reward.h"
#include "player/ranking/RankData.h"

namespace Protocol::Outer::Guild {
struct A_GetQuest_Result;
}

/// What all members do together each day: `PlayerData::Of<GuildDailyQuest>()`. Changes are told by
/// `OnUpdateGuildQuestInfo`, and by `OnUpdateGuildQuestTops` once it is known who the best are.
class GuildDailyQuest {
public:
    /// Nothing is known.
    void initQuestData() { *this = {}; }

    /// The next answer that tells whether there is a new quest opens the window.
    bool IsOpenUIGuildQuest = false;

    std::int32_t NeedCount = 0;
    std::int32_t FinishCount = 0;
    std::uint64_t RemainTime = 0;
    std::uint64_t NextResetTime = 0;  // server time in milliseconds
    std::vector<Reward> GuildQuestRewardData;
    bool AlreadyTakedReward = false;
    std::vector<RankData> TopRanks;
    RankData SelfRank;

    /// What is to be done: a text, or 0.
    std::int32_t GetGuildQuestMsg() const;

    void SetGuildQuestInfo(const Protocol::Outer::Guild::A_GetQuest_Result& answer);
    void SetQuestRankMeishiData(const std::vector<Protocol::Outer::Meishi::MeishiGeneric>& cards);
    void UpdateGetGuildQuestReward(bool isTaken) { AlreadyTakedReward = isTaken; }

private:
    std::int32_t guildQuestPKey = 0;
};
