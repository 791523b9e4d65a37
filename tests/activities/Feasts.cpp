/*
 * Checks how PlayerActivity keeps the feasts that the server lists, with their steps and badges.
 * The Feasts fixture supplies small tables, and Answer() hands over a list as the server would and
 * brings the badges up to date. What the player has seen is partly kept in the device settings, so
 * the fixture deletes those first. The last test checks in the open ranking window that a new day
 * fetches fresh ranks.
 */
#include "activities/races/UIEvent_Rank.h"
#include "data/rows/BuildingsRows.h"
#include "engine/system/Settings.h"
#include "events/ActivityEvents.h"
#include "events/SessionEvents.h"
#include "player/OfflineWindows.h"
#include "player/PlayerTest.h"
#include "player/activities/ActivityTimes.h"
#include "player/activities/PlayerActivity.h"
#include "social/ranking/RankManager.h"
#include "ui/badges/RedPointKinds.h"

namespace {

using Protocol::Data::sActivityObj;
using testing::ElementsAre;
using enum Protocol::eActivityStage;

constexpr std::int32_t barns = 68000001, race = 68000002, later = 68000003;

class Feasts : public PlayerTest {
protected:
    Feasts() {
        // Feast 1 has two steps, at 10 and 20 points, as conditions 1 and 3 share its group. Feast
        // 3 is declared in 2200, so it is never open here.
        SetTable<ActivityList>(
            "Pkey,DeclareDateYear,DeclareDateMonth,DeclareDateDay,StartDelay,EndDelay,ConditionGroup\n"
            "1,2020,1,1,60,3600,1\n2,2020,1,1,0,315360000,2\n3,2200,1,1,0,60,3\n");
        SetTable<ActivityCondition>("Pkey,ConditionGroup,Value\n1,1,10\n2,2,5\n3,1,20\n");
        SetTable<TutorialUnlockUi>("Pkey,RecordIndex\n1201,-1\n");
        // These keys outlive PlayerData::Reset(); left over from an earlier test, they would make
        // a new feast look seen.
        for (const char* key : {"activityCount", "activityID0"})
            Settings::Delete(key);
        PlayerData::Reset();
        badges.Reset();
        ZOREvent::Register<OnGetActivityData>(this, [this](const auto&) { ++answers; });
    }
    ~Feasts() override { badges.Reset(); }

    void Answer(const std::vector<sActivityObj>& all, std::int32_t version = 1) {
        feasts.SetActivityDataAndVersion(version, all);
        Settle();
    }
    void Settle() {
        // Loops until the queue is empty, because IsLit() reads a status that is right only after
        // all changes are processed.
        while (badges.GetChRedPointsCount() > 0)
            badges.ProcessChangedRedPoints();
    }
    static bool IsLit() { return RedPointMainUI::GetStatusForCall(MainUIType::Activity); }

    PlayerActivity& feasts = PlayerData::Of<PlayerActivity>();
    RedPointManager& badges = *RedPointManager::Instance();
    int answers = 0;
};

TEST_F(Feasts, TheListSaysWhichThereAre) {
    EXPECT_FALSE(PlayerActivity::ActivityOpen());
    Answer({{barns, Start, true}, {race, Close, true}, {later, Start, true}, {68000009, Start, true}});
    EXPECT_TRUE(PlayerActivity::ActivityOpen());
    // The closed feast and the id without a table row are dropped. The one from 2200 is kept but
    // not open, so the settings below list just one.
    EXPECT_EQ(feasts.Activities().size(), 2u);
    EXPECT_TRUE(feasts.GetPlayerActivitData(barns)->open);
    EXPECT_FALSE(feasts.GetPlayerActivitData(later)->open) << "it isn't announced yet";
    EXPECT_EQ(Settings::GetInt("activityCount"), 1);
    EXPECT_EQ(Settings::GetInt("activityID0"), barns);

    // False as the last value removes a feast, while one in Standby stays in the list.
    Answer({{barns, Start, false}, {race, Standby, true}});
    EXPECT_EQ(feasts.GetPlayerActivitData(barns), nullptr);
    EXPECT_EQ(feasts.GetPlayerActivitData(race)->stage, Standby);
    EXPECT_EQ(answers, 2);
    const ActivityTimes times(*GameDataManager::GetData<ActivityList>(barns, Key::Full));
    // 1577836800 is the start of 2020 in UTC. The end delay counts from the start, not from the
    // declaration, so both delays are added.
    EXPECT_EQ(times.end, 1577836800 + 60 + 3600);
}

TEST_F(Feasts, StepsAreReachedAndClaimed) {
    const std::int32_t first = 69000001, second = 69000003;
    Answer({{barns, Start, true}});
    // A score alone doesn't say which steps were claimed, so finish stays empty until the player's
    // data has come.
    feasts.UpdatePlayerActivityScore(barns, 12);
    EXPECT_FALSE(feasts.GetPlayerActivitData(barns)->finish);
    // The server reports the second step as claimed, and 77, which is no step of this feast, is
    // ignored. With 15 points the first step, at 10, can be claimed.
    feasts.SetPlayerActivityData(barns, {{second, 77}, 15});
    const PlayerActivityItemData& state = *feasts.GetPlayerActivitData(barns);
    EXPECT_THAT(*state.finish, ElementsAre(false, true));

    feasts.See(barns);
    Settle();
    EXPECT_TRUE(IsLit()) << "the first can be claimed";
    std::vector<std::int32_t> claimed;
    ZOREvent::Register<OnUpdateActivityConditionData>(
        this, [&](const auto& event) { claimed.push_back(event.conditionIdx); });
    feasts.UpdatePlayerActivityFinish(barns, first, true);
    // This step isn't among the feast's two, so finish is left alone. The event is still raised,
    // with index 2, one past the last, and listeners have to expect that.
    feasts.UpdatePlayerActivityFinish(barns, 69000002, true);  // of another feast
    Settle();
    EXPECT_THAT(claimed, ElementsAre(0, 2));
    EXPECT_THAT(*state.finish, ElementsAre(true, true));
    EXPECT_FALSE(IsLit());
}

TEST_F(Feasts, BadgesOutliveAnotherLoginAndGoWithTheirFeast) {
    Answer({{barns, Start, true}});
    EXPECT_TRUE(IsLit()) << "it is new";
    badges.Reset();
    Answer({{barns, Start, true}});
    EXPECT_TRUE(IsLit()) << "and still is, as after a change of language";
    feasts.See(barns);
    Answer({{barns, Start, true}});
    EXPECT_FALSE(IsLit()) << "it was seen";
    // Exactly 10 points reach the first step. The feast has been seen by now, so the badge below
    // can come from the waiting step alone.
    feasts.SetPlayerActivityData(barns, {{}, 10});
    badges.Reset();
    Answer({{barns, Start, true}});
    EXPECT_TRUE(IsLit()) << "a step waits, as before the login";
    Answer({{barns, Close, true}});
    EXPECT_FALSE(IsLit());

    PlayerData::Reset();
    Answer({{race, Start, true}});
    feasts.See(race);
    // Wipes what the player's data knew of the feast, so only the device settings can tell that it
    // was seen.
    PlayerData::Reset();
    Answer({{race, Start, true}});
    EXPECT_FALSE(IsLit()) << "the device remembers";
}

TEST_F(OfflineWindows, ARaceThatIsOpenShowsHowItHasEnded) {
    UIManager::OpenUI<UIEvent_Rank>(eRankType::Activity1, 40u, 1);
    Run(20);
    const RankInfo::Row before[] = {{900101, 7}};
    // Puts in a single row as if it had just arrived. The new day has to replace it at once,
    // however fresh it is.
    Rankings().SetRankData(eRankType::Activity1, 1, before, true);
    ZOREvent::Raise(OnNewDay{});
    Run(20);
    EXPECT_GT(Rankings().GetRankData(eRankType::Activity1).size(), 1u) << "though that had only just come";
    UIManager::CloseUI<UIEvent_Rank>();
}

}  // namespace
