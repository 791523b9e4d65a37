/*
 * Checks how achievements turn a count and a set of taken bits into stars, targets and rewards,
 * how the list is sorted, and how rewards are taken in the window. The first fixture feeds
 * PlayerAchievements from a small table of its own. The last test goes through the offline server
 * and UIAchievement instead.
 */
#include "activities/achievements/PlayerAchievements.h"
#include "activities/achievements/UIAchievement.h"
#include "activities/achievements/UIAchievementItem.h"
#include "player/OfflineWindows.h"
#include "player/PlayerTest.h"
#include "protocol/PacketIds.h"

namespace {

using testing::Contains;
using testing::ElementsAre;

class Achievements : public PlayerTest {
protected:
    Achievements() {
        SetTable<AchievementList>(
            "Pkey,ConditionCount01,ConditionCount02,ConditionCount03,ConditionCount04,ConditionCount05,"
            "Reward01,"
            "Reward02,Reward05\n"
            "1,10,50,0,0,0,101,102,0\n2,0,0,0,0,0,0,0,0\n3,1,2,3,4,5,101,102,105\n4,9,0,0,0,0,101,0,0\n"
            "5,9,0,0,0,0,101,0,0\n");
        PlayerData::Reset();
    }

    // Feeds one achievement as the server would and returns its entry in the list. The row must be
    // in the table above, since the search has no other end.
    const AchievementData& Tell(std::uint32_t row, std::uint32_t count, std::uint16_t taken) {
        achievements.UpdateAchievementData({67'000'000 + row, count, 0, taken});
        for (std::int32_t i = 0;; ++i)
            if (const AchievementData* one = achievements.GetPlayerAchievementData(i);
                one->configData.Pkey == static_cast<std::int32_t>(67'000'000 + row))
                return *one;
    }

    PlayerAchievements& achievements = PlayerData::Of<PlayerAchievements>();
};

TEST_F(Achievements, EachStarHasACountAndAReward) {
    struct Case {
        std::uint32_t row, count;
        std::uint16_t taken;
        std::int32_t stars, target, reward;
        bool canTake, isFinished;
    };
    // Stars count the taken bits from the lowest up to the first gap, so 0b101 gives one star. The
    // target is then that of the next star: with one taken in row 1 it is 50 and the reward 102,
    // so a count of 12 can't take it and 60 can. With 0b11 and a count of 12 no star is left, but
    // the achievement isn't finished, as 50 was not reached. Row 2 has no counts and is finished
    // from the start.
    for (const Case& expected : {Case{1, 9, 0b0, 0, 10, 101, false, false},
                                 {1, 12, 0b0, 0, 10, 101, true, false},
                                 {1, 12, 0b1, 1, 50, 102, false, false},
                                 {1, 60, 0b1, 1, 50, 102, true, false},
                                 {1, 60, 0b11, 2, 50, 0, false, true},
                                 {1, 12, 0b11, 2, 50, 0, false, false},
                                 {1, 60, 0b101, 1, 50, 102, true, false},
                                 {2, 5, 0b0, 0, 0, 0, false, true},
                                 {3, 9, 0b11111, 5, 5, 105, false, true}}) {
        const AchievementData& one = Tell(expected.row, expected.count, expected.taken);
        SCOPED_TRACE(fmt::format("{} {} {}", expected.row, expected.count, expected.taken));
        EXPECT_EQ(one.curStarCount, expected.stars);
        EXPECT_EQ(one.curTotalCount, expected.target);
        EXPECT_EQ(one.rewardID, expected.reward);
        EXPECT_EQ(one.isStateReceive, expected.canTake);
        EXPECT_EQ(one.IsFinished(), expected.isFinished);
    }
}

TEST_F(Achievements, WhatCanBeTakenComesFirst) {
    Tell(2, 0, 0);  // finished
    Tell(1, 12, 0);
    Tell(4, 9, 0);
    achievements.SortAchievementList();
    std::vector<std::int32_t> order;
    for (std::int32_t i = 0; i < achievements.GetPlayerAchievementCount(); ++i)
        order.push_back(achievements.GetPlayerAchievementData(i)->configData.Pkey % 1000);
    // 4 and 1 have reached their next count, 3 and 5 have not, and 2 is finished and goes last.
    // Rows that were never told of are in the list too.
    EXPECT_THAT(order, ElementsAre(4, 1, 3, 5, 2));
}

using Stars = OfflineWindows;

TEST_F(Stars, AreTakenWhenThereIsRoom) {
    ZORProtocol::Send(Protocol::Outer::Achievement::ePacketId::Q_GetAchievement, std::uint32_t{0});
    Do("deed 904 0 500");  // watering, whose third star brings money alone
    Run();
    UIManager::OpenUI<UIAchievement>();
    Run(30);
    const std::uint32_t coins = Coins();
    // The second tap comes before the first has been answered by Run(), so it must not take the
    // next star as well.
    const auto press = [] {
        for (const auto* row : In<UIAchievement>().GetAllBelow<UIAchievementItem>())
            if (row->object->FindDeep("tittleText")->Get<Text>()->GetText() == "Rainmaker")
                for (int taps = 0; taps < 2; ++taps)  // one star, though the finger goes on
                    Look::Press(*row->object, "Take");
        Run();
    };
    press();
    EXPECT_EQ(Coins(), coins + 50);
    press();
    press();
    // The second and third stars bring 150 and 400. Had a double tap taken two stars, the first
    // sum of 50 would already be wrong.
    EXPECT_EQ(Coins(), coins + 50 + 150 + 400);
    EXPECT_THAT(Seen<UIAchievement>(), Contains("Taken"));
}

}  // namespace
