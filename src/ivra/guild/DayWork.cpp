// What all members do together in a day. By the evening the others have done nine tenths of it.

#include <algorithm>

#include "data/rows/MapRows.h"
#include "data/rows/QuestsRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/guild/Guilds.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace guilds {
namespace {

using enum eErrorId;
using namespace Protocol::Outer::Guild;

// Only the player's own part is kept. What the others have done is reckoned anew from the time of
// day whenever it is needed.
struct Kept {
    std::uint64_t day = 0;
    std::int32_t own = 0;
    bool isDone = false, isRewarded = false;
};
Kept kept;

const state::Kept keptGuildWork("guildWork", kept);

/// In turn; null without any.
const GuildQuest* TodaysWork() {
    const auto all = tables::Rows<GuildQuest>();
    // The number of the day chooses the row: with 7 rows, day 20000 takes row 1, and day 20001 row
    // 2.
    return all.empty() ? nullptr : &all[(servertime::Today() / servertime::day) % std::size(all)];
}

std::vector<sGuildQuestFinishCountData> CountsOf(const Record& guild, const GuildQuest& work) {
    constexpr std::uint64_t evening = 20 * servertime::day / 24;
    const std::uint64_t passed = std::min(servertime::Now() - servertime::Today(), evening);
    // The part of the others grows evenly for twenty hours and then stands still. For a work of
    // 1000 it is 450 after ten hours and 900 from the twentieth on, so the last tenth is left to
    // the player.
    const double byOthers = 0.9 * work.QuestValue * static_cast<double>(passed) / evening;
    // A weight for each of the others. Divided by the sum of all weights, it splits their common
    // part, and each count is rounded down. With no others the sum stays 0, but then nothing is
    // divided by it.
    const auto shareOf = [](std::uint32_t player) { return 1 + people::Draw(player, "works", 5); };
    double shares = 0;
    for (const GuildMemberData& member : guild.members)
        if (member.Id != TheProfile().data.PlayerId) shares += shareOf(member.Id);
    std::vector<sGuildQuestFinishCountData> counts;
    for (const GuildMemberData& member : guild.members)
        counts.push_back(
            {member.Id, member.Id == TheProfile().data.PlayerId
                            ? kept.own
                            : static_cast<std::int32_t>(byOthers * shareOf(member.Id) / shares)});
    // Most first, which the list of the best relies on; equal ones stay in the order of the
    // members.
    std::ranges::stable_sort(counts, std::greater(), &sGuildQuestFinishCountData::Count);
    return counts;
}

std::int32_t Total(const std::vector<sGuildQuestFinishCountData>& counts) {
    std::int32_t total = 0;
    for (const auto& one : counts)
        total += one.Count;
    return total;
}

void GoOnWithWork(Record& guild, std::uint64_t) {
    // A new day clears the player's count, the finish and the reward mark. A reward not fetched by
    // then is gone.
    if (kept.day != servertime::Today()) {
        kept = {.day = servertime::Today()};
        state::Changed();
    }
    const GuildQuest* work = TodaysWork();
    // Once done, the work is not looked at again that day, so the guild gets its experience only
    // once.
    if (!work || kept.isDone || Total(CountsOf(guild, *work)) < work->QuestValue) return;
    kept.isDone = true;
    AddExp(work->GuildExp);
}

const Share share([](Record&) { kept = {}; }, &GoOnWithWork);

const deeds::Counter counter(+[](Protocol::eQuestCondition what, std::int32_t key, std::int64_t amount) {
    const GuildQuest* work = Own() ? TodaysWork() : nullptr;
    const auto* quest = work ? tables::Find<QuestList>(work->QuestId) : nullptr;
    if (!quest || !deeds::Counts(*quest, what, key)) return;
    GoOn();  // it may be another day
    // Added after GoOn, which would wipe it on the first deed of a new day. Whether this finishes
    // the work is found out by the next GoOn.
    kept.own += static_cast<std::int32_t>(amount);
    state::Changed();
});

const network::On check =
    Request(15062, "Q_ResetQuestCheck", PackedSize<A_ResetQuestCheck_Result>,
            [](auto&) { network::Send(ePacketId::A_ResetQuestCheck, A_ResetQuestCheck_Result{WhyNot()}); });

const network::On question = Request(15064, "Q_GetQuest", PackedSize<A_GetQuest_Result>, [](auto&) {
    A_GetQuest_Result answer{WhyNot()};
    const GuildQuest* work = TodaysWork();
    if (Own() && work) {
        const auto counts = CountsOf(*Own(), *work);
        answer.GuildQuestPKey = work->Pkey;
        answer.QuestPKey = work->QuestId;
        answer.NeedCount = work->QuestValue;
        // The others' counts are rounded down and depend on who is a member, so the sum can fall
        // again. A finished work still shows its full count.
        answer.FinishCount = std::max(Total(counts), kept.isDone ? work->QuestValue : 0);
        answer.ResetTime = servertime::Today();
        answer.ResetTimeNext = servertime::Today() + servertime::day;
        answer.QuestReward = work->RewardId;
        auto& best = answer.FinishCountTopList;
        // The counts are sorted, so the first ones that fit are the best. Members who have done
        // nothing are left out.
        for (const auto& one : counts)
            if (one.Count > 0 && answer.FinishCountTopListCount < best.size())
                best[answer.FinishCountTopListCount++] = one;
        answer.FinishSelf = {TheProfile().data.PlayerId, kept.own};
        answer.RewardTaked = kept.isRewarded;
    }
    network::Send(ePacketId::A_GetQuest, answer);
});

const network::On reward = Request(
    15066, "Q_GetQuestReward", +[](network::Request&) {
        const GuildQuest* work = TodaysWork();
        if (!Own()) return WhyNot();
        if (!work || !kept.isDone) return Guild_Manager_GetQuestRewardVerify_QuestNotComplete;
        if (kept.isRewarded) return Guild_Manager_GetQuestRewardVerify_AlreadyGetReward;
        // Room is checked before giving and the mark is set after it, so a refusal leaves the
        // reward to be fetched later that day.
        if (!rewards::HaveRoom(work->RewardId)) return PlayerItem_Full;
        rewards::Give(work->RewardId);
        kept.isRewarded = true;
        state::Changed();
        return Success;
    });

}  // namespace
}  // namespace guilds
