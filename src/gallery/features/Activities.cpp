/*
 * Adds the windows of check-ins, feasts, races and achievements to the "Activities" group. Each
 * function first writes sample state into the player's data and then opens the window that reads
 * it. The feast is the exception: it opens first and gets its data later, as an answer would
 * arrive, and so it is a routine.
 */
#include "activities/achievements/PlayerAchievements.h"
#include "activities/achievements/UIAchievement.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "activities/checkin/UIDailyLogin.h"
#include "activities/checkin/UIPersonalCheckIn.h"
#include "activities/feasts/UIEvent.h"
#include "activities/races/UIEvent_Rank.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Routine.h"
#include "gallery/Gallery.h"
#include "player/PlayerProfile.h"
#include "player/activities/PlayerActivity.h"
#include "session/TimeComponent.h"
#include "social/ranking/RankManager.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Activities";
constexpr std::int32_t barns = 68000001, cartRace = 68000002;

/// The third day; the second was missed.
void ShowWeek() {
    constexpr std::uint64_t day = 86'400'000;
    // Dividing and multiplying by the day cuts the time down to midnight, and two days are taken
    // off for the start. At 10.4 days this gives day 8, so today is the third. Only the lowest bit
    // is set, for the first day.
    CheckIns().personalCheckIn = {{0b001}, TimeComponent::GetServerTime() / day * day - 2 * day};
    UIManager::OpenUI<UIPersonalCheckIn>();
}

void ShowCycle() {
    CheckIns().dailyCheckIn = {0, 2, 1};
    CheckIns().dailyCheckInPKeys = {{1, 2, 3, 4, 5}};
    UIManager::OpenUI<UIDailyLogin>();
}

/// The answer that the window has asked for, and how far the player is in the feast that it shows.
Routine ShowFeast(std::int32_t chosen) {
    using enum Protocol::eActivityStage;
    PlayerData::Of<PlayerProfile>().data.Level = 12;
    UIManager::OpenUI<UIEvent>();
    // The data must not come before the window is up, as this is meant to try the path of a late
    // answer.
    co_await Until([] { return UIManager::IsShow<UIEvent>(); });
    auto& feasts = PlayerData::Of<PlayerActivity>();
    feasts.SetActivityDataAndVersion(
        1, {{barns, Start, true}, {cartRace, Start, true}, {68000003, Standby, true}});
    feasts.SetPlayerActivityData(barns, {{69000001}, 95});
    feasts.SetPlayerActivityData(cartRace, {{69000005}, 170});
    // The page is chosen after the activities are known, as it is picked by their key.
    UIManager::GetUI<UIEvent>()->SwitchPage(chosen);
    // The race's data is sent once more with the same values, now that the page is open and can
    // take the update.
    feasts.SetPlayerActivityData(cartRace, {{69000005}, 170});
}

void ShowRace() {
    std::vector<RankInfo::Row> rows;
    // Scores fall by 15 from 700 to 115 at the fortieth place. They are unsigned, so with this
    // step there is room for 47 rows before they would wrap around.
    for (std::uint32_t place = 0; place < 40; ++place)
        rows.push_back({900101 + place, 700 - 15 * place});
    // The twelfth row becomes the player's own, with 535 points. The same score is passed to the
    // window below, so that both agree.
    rows[11].PlayerId = OwnId();
    Rankings().SetFlag(eRankType::Activity1, 1, true);
    Rankings().SetRankData(eRankType::Activity1, 1, rows);
    UIManager::OpenUI<UIEvent_Rank>(eRankType::Activity1, rows[11].Score, 1);
}

/// One to take a star of, one that is done.
void ShowAchievements() {
    auto& achievements = PlayerData::Of<PlayerAchievements>();
    achievements.InitAchievementData();
    // Each entry is a short key, a count and a mask of stars. Key 23 becomes 67000023, and its
    // 0b11 marks two stars; 0b111 marks all three.
    for (const auto& [key, count, stars] :
         {std::array{1, 320, 0b1}, {2, 900, 0b111}, {3, 12, 0}, {23, 9, 0b11}})
        achievements.UpdateAchievementData({67'000'000u + static_cast<std::uint32_t>(key),
                                            static_cast<std::uint32_t>(count), 0,
                                            static_cast<std::uint16_t>(stars)});
    UIManager::OpenUI<UIAchievement>();
}

const AtStart activityWindows([] {
    Gallery::Add(group, "First week", &ShowWeek);
    Gallery::Add(group, "Gifts of the days", &ShowCycle);
    // The routine runs on the UI manager, which does not depend on a single window staying open.
    Gallery::Add(group, "Feast", [] { StartRoutine(UIManager::instance(), ShowFeast(barns)); });
    Gallery::Add(group, "Race", [] { StartRoutine(UIManager::instance(), ShowFeast(cartRace)); });
    Gallery::Add(group, "Ranking of a race", &ShowRace);
    Gallery::Add(group, "Achievements", &ShowAchievements);
});

}  // namespace
