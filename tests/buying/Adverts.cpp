/*
 * Checks rewarded adverts against the offline game: how often they are offered in a day, what
 * watching one gives and when it counts. The fixture sets up its own table before the player's
 * adverts are initialised from it, and then asks for the day's counts. Watch shows an advert and
 * runs on until it has counted, while the last two tests call the manager themselves to look at
 * the time between.
 */
#include "buying/adverts/AdMobManager.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "farm/plots/FarmlandData.h"
#include "player/OfflineWindows.h"
#include "player/reward/UIQuantityReward.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIScreenBlock.h"

namespace {

using testing::Contains;
using enum eAdType;

class Adverts : public OfflineWindows {
protected:
    Adverts() {
        SetTable<AdSettingList>(
            "Pkey,DailyCount,RewardId,AndId\n1,0,17000071,a\n2,3,0,b\n4,2,17000074,c\n6,1,0,d\n7,-1,0,e\n");
        PlayerData::Of<PlayerAds>().initAdMob();
        Ask();
    }
    // The flag is static and one test switches it off, so it has to be set again for whatever runs
    // next.
    ~Adverts() override { PlayerAds::SetAdMobFlag(true); }

    static void Ask() {
        ZORProtocol::Request_Q_Ad();
        Run();
    }
    static bool IsOffered(eAdType type) { return PlayerData::Of<PlayerAds>().CheckAdMobAllCondition(type); }
    static void Watch(eAdType type) {
        AdMobManager::Instance().ShowRewardedAd(type);
        Run();
    }
    static std::uint32_t Watched(eAdType type) {
        return PlayerData::Of<PlayerAds>().GetAdMobData(type)->UseCount;
    }
};

TEST_F(Adverts, AreOfferedSoOftenADay) {
    EXPECT_TRUE(IsOffered(Order));
    EXPECT_FALSE(IsOffered(OrderDouble)) << "such adverts are never loaded";
    EXPECT_FALSE(IsOffered(TradeInsurance)) << "never";
    EXPECT_FALSE(IsOffered(PersonalCheckIn)) << "without a row";

    const std::int32_t pies = Count(pie);
    Watch(NpcReward);
    EXPECT_EQ(Count(pie), pies + 1);
    EXPECT_TRUE(UIManager::IsShow<UIQuantityReward>());
    EXPECT_TRUE(IsOffered(NpcReward));
    Watch(NpcReward);
    EXPECT_EQ(Watched(NpcReward), 2u);
    EXPECT_FALSE(IsOffered(NpcReward));
    // The table allows two a day, so the third try gives no pie and only brings up a message.
    Watch(NpcReward);
    EXPECT_THAT(Seen<UIConfirmBox>(), Contains("There are no adverts now."));
    EXPECT_EQ(Count(pie), pies + 2);

    Do("day 1");
    Ask();
    EXPECT_TRUE(IsOffered(NpcReward)) << "another day, another pie";
    Do("day 0");
    PlayerAds::SetAdMobFlag(false);
    EXPECT_FALSE(IsOffered(Order));
}

TEST_F(Adverts, SeedsComeForTheCropThatWasAskedFor) {
    // The reward follows the crop noted here: row 2 brings carrot seeds. The note is used up by it
    // and goes back to 0.
    PlayerData::Of<FarmlandData>().PKeyPlant = TableTool<FarmProductList>::MakeFullID(2);
    const std::int32_t carrotSeed = 15001002, had = Count(carrotSeed);
    Watch(SeedSupply);
    EXPECT_EQ(Count(carrotSeed), had + 1);
    EXPECT_EQ(PlayerData::Of<FarmlandData>().PKeyPlant, 0);
    EXPECT_FALSE(IsOffered(SeedSupply));
}

TEST_F(Adverts, TheNextOneWaitsUntilThisOneHasCounted) {
    AdMobManager::Instance().ShowRewardedAd(NpcReward);
    RunFrames();
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>());
    Run();
    EXPECT_EQ(Watched(NpcReward), 1u);
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());
}

TEST_F(Adverts, WhatWasEarnedOutlastsADayThatBeginsMeanwhile) {
    const std::int32_t pies = Count(pie);
    AdMobManager::Instance().ShowRewardedAd(NpcReward);
    // This message comes in while the advert is still running, and the reward must not be lost
    // with the old counts.
    Tell(6053, Protocol::eErrorId::Success);
    Run();
    EXPECT_EQ(Count(pie), pies + 1);
    EXPECT_TRUE(IsOffered(NpcReward)) << "then all are loaded anew";
}

}  // namespace
