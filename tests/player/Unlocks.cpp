/*
 * Checks how unlock flags are stored, how steps of a chain follow each other, and what a step asks
 * of the player. Flags arrive as words of bits with an announced count. UnlockService walks a
 * chain by reading those flags until it meets a locked step, while the conditions of a step are
 * read from the profile, the quests, the money and the backpack. The tests fill the tables first
 * and then change the player's state through the shared PlayerData, so the order within a test
 * matters.
 */
#include "data/rows/BuildingsRows.h"
#include "data/rows/QuestsRows.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/PlayerTest.h"
#include "player/progress/PlayerQuests.h"
#include "player/unlock/PlayerUnlocks.h"
#include "player/unlock/UnlockService.h"

namespace {

using testing::ElementsAre;

class Unlocks : public PlayerTest {
protected:
    PlayerUnlocks& unlocks = PlayerData::Of<PlayerUnlocks>();
};

TEST_F(Unlocks, AreFlagsByNumber) {
    EXPECT_FALSE(unlocks.GetSingleUnlockFlag(0));
    EXPECT_TRUE(log.empty()) << "nothing is known yet";
    unlocks.SetSingleUnlockFlag(0, true);
    EXPECT_FALSE(unlocks.GetSingleUnlockFlag(0)) << "the whole set is still to come";
    TakeLog();

    // 0x5 sets flags 0 and 2. A single word was sent for 70 flags: those without a word are off
    // but can be set, up to 69. Reading 70 or setting -1 changes nothing and is logged.
    unlocks.SetAllUnlockFlags({0x5}, 70);
    EXPECT_TRUE(unlocks.GetSingleUnlockFlag(0) && !unlocks.GetSingleUnlockFlag(1) &&
                unlocks.GetSingleUnlockFlag(2));
    unlocks.SetSingleUnlockFlag(69, true);
    EXPECT_TRUE(unlocks.GetSingleUnlockFlag(69));
    EXPECT_FALSE(unlocks.GetSingleUnlockFlag(70));
    unlocks.SetSingleUnlockFlag(-1, true);
    EXPECT_THAT(TakeLog(), ElementsAre("UnlockFlags does not contain index 70",
                                       "UnlockFlags does not contain index -1"));

    // Two 64-bit words reach to flag 127, so that one can be read although only 70 were announced.
    // With no words at all, the announced ten are there and off.
    unlocks.SetAllUnlockFlags({0x1, 0x0}, 70);
    EXPECT_FALSE(unlocks.GetSingleUnlockFlag(127));
    unlocks.SetAllUnlockFlags({}, 10);
    EXPECT_FALSE(unlocks.GetSingleUnlockFlag(0) || unlocks.GetSingleUnlockFlag(9));
    EXPECT_TRUE(log.empty()) << "words may bring more flags than were announced";
}

TEST_F(Unlocks, FollowEachOther) {
    SetTable<UnlockResourseList>(
        "Pkey,UnlockFlag,Nextstep\n1,1,39000002\n2,2,39000003\n3,3,0\n4,1,39000005\n5,2,39000004\n6,1,"
        "39000099\n");
    // Flags 1 and 2 are on. From step 1 the walk passes step 2 and stops at step 3, whose flag 3
    // is off. Once that is on, Nextstep 0 ends the chain and the progress is 0. Steps 4 and 5
    // point at each other with both flags on, so the walk has to notice that it is going round.
    unlocks.SetAllUnlockFlags({0b0110}, 64);
    EXPECT_EQ(UnlockService::GetNowUnlockProgress(39000001), 39000003);
    EXPECT_FALSE(UnlockService::IsUnlockProgressMax(39000001));
    unlocks.SetSingleUnlockFlag(3, true);
    EXPECT_EQ(UnlockService::GetNowUnlockProgress(39000001), 0);
    EXPECT_TRUE(UnlockService::IsUnlockProgressMax(39000001));
    EXPECT_TRUE(UnlockService::IsUnlockProgressMax(39000004)) << "a chain that leads into itself ends";
    EXPECT_EQ(UnlockService::GetNowUnlockProgress(39000006), 39000099) << "a missing step is locked";
}

TEST_F(Unlocks, AskForLevelQuestCoinsAndItems) {
    SetTable<QuestList>("Pkey,QuestFlag\n1,7\n");
    const std::int32_t quest = TableTool<QuestList>::MakeFullID(1);
    // Step 1 wants level 10, the quest, 100 coins and 5 of item 15000001; the pair 0;9 names no
    // item and asks for nothing.
    SetTable<UnlockResourseList>(
        fmt::format("Pkey,RequireLevel,Quest,Coin,Item01,Item02\n1,10,{},100,15000001;5,0;9\n2,0,{},0,,\n",
                    quest, quest + 50));
    const auto ready = [] { return UnlockService::IsReachUnlockConditions(39000001); };
    auto& profile = PlayerData::Of<PlayerProfile>();
    EXPECT_TRUE(UnlockService::IsReachUnlockConditions(39000002)) << "a quest that there isn't";
    profile.data.Level = 10;
    PlayerData::Of<PlayerQuests>().m_allQuestFlags = FlagSet({1 << 7}, 64);
    PlayerData::Of<PlayerMoney>().currency.Coin = 100;
    items.Of(Protocol::eItemType::Backpack).SetSingleItem(wheat, 5);
    EXPECT_TRUE(ready());

    // From here one condition at a time falls just short while those already tried are put back,
    // so each refusal has a single cause.
    profile.data.Level = 9;
    EXPECT_FALSE(ready());
    profile.data.Level = 11;
    PlayerData::Of<PlayerQuests>().m_allQuestFlags.Set(7, false);
    EXPECT_FALSE(ready());
    PlayerData::Of<PlayerQuests>().m_allQuestFlags.Set(7, true);
    PlayerData::Of<PlayerMoney>().currency.Coin = 99;
    EXPECT_FALSE(ready());
    PlayerData::Of<PlayerMoney>().currency.Coin = 101;
    items.Of(Protocol::eItemType::Backpack).SetSingleItem(wheat, 4);
    EXPECT_FALSE(ready());
}

}  // namespace
