/*
 * Turns the achievement table and the server's counts into the state of each achievement: stars
 * taken, next target, next reward and whether it can be claimed. InitAchievementData builds the
 * list and has to run before updates, which only change entries that exist. Sorting reorders the
 * same list, so an index holds only until the next sort.
 */
#include "activities/achievements/PlayerAchievements.h"

#include <algorithm>
#include <bit>

#include "data/GameDataManager.h"
#include "events/ActivityEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerAchievements);

static constexpr std::size_t stars = PlayerAchievements::MAX_ACHIEVEMENT_STAR_COUNT;

// Puts the numbered columns into an array, so that the number of stars taken is also the index of
// the next star.
static std::array<std::int32_t, stars> CountsOf(const AchievementList& row) {
    return {row.ConditionCount01, row.ConditionCount02, row.ConditionCount03, row.ConditionCount04,
            row.ConditionCount05};
}
static std::array<std::int32_t, stars> RewardsOf(const AchievementList& row) {
    return {row.Reward01, row.Reward02, row.Reward03, row.Reward04, row.Reward05};
}

// One of them

AchievementData::AchievementData(const AchievementList& configData) : configData(configData) {
    const auto counts = CountsOf(configData);
    // The first 0 ends the stars. Counts of 10, 50, 100, 0, 0 give three stars and a maximum of
    // 100; a 0 in the first column gives no stars and a maximum of 0.
    const auto end = std::ranges::find(counts, 0);
    configTotalStarCount = static_cast<std::int32_t>(end - counts.begin());
    configMaxTotalCount = end == counts.begin() ? 0 : end[-1];
}

void AchievementData::UpdateInfo(std::uint32_t count, std::uint32_t rewardInfo) {
    curCount = static_cast<std::int32_t>(count);
    // Each star taken is a bit, from the lowest up, and counting stops at the first gap: binary
    // 0011 gives 2, and so does 1011.
    curStarCount = std::min(std::countr_one(rewardInfo), static_cast<int>(stars));
    // With all five stars taken it stays on the last column instead of running past the array.
    const auto next = std::min(static_cast<std::size_t>(curStarCount), stars - 1);
    const std::int32_t target = CountsOf(configData)[next];
    // Past the last configured star the target is 0, and the maximum is kept instead.
    curTotalCount = target == 0 ? configMaxTotalCount : std::min(target, configMaxTotalCount);
    rewardID = RewardsOf(configData)[next];
    // With counts 10, 50, 100, two stars taken and a count of 120, the target is 100 and the third
    // star can be claimed. Once it is taken, 3 < 3 fails and nothing is left to claim.
    isStateReceive = curCount >= curTotalCount && curStarCount < configTotalStarCount;
}

// The list

void PlayerAchievements::InitAchievementData() {
    // Without this a second call would list every achievement twice.
    achievementLists.clear();
    GameDataManager::LoopTable<AchievementList>(
        [this](const AchievementList& row) { achievementLists.emplace_back(row).UpdateInfo(0, 0); });
}

void PlayerAchievements::UpdateAchievementData(const Protocol::Data::AchievementInfo& serverData) {
    const auto found = std::ranges::find(achievementLists, static_cast<std::int32_t>(serverData.nId),
                                         [](const AchievementData& one) { return one.configData.Pkey; });
    if (found == achievementLists.end()) return;
    // A copy, because UpdateInfo overwrites the entry: the event needs the reward of the star just
    // taken, not of the next one.
    const AchievementData before = *found;
    found->UpdateInfo(serverData.nCount, serverData.nRewardInfo);
    const bool canBeTaken = found->isStateReceive;
    // The last value is true only if a reward was ready and the star count has risen. The entry
    // isn't touched after this, since a listener that sorts would replace the list.
    ZOREvent::Raise(
        OnUpdateAchievenmentInfo{static_cast<std::int32_t>(found - achievementLists.begin()), before.rewardID,
                                 before.isStateReceive && found->curStarCount > before.curStarCount});
    RedPointAchievement::SetStatusForCall(before.configData.Pkey, canBeTaken);
}

// The three conditions exclude each other and cover every case, so each entry is copied exactly
// once: claimable, then in progress, then finished. If A and C of A, B, C can be claimed and B is
// in progress, the result is C, A, B.
void PlayerAchievements::SortAchievementList() {
    std::vector<AchievementData> sorted;
    const auto take = [&](auto from, auto to, auto belongs) {
        std::copy_if(from, to, std::back_inserter(sorted), belongs);
    };
    const auto canBeTaken = [](const AchievementData& one) { return one.isStateReceive; };
    take(achievementLists.rbegin(), achievementLists.rend(), canBeTaken);  // each new one goes to the top
    take(achievementLists.begin(), achievementLists.end(),
         [&](const AchievementData& one) { return !one.isStateReceive && !one.IsFinished(); });
    take(achievementLists.begin(), achievementLists.end(),
         [&](const AchievementData& one) { return !one.isStateReceive && one.IsFinished(); });
    achievementLists = std::move(sorted);
}

// Null for an index outside the list. The pointer is good only until the list is built anew or
// sorted.
const AchievementData* PlayerAchievements::GetPlayerAchievementData(std::int32_t index) const {
    return index >= 0 && index < GetPlayerAchievementCount()
               ? &achievementLists[static_cast<std::size_t>(index)]
               : nullptr;
}
