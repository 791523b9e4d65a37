// What the client knows of the player, and how it forgets it.

#include "buying/adverts/PlayerAds.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/life/Signal.h"
#include "events/PlayerEvents.h"
#include "events/SessionEvents.h"
#include "player/PlayerMoney.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/PlayerTest.h"
#include "player/caravans/PlayerTrade.h"
#include "player/cards/FriendshipPoints.h"
#include "player/cards/PlayerLikes.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/FixedEvents.h"
#include "player/progress/PlayerBuffs.h"
#include "player/progress/PlayerTools.h"
#include "quests/orders/PlayerOrders.h"
#include "shop/vip/PlayerVip.h"
#include "social/friends/GuestCounts.h"

namespace {

using Protocol::eCurrencyType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class PlayerState : public PlayerTest {};

// A state type made up for the next test. PlayerData sets it up on first use, and Init has run by
// then: the test finds 100 pages where the member's own default is 0.
struct Diary {
    int pages = 0;
    std::vector<int> entries;
    Signal<int> written;
    void Init() { pages = 100; }
};

// The three kinds of member fare differently when the player changes: plain values go back to what
// Init leaves, the list is emptied, and the signal keeps its listeners.
TEST_F(PlayerState, IsForgottenInPlaceWhenAnotherPlayerComes) {
    Diary& diary = PlayerData::Of<Diary>();
    EXPECT_EQ(diary.pages, 100);
    int heard = 0;
    diary.written.Add({this, [&](int page) { heard = page; }});

    // The first entry makes player 1 the known one before anything is written. Without it, the
    // second call couldn't show that a returning player keeps their data.
    PlayerData::EnterGame(1);
    diary.entries = {1, 2};
    diary.pages = 98;
    PlayerData::EnterGame(1);
    EXPECT_THAT(diary.entries, ElementsAre(1, 2)) << "the same player comes back";

    PlayerData::EnterGame(2);
    // The address must not change. Code that took a reference once, like `diary` here, goes on
    // using it after another player has come.
    EXPECT_EQ(&PlayerData::Of<Diary>(), &diary);
    EXPECT_THAT(diary.entries, IsEmpty());
    EXPECT_EQ(diary.pages, 100);
    // The listener was added before player 1 entered and still hears the 7, so whoever listens to
    // player data needn't sign up again for each player.
    diary.written(7);
    EXPECT_EQ(heard, 7);
}

TEST_F(PlayerState, KnowsTheHighestLevelAndWhatIsTurnedOn) {
    // The row with the highest level stands in the middle, so taking the last row would give 7
    // instead of 60. The reset comes after the table so that the profile is set up from these
    // rows.
    SetTable<LevelList>("Pkey,LevelExp\n1,10\n60,10\n7,10\n");
    PlayerData::Reset();
    EXPECT_EQ(PlayerData::Of<PlayerProfile>().PlayerMaxLevel, 60u);

    using Protocol::eTurnOnFeatureType;
    Protocol::Data::PlayerData data;
    // Flags are counted through 32-bit words, lowest bit first. {2, 0} has bit 1 of the first word
    // set, and {0, 1} has bit 0 of the second, which is flag 32. Flag 200 lies past both words and
    // reads as off.
    data.FlagData = {2, 0};
    EXPECT_TRUE(data.IsTurnedOn(eTurnOnFeatureType::PersonalCheckIn));
    EXPECT_FALSE(data.IsTurnedOn(eTurnOnFeatureType::DailyCheckIn));
    data.FlagData = {0, 1};
    EXPECT_TRUE(data.IsTurnedOn(eTurnOnFeatureType{32}));
    EXPECT_FALSE(data.IsTurnedOn(eTurnOnFeatureType{200}));
}

// Progress is Exp divided by the LevelExp of the level's row, at most 1: 5 of 10 gives 0.5, and 20
// of 10 stays at 1. Level 2 asks for 0, which counts as full rather than being divided by. Level 3
// has no row and therefore no progress at all.
TEST_F(PlayerState, TheBarOfTheLastLevelIsFull) {
    SetTable<LevelList>("Pkey,LevelExp\n1,10\n2,0\n");
    auto& profile = PlayerData::Of<PlayerProfile>();
    const auto progress = [&](std::uint32_t level, std::uint32_t exp) {
        profile.data.Level = level;
        profile.data.Exp = exp;
        return profile.LevelProgress();
    };
    EXPECT_EQ(progress(1, 5), 0.5f);
    EXPECT_EQ(progress(1, 20), 1.0f);
    EXPECT_EQ(progress(2, 0), 1.0f);
    EXPECT_EQ(progress(3, 0), std::nullopt);
}

TEST_F(PlayerState, MoneyPaysPricesUpToItsLimits) {
    auto& money = PlayerData::Of<PlayerMoney>();
    money.currency.Coin = 100'000'000;
    money.currency.TradeGrass = 500;
    // Paying the exact amount in hand is allowed, and a price of 0 needs no money. A negative
    // price is refused. TradeGrass is refused although 500 are there, because this check doesn't
    // handle that currency; it logs that, as it does for the unknown number 9, even at price 0.
    EXPECT_TRUE(money.HasEnoughCurrency(eCurrencyType::Coin, 100'000'000));
    EXPECT_TRUE(money.HasEnoughCurrency(eCurrencyType::WhiteGem, 0));
    EXPECT_FALSE(money.HasEnoughCurrency(eCurrencyType::Cash, 1));
    EXPECT_FALSE(money.HasEnoughCurrency(eCurrencyType::Coin, -1));
    EXPECT_FALSE(money.HasEnoughCurrency(eCurrencyType::TradeGrass, 1));
    EXPECT_FALSE(money.HasEnoughCurrency(eCurrencyType{9}, 0));
    EXPECT_THAT(TakeLog(), ElementsAre("例外的幣別：TradeGrass", "例外的幣別：9"));

    // Here the question is whether more still fits. Coins may reach 100,000,000 but not pass it,
    // so one more fits on 99,999,999. TradeGrass goes further: 500 + 999,999,500 makes exactly
    // 1,000,000,000. A currency without a limit in this check is refused and logged.
    EXPECT_FALSE(money.checkItemCanChangeCurrency(eCurrencyType::Coin, 1));
    money.currency.Coin = 99'999'999;
    EXPECT_TRUE(money.checkItemCanChangeCurrency(eCurrencyType::Coin, 1));
    EXPECT_TRUE(money.checkItemCanChangeCurrency(eCurrencyType::TradeGrass, 999'999'500));
    EXPECT_FALSE(money.checkItemCanChangeCurrency(eCurrencyType::WhiteGem, 1));
    EXPECT_THAT(TakeLog(), ElementsAre("where this new type need to change!! currencyType : WhiteGem"));
}

TEST_F(PlayerState, MoneyTellsOfTheOneCurrencyThenOfAny) {
    auto& money = PlayerData::Of<PlayerMoney>();
    std::vector<std::string> heard;
    // The listener reads the money itself besides the event. The (5) in the expected text shows
    // that the new amount is already stored when the event is raised.
    ZOREvent::Register<OnCouponChanged>(this, [&](const OnCouponChanged& event) {
        heard.push_back(
            fmt::format("coupons {} -> {} ({})", event.OldCoupon, event.NewCoupon, money.currency.Coupon));
    });
    ZOREvent::Register<OnAnyCurrencyChanged>(this, [&](const OnAnyCurrencyChanged& event) {
        heard.push_back(
            fmt::format("{} {} -> {}", TextOf(event.CurrencyType), event.OldValue, event.NewValue));
    });
    money.SetCurrency(eCurrencyType::Coupon, 5);
    // Setting the same amount again still raises both events, with equal old and new values.
    // Listeners mustn't take an event as proof of a change.
    money.SetCurrency(eCurrencyType::Coupon, 5);
    money.SetCurrency(eCurrencyType{9}, 5);
    EXPECT_THAT(heard,
                ElementsAre("coupons 0 -> 5 (5)", "Coupon 0 -> 5", "coupons 5 -> 5 (5)", "Coupon 5 -> 5"));
    EXPECT_THAT(log, ElementsAre("例外的貨幣類型：9"));
}

TEST_F(PlayerState, BonusesCountInTheirOwnScale) {
    auto& buffs = PlayerData::Of<PlayerBuffs>();
    // `sent` is the raw number and `value` what GetBuffIntValue makes of it. Depending on the type
    // it is divided by 10 (155 gives 15), by 100 (250 gives 2) or left alone (3 stays 3), and the
    // rest is cut off. Buff_Max and None have no scale and give 0.
    const struct {
        eBuffType type;
        std::int32_t sent, value;
    } cases[] = {{eBuffType::Buff_HorseSpeedUp, 155, 15},
                 {eBuffType::Buff_CollectSpirtRate, 250, 2},
                 {eBuffType::Buff_TradeTeamNum, 3, 3},
                 {eBuffType::Buff_HorseDistUpSwamp, 19, 1},
                 {eBuffType::Buff_AbortOrderCDDown, 100, 10},
                 {eBuffType::Buff_Max, 7, 0},
                 {eBuffType::None, 7, 0}};
    for (const auto& [type, sent, value] : cases) {
        EXPECT_EQ(buffs.GetBuffIntValue(type), 0) << TextOf(type);
        // An absent bonus is 0 as a value but -1 in its raw form, so only the raw form tells
        // absence from a small bonus that was cut down to 0.
        EXPECT_EQ(buffs.GetBuffValueOrg(type), -1);
        buffs.AddBuff(type, sent);
        EXPECT_EQ(buffs.GetBuffIntValue(type), value) << TextOf(type);
        EXPECT_EQ(buffs.GetBuffValueOrg(type), sent);
    }
    // A bonus sent as 0 counts as not being there, although AddBuff was called for it.
    buffs.AddBuff(eBuffType::Buff_FarmCountLimit, 0);
    EXPECT_FALSE(buffs.CheckHaveBuffByServer(eBuffType::Buff_FarmCountLimit));
    buffs.CleanBuff();
    EXPECT_FALSE(buffs.CheckHaveBuffByServer(eBuffType::Buff_TradeTeamNum));
}

TEST_F(PlayerState, BonusesDescribeThemselves) {
    // Rows 1 and 3 both describe type 7. The earlier one wins and the later one is logged, which
    // is why the name below is 91 and not 94.
    SetTable<BuffType>(
        "Pkey,Type,NameId,DescriptionId,Icon\n"
        "1,7,91,1800006,Icon/horse\n"
        "2,3,92,93,\n"
        "3,7,94,95,\n");
    SetTable<BuffList>("Pkey,Type,TypeValue\n1,7,25;9\n2,3,\n3,6,1\n4,7,\n");
    PlayerData::Reset();
    auto& buffs = PlayerData::Of<PlayerBuffs>();
    // The full key of row 0, so that adding a row's number gives that row's full key.
    const std::int32_t table = TableTool<BuffList>::MakeFullID(0);
    EXPECT_THAT(TakeLog(), Contains(fmt::format("BuffType {} has the type 7 of an earlier row",
                                                TableTool<BuffType>::MakeFullID(3))));

    EXPECT_EQ(buffs.GetBuffName(eBuffType::Buff_HorseSpeedUp), "91") << "a missing text shows its number";
    EXPECT_EQ(buffs.GetBuffIconAddress(eBuffType::Buff_HorseSpeedUp), "Icon/horse");
    EXPECT_EQ(buffs.GetBuffDescriptionByPkey(table + 2), "93");
    // There is no row 9 in BuffList, so the description is empty. The log is emptied next so that
    // it holds just the lines of the two calls that follow.
    EXPECT_EQ(buffs.GetBuffDescriptionByPkey(table + 9), "");
    TakeLog();
    // Row 3 exists but has type 6, Buff_TradeTeamNum, for which BuffType has no row. Asking by key
    // and asking by type both end in an empty text and the same log line.
    EXPECT_EQ(buffs.GetBuffDescriptionByPkey(table + 3), "") << "a type that the tables don't know";
    EXPECT_EQ(buffs.GetBuffName(eBuffType::Buff_TradeTeamNum), "");
    EXPECT_THAT(TakeLog(), ElementsAre("BuffType has no type Buff_TradeTeamNum",
                                       "BuffType has no type Buff_TradeTeamNum"));
}

TEST_F(PlayerState, ActionPointsComeBackWithTime) {
    // Row 45 is the number up to which points come back, row 46 the seconds that each one takes.
    SetTable<VariableIntegerint>("Pkey,Value\n45,10\n46,300\n");
    auto& points = PlayerData::Of<ActionPoints>();
    constexpr std::uint64_t start = 1'000'000;
    const struct {
        std::uint32_t points;
        std::int32_t buff;
        std::uint64_t seconds;
        std::int32_t now;
        std::int64_t remain;
    } cases[] = {
        {5, 0, 299, 5, 1},     {5, 0, 300, 6, 300},
        {5, 60, 240, 6, 240},  {8, 0, 1510, 10, 290},  // full, and time goes on
        {12, 0, 650, 12, 250},                         // more than full
        {5, 300, 9999, 5, 0},                          // a period of nothing restores nothing
    };
    int heard = 0;
    ZOREvent::Register<OnActionPtChanged>(this, [&](const auto&) { ++heard; });
    for (const auto& one : cases) {
        PlayerData::Of<PlayerBuffs>().AddBuff(eBuffType::Buff_ActionPtRestoreSec, one.buff);
        points.UpdateActionPtInfo({one.points, start}, start);
        EXPECT_EQ(points.ActionPt(start + one.seconds), one.now);
        EXPECT_EQ(points.ActionPtRemainTime(start + one.seconds), one.remain);
    }
    EXPECT_EQ(heard, 6 + 4);
    // A recover time of 0 is logged, yet the number of points that came with it is still taken
    // over.
    points.UpdateActionPtInfo({3, 0}, start);
    EXPECT_THAT(log, Contains("UpdateActionPtInfo lastRecoverTime == 0..."));
    EXPECT_EQ(points.ActionPt(start), 3);
}

TEST_F(PlayerState, WhatIsCountedByTheDayBeginsAnew) {
    SetTable<AdSettingList>("Pkey,DailyCount\n1,5\n");
    SetTable<VariableIntegerint>("Pkey,Value\n67,3\n69,2\n");
    PlayerData::Reset();
    auto& adverts = PlayerData::Of<PlayerAds>();
    auto& orders = PlayerData::Of<PlayerOrders>();
    auto& likes = PlayerData::Of<PlayerLikes>();
    auto& guest = PlayerData::Of<GuestCounts>();
    auto& points = PlayerData::Of<FriendshipPoints>();
    // Each count gets a value other than its fresh one before the day ends; otherwise the checks
    // below would pass without anything being cleared.
    adverts.UpdateTargetAdModCount(eAdType::Order, 5);
    orders.m_dailyOrderCount = orders.m_helpTimes = 4;
    likes.likePush.TodayAtk = {7, 8};
    likes.likePush.Atk = {7, 8};
    guest.SetGuestCount(Protocol::eHelpActionType::Harvest, 6);
    points.friendShipPt = {.TotalPt = 90, .TodayPt = 30};
    ZOREvent::Raise(OnDayOver{});
    EXPECT_EQ(adverts.GetAdMobData(eAdType::Order)->UseCount, 0u);
    EXPECT_EQ(orders.m_dailyOrderCount + orders.m_helpTimes, 0);
    EXPECT_EQ(likes.GivenToday(), 0);
    EXPECT_EQ(likes.likePush.Atk[0], 7u) << "of all days";
    EXPECT_EQ(guest.GetGuestCount(Protocol::eHelpActionType::Harvest), 0u);
    EXPECT_EQ(points.friendShipPt.TodayPt, 0u);
    EXPECT_EQ(points.friendShipPt.TotalPt, 90u);
    // This one stands at 3 after the change of day, not at zero like the counts above.
    EXPECT_EQ(PlayerData::Of<PlayerTrade>().CurrentTradeInfoUseNum, 3);
}

TEST_F(PlayerState, ToolsAdvertsAndVipBeginAsTheTablesSay) {
    auto& tools = PlayerData::Of<PlayerTools>();
    // A tool that nothing was ever set for has level 1, not 0.
    EXPECT_EQ(tools.GetToolLevel(26000001), 1);
    tools.SetToolLevel(26000001, 4);
    EXPECT_EQ(tools.GetToolLevel(26000001), 4);

    SetTable<AdSettingList>("Pkey,DailyCount\n1,5\n4,5\n");
    PlayerData::Reset();
    auto& adverts = PlayerData::Of<PlayerAds>();
    ASSERT_TRUE(adverts.GetAdMobData(eAdType::Order));
    adverts.UpdateTargetAdModCount(eAdType::Order, 3);
    auto& events = PlayerData::Of<FixedEvents>();
    // Another fixed event leaves the advert counts alone. The Ad event further down clears them
    // and asks the server for the adverts anew.
    events.SetFixedEventData(Protocol::eFixedEvent::DailyQuest, 5);
    EXPECT_EQ(adverts.GetAdMobData(eAdType::Order)->UseCount, 3u);
    TakeLog();
    events.SetFixedEventData(Protocol::eFixedEvent::Ad, 6);
    EXPECT_EQ(adverts.GetAdMobData(eAdType::Order)->UseCount, 0u);
    EXPECT_THAT(TakeLog(), Contains("Request_Q_Ad"));
    EXPECT_EQ(events.GetFixedEventData(Protocol::eFixedEvent::Ad), 6u);
    EXPECT_EQ(events.GetFixedEventData(Protocol::eFixedEvent::PartnerCare), 0u);

    // Levels 0 and 1 are in the table, level 1 twice. The highest level is therefore 1, not the
    // number of rows.
    SetTable<VipList>("Pkey,VipLevel,VipExp\n1,0,10\n2,1,20\n3,1,30\n");
    PlayerData::Reset();
    auto& vip = PlayerData::Of<PlayerVip>();
    EXPECT_EQ(vip.maxVip, 1u);
    EXPECT_EQ(vip.vipData.at(1).VipExp, 20) << "of two rows for a level the first counts";
    EXPECT_FALSE(vip.isFirstSync());
    TakeLog();
    // isFirstSync turns true with the first SetVipInfo, even for level 0, and the bonuses are
    // asked for. The step to level 1 asks for the action points. Level 1 is also maxVip, so no
    // more points can be added.
    vip.SetVipInfo({.vip = 0});
    EXPECT_TRUE(vip.isFirstSync());
    EXPECT_THAT(TakeLog(), Contains("Buff_Q_BuffInfo"));
    vip.SetVipInfo({.vip = 1});
    EXPECT_THAT(TakeLog(), Contains("Q_QueryActionPt"));
    EXPECT_FALSE(vip.CheckVipCanAddPoint());
}

}  // namespace
