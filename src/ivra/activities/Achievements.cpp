// Achievements: what the player has done since the beginning, and the stars whose reward was taken.

#include <algorithm>
#include <bit>
#include <map>

#include "data/rows/QuestsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/quests/Conditions.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "protocol/records/AchievementRecords.h"

namespace {

using Protocol::eErrorId;
using Protocol::eQuestCondition;
using Protocol::Data::AchievementInfo;
using namespace Protocol::Outer::Achievement;

std::map<std::int32_t, AchievementInfo> reached;  // by row

const state::Kept keptAchievements("achievements", reached);

AchievementInfo& InfoOf(const AchievementList& row) {
    AchievementInfo& info = reached[row.Pkey % tables::rowsPerTable];
    info.nId = static_cast<std::uint32_t>(row.Pkey);
    return info;
}

eQuestCondition ConditionOf(const AchievementList& row) {
    return eQuestCondition{static_cast<std::uint32_t>(row.ConditionType)};
}

void Reach(const AchievementList& row, std::int64_t count) {
    AchievementInfo& info = InfoOf(row);
    if (count <= info.nCount) return;
    info.nCount = static_cast<std::uint32_t>(std::min<std::int64_t>(count, INT32_MAX));
    state::Changed();
    network::Send(ePacketId::A_GetOneAchievementInfo, info);
}

const deeds::Counter counter([](eQuestCondition what, std::int32_t key, std::int64_t amount) {
    for (const AchievementList& row : tables::Rows<AchievementList>()) {
        const eQuestCondition wanted = ConditionOf(row);
        if (deeds::Counts(wanted, row.ConditionParam, what, key) &&
            !conditions::Standing(wanted, row.ConditionParam))
            Reach(row, std::int64_t{InfoOf(row).nCount} + amount);
    }
});

/// What the player has counts, too, however it came about.
const network::BeforeAnswers looks([] {
    for (const AchievementList& row : tables::Rows<AchievementList>())
        if (const auto there = conditions::Standing(ConditionOf(row), row.ConditionParam)) Reach(row, *there);
});

const network::On all(17201, "Q_GetAchievement", 0, [](auto&) {
    constexpr std::uint16_t last = 1;
    A_GetAchievementInfo answer;
    for (const AchievementList& row : tables::Rows<AchievementList>())
        if (answer.nSendCount < answer.info.size()) answer.info[answer.nSendCount++] = InfoOf(row);
    answer.nTag = last;
    network::Send(ePacketId::A_GetAchievementInfo, answer);
});

eErrorId TakeStar(std::int32_t key) {
    using enum eErrorId;
    const auto* row = tables::Find<AchievementList>(key);
    if (!row) return PlayerAchievement_NoAchievement;
    const std::array counts{row->ConditionCount01, row->ConditionCount02, row->ConditionCount03,
                            row->ConditionCount04, row->ConditionCount05};
    const std::array stars{row->Reward01, row->Reward02, row->Reward03, row->Reward04, row->Reward05};
    AchievementInfo& info = InfoOf(*row);
    const auto star = static_cast<std::size_t>(std::countr_one(info.nRewardInfo));
    if (star >= stars.size() || counts[star] == 0) return PlayerAchievement_RewardStarLimit;
    if (std::int64_t{info.nCount} < counts[star]) return PlayerAchievement_CountLimit;
    if (stars[star] == 0) return PlayerAchievement_NoReward;
    if (!rewards::HaveRoom(stars[star])) return PlayerItem_Full;
    rewards::Give(stars[star]);
    info.nRewardInfo |= static_cast<std::uint16_t>(1 << star);
    state::Changed();
    network::Send(ePacketId::A_GetOneAchievementInfo, info);
    return Success;
}

const network::On star(17202, "Q_GetAchievementReward",
                       {PackedSize<eErrorId>, ePacketId::A_SendAchievementError}, [](auto& request) {
                           const eErrorId result = TakeStar(request.template Read<std::int32_t>());
                           if (result != eErrorId::Success)
                               network::Send(ePacketId::A_SendAchievementError, result);
                       });

}  // namespace
