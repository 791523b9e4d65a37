/*
 * Plays the VIP feature through the client's own requests, commands and windows, then reads the
 * outcome from the player's record, the badge, the texts on screen and the prompts. Answers arrive
 * only as frames run, so a request or command needs a Run before its effect can be checked. The
 * fixture asks for the VIP record before each test body and keeps one reference to it. Tests that
 * move the day set it back to 0 as their last step, so that the shift doesn't outlast them.
 */
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "player/OfflineWindows.h"
#include "player/progress/PlayerBuffs.h"
#include "shop/vip/PlayerVip.h"
#include "shop/vip/UIVIP.h"
#include "shop/vip/VipRequests.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using testing::Contains;
using testing::Not;

class Vip : public OfflineWindows {
protected:
    Vip() {
        PlayerVip::VipInfoUpdate();
        Run();
    }
    static bool IsLit() { return RedPointMainUI::GetStatusForCall(MainUIType::Vip); }
    static void TakePoints() {
        ZORProtocol::Vip_Q_RewardVipPoint();
        Run(4);
    }
    // A reference, bound before the constructor's body sends its request, so it shows whatever
    // later answers change.
    const PlayerVip& vip = PlayerData::Of<PlayerVip>();
};

TEST_F(Vip, EachDayBringsPointsAndAGift) {
    EXPECT_TRUE(IsLit());
    const std::uint32_t coins = Coins();
    // Only the first taking counts: the points stay at 5 and the second one brings the prompt.
    TakePoints();
    TakePoints();
    EXPECT_EQ(vip.VipInfo().vipPoint, 5u);
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("Not yet."));
    ZORProtocol::Vip_Q_RewardDaily();
    Run(4);
    EXPECT_EQ(Coins(), coins + 20);
    EXPECT_FALSE(IsLit()) << "level 0 has no pack to buy";

    // The third day in a row brings more; after a day away it begins anew.
    for (const auto& [day, inARow, points] : {std::array{1u, 2u, 10u}, {2u, 3u, 20u}, {4u, 1u, 25u}}) {
        // From 5 points, day 1 adds 5 (10) and day 2, the third in a row, adds 10 (20). Day 3 is
        // missed, so day 4 counts as the first again and adds 5 (25).
        Do(fmt::format("day {}", day));
        TakePoints();
        EXPECT_EQ(vip.VipInfo().contLoginDay, inARow);
        EXPECT_EQ(vip.VipInfo().vipPoint, points);
    }
    Do("day 0");
}

TEST_F(Vip, TheOpenWindowShowsWhatTheNextDayBrings) {
    ZORProtocol::Vip_Q_RewardDaily();  // and not today's points
    Run(4);
    UIManager::OpenUI<UIVIP>();
    Run();
    // Looked up once and kept, because this same mark must light up while the window stays open.
    const Object* mark = In<UIVIP>().FindDeep("VipRankFreeGiftFX");
    EXPECT_FALSE(mark->IsShownItself());
    EXPECT_THAT(Seen<UIVIP>(), Contains("Day 1 in a row"));
    Do("day 1");
    // Raised after the day has changed, so that the window reads the new day. The row grows to 2
    // although the first day's points were never taken.
    ZOREvent::Raise(OnNewDay{});
    Run();
    EXPECT_TRUE(mark->IsShownItself());
    EXPECT_THAT(Seen<UIVIP>(), Contains("Day 2 in a row"));
    Do("day 0");
}

TEST_F(Vip, LevelsBringBonuses) {
    Do("vippoints 100");
    Run();
    EXPECT_EQ(vip.VIP(), 3u);
    EXPECT_TRUE(vip.CheckHaveBuffByVipTable(static_cast<std::int32_t>(eBuffType::Buff_FarmCountLimit)));
    EXPECT_FALSE(vip.CheckHaveBuffByVipTable(static_cast<std::int32_t>(eBuffType::Buff_OrderRewardCoin)));
    // The bonus follows the level, 2 at level 3 and 4 at level 8, so a rise in level must reach
    // PlayerBuffs too.
    EXPECT_EQ(PlayerData::Of<PlayerBuffs>().GetBuffIntValue(eBuffType::Buff_FarmCountLimit), 2);
    EXPECT_TRUE(IsLit()) << "three packs are waiting";

    Do("vippoints 100000");
    Run();
    EXPECT_EQ(vip.VIP(), 8u);
    EXPECT_EQ(PlayerData::Of<PlayerBuffs>().GetBuffIntValue(eBuffType::Buff_FarmCountLimit), 4);
    UIManager::OpenUI<UIVIP>();
    Run();
    EXPECT_THAT(Seen<UIVIP>(), Contains("Highest level"));
    Press<UIVIP>("Take today's points");
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("You have reached the highest level."));
}

TEST_F(Vip, SaysWhyNoMorePointsAreTaken) {
    Do("vippoints 100000");
    Run();
    Do("additem 5351");  // a clover leaf, which is used at once
    Run(6);
    // The leaf stays in the bag: at the highest level its use is refused, not wasted.
    EXPECT_EQ(Count(15005351), 1);
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("You have reached the highest level."));
}

TEST_F(Vip, AStandingBeyondTheTablesHarmsNobody) {
    Protocol::Outer::VipInfo::N_Information odd{.vip = 4'000'000'000, .hasBuyStatus = ~0ull};
    // About 9.2e15, the largest number that still fits a signed 64-bit integer when multiplied by
    // 1000. The level above is likewise too large for a signed 32-bit integer.
    odd.canRewardDailyTime = odd.canRewardVipPointTime = ~0ull / 2000;
    Tell(16407, odd);
    Run();
    EXPECT_FALSE(IsLit());
    // The bits of hasBuyStatus run from 0 to 63 and all are set, so 64 must be turned down by its
    // range.
    EXPECT_FALSE(vip.VipBuyGiftPurchased(64));
    EXPECT_FALSE(vip.CheckHaveBuffByVipTable(1));
    UIManager::OpenUI<UIVIP>();
    Run();
    EXPECT_TRUE(UIManager::IsShow<UIVIP>());
}

TEST_F(Vip, PagesShowWhatEachLevelBrings) {
    Do("vippoints 10");
    UIManager::OpenUI<UIVIP>();
    Run();
    const auto turn = [](const char* button) {
        In<UIVIP>().FindDeep(button)->template Get<Button>()->click();
        Run(2);
    };
    EXPECT_THAT(Seen<UIVIP>(), Contains("$0.99"));
    turn("RightPageBtn");
    EXPECT_THAT(Seen<UIVIP>(), Contains("At VIP 2"));
    EXPECT_THAT(Seen<UIVIP>(), Contains("From VIP 2 on"));
    // Two steps back lead from page 2 to page 0, the first one, where the left button disappears.
    turn("LeftPageBtn");
    turn("LeftPageBtn");
    EXPECT_THAT(Seen<UIVIP>(), Not(Contains("Once"))) << "level 0 has no pack";
    EXPECT_FALSE(In<UIVIP>().FindDeep("LeftPageBtn")->IsShown());

    // Clover is used as soon as it is bought.
    Press<UIVIP>("More points");
    Press<UIVIP>("50");
    Press<UIConfirmBox>("50");
    Run();
    // 100 is the total at which LevelsBringBonuses reads level 3.
    EXPECT_THAT(Seen<UIVIP>(), Contains("70/100"));
}

}  // namespace
