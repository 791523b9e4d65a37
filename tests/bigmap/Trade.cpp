// Trade with the offline library: what markets ask, where caravans are, and the windows that tell of it.

#include "bigmap/OpenBigMap.h"
#include "bigmap/caravans/CaravanPanels.h"
#include "bigmap/search/UIMapSearch.h"
#include "bigmap/trade/TradeDeployTools.h"
#include "bigmap/trade/TradeWarService.h"
#include "bigmap/trade/UIMapTrade_M6.h"
#include "buying/adverts/PlayerAds.h"
#include "events/SessionEvents.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/caravans/PlayerTrade.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/PlayerQuests.h"
#include "player/reward/UIQuantityReward.h"
#include "protocol/PacketIds.h"
#include "quests/guide/PlayerGuideManager.h"
#include "session/ApiCaller.h"
#include "session/ServerTime.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/entities/players/PlayerRide.h"

namespace {

using Protocol::eBigMapCaravanState;
using Protocol::Data::sSendCaravanData;
using Protocol::Data::sTradeMissionData;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;

constexpr std::int32_t donkey = 380001, pony = 380002;

// Gives the player experience and goods by command and loads the caravans, so that a test can send
// one at once. The commands take short ids: additem 3002 is later counted as 15003002.
class Trade : public OpenBigMap {
protected:
    Trade() {
        Do("addexp 2900");
        for (const char* thing :
             {"5301 1", "5302 1", "3002 9", "3003 9", "3006 9", "3008 9", "3011 9", "2013 9", "5003 9"}) {
            Do(std::string("additem ") + thing);
            Run(3);
        }
        ZORProtocol::Request_Q_QueryCaravan(255);
        Run();
        log.clear();
    }

    static std::uint32_t GridOf(std::int32_t x, std::int32_t z) { return BigMapGrid::GridAt(x - 1, z - 1); }
    static const PlayerCaravans& Caravans() { return PlayerData::Of<PlayerCaravans>(); }
    static eBigMapCaravanState StateOf(std::int32_t caravan) {
        return Caravans().GetPlayerCaravanDataByIndex(caravan).MoveData.CaravanState;
    }

    /// What a market offers; none where there is nothing.
    std::optional<sTradeMissionData> Look(std::uint32_t grid) {
        std::optional<sTradeMissionData> seen;
        const auto note = [&](bool isThere, OnGetTradeStrongholdInfoSucceed answer) {
            // Nothing is written when there is no trade point, so the result stays empty. The
            // callback writes into a local, so the answer has to come within Run().
            if (isThere) seen = answer.OrderMissionData;
        };
        ZORProtocol::Request_Q_QueryTradeMission(1, grid, {this, note});
        Run();
        return seen;
    }
    /// What the player reads when a caravan doesn't leave.
    Texts Send(std::uint32_t grid, std::int32_t ride, std::uint8_t index = 0) {
        Run(100);  // what was said before is gone
        // An empty result means that the caravan has left. The market has to be asked for with
        // Look first, or the player reads that it can't be reached.
        ZORProtocol::Request_Q_SendCaravanTrade({grid, index, ride, 1});
        Run();
        return Seen<UIPromptMessage>();
    }
    void Stay(std::uint32_t grid, std::int32_t ride, std::uint8_t index) {
        ZORProtocol::Request_Q_SendCaravanStay({grid, index, ride, 1}, {});
        Run();
    }
    static void PassSeconds(std::uint64_t seconds) {
        // The clock counts milliseconds. The frames after it let the caravans that are due move
        // on.
        PassServerTime(seconds * 1000);
        Run();
    }
    /// The first caravan comes home from its market and is unloaded.
    static void ComeHomeWith(std::int32_t ride) {
        // Two ways, there and back: NeedTime is read again for each, since the way home has its
        // own. The extra second puts the clock past the end.
        for (const eBigMapCaravanState next : {eBigMapCaravanState::Back, eBigMapCaravanState::Success}) {
            PassSeconds(Caravans().GetPlayerCaravanDataByIndex(0).MoveData.NeedTime + 1);
            // ASSERT_EQ needs a function that returns void and leaves just this helper, so the
            // test itself goes on after a failure.
            ASSERT_EQ(StateOf(0), next);
        }
        EXPECT_TRUE(Caravans().checkToGetTradeReward(ride));
        Run();
    }

    const std::uint32_t appleMarket = GridOf(430, 392), mill = GridOf(362, 440), inn = GridOf(400, 330);
};

TEST_F(Trade, ACaravanTradesAndComesHomeWithWhatWasPromised) {
    Do("trade good");
    const auto offer = Look(appleMarket);
    ASSERT_TRUE(offer);
    EXPECT_THAT(Send(appleMarket, donkey), IsEmpty());
    const auto move = Caravans().GetPlayerCaravanDataByIndex(0).MoveData;
    float distance = 0;
    const auto terrain = GameDataManager::GetData<MapAreaTerrain>(1, Key::Row);
    // The time in the answer has to equal what the client works out from cell 320400 over the same
    // terrain, since the player was shown that one before sending.
    EXPECT_EQ(move.NeedTime, static_cast<std::uint64_t>(*TradeWarService::CalculateTime(
                                 320400, appleMarket, donkey, terrain, distance)))
        << "as the player has read it";
    // Another caravan and another animal are sent, so the refusal comes from the market itself.
    EXPECT_THAT(Send(appleMarket, pony, 1), Contains("They aren't ready for the next one yet."));

    PassSeconds(move.NeedTime + 1);
    EXPECT_EQ(StateOf(0), eBigMapCaravanState::Back);
    // In other weather than there, perhaps
    PassSeconds(Caravans().GetPlayerCaravanDataByIndex(0).MoveData.NeedTime + 1);
    ASSERT_EQ(StateOf(0), eBigMapCaravanState::Success);

    const std::uint32_t before = Coins();
    const std::int32_t coins =
        GameDataManager::GetData<RewardList>(offer->Reward, Key::Full)->RewardItemQuant01;
    Do("silent 10807");  // what has become of it comes later
    EXPECT_TRUE(Caravans().checkToGetTradeReward(donkey));
    Run();
    const auto paid = static_cast<std::int32_t>(Coins() - before);
    // Wave is a percentage of the listed reward. The difference is cut towards zero before it is
    // added: 7 coins at 120 give 1.4, so 1 more and 8 in all.
    EXPECT_EQ(paid, coins + static_cast<std::int32_t>(static_cast<float>(coins) *
                                                      ((static_cast<float>(offer->Wave) - 100) / 100)));
    EXPECT_THAT(Seen<UIQuantityReward>(), Contains(std::to_string(paid)));
    EXPECT_EQ(Caravans().getCaravanCount(), 0);
    EXPECT_EQ(Look(appleMarket)->Count, 2) << "left of three";
}

TEST_F(Trade, AMarketWaitsForWhatItHasAskedFor) {
    Do("trade good");
    const std::int32_t wish = Look(appleMarket)->OrderPKey;
    // A new day alone doesn't change the order; serving it does.
    Do("day 1");
    EXPECT_EQ(Look(appleMarket)->OrderPKey, wish);
    EXPECT_THAT(Send(appleMarket, donkey), IsEmpty());
    UIMapTrade_M6::ShowUIMapTrade(Cell(430, 392), 1, false);
    Run(40);
    const auto isResting = Contains("They are still unpacking. Look in again soon.");
    EXPECT_THAT(Seen<UIMapTrade_M6>(), isResting);
    // The rest is over by then. The open window redraws itself, and the next order is there with
    // one of three used up.
    PassSeconds(301);
    Run(40);
    EXPECT_THAT(Seen<UIMapTrade_M6>(), Not(isResting)) << "nobody has to open it anew";
    EXPECT_NE(Look(appleMarket)->OrderPKey, wish);
    EXPECT_EQ(Look(appleMarket)->Count, 2);
    // Tests that move the day set it back to 0 at their end.
    Do("day 0");
}

TEST_F(Trade, BadLuckBringsTheGoodsBackAndAnAdvert) {
    Do("trade bad");
    Look(mill);
    // The three goods are summed, so the test needn't know which of them the mill wants.
    const auto all = [this] { return Count(15003002) + Count(15003003) + Count(15003008); };
    const std::int32_t before = all();
    EXPECT_THAT(Send(mill, pony), IsEmpty());
    // The goods are taken when the caravan leaves, not when it arrives.
    EXPECT_LT(all(), before);
    Do("day 1");  // both ways, while nobody looks
    Run();
    ASSERT_EQ(StateOf(0), eBigMapCaravanState::Fail);
    ZORProtocol::Request_Q_Ad();
    Run(40);                     // until one is there
    // Refuses 10815 once: the caravan stays loaded, and the same call goes through the second
    // time.
    Do("refuse 10815 2501034");  // there is no room for them
    Caravans().checkToGetTradeReward(pony);
    Run();
    EXPECT_THAT(Seen<UIConfirmBox>(), IsEmpty()) << "they wait on the cart";
    Caravans().checkToGetTradeReward(pony);
    Run();
    EXPECT_EQ(all(), before);
    EXPECT_THAT(Seen<UIConfirmBox>(), Contains(HasSubstr("lost its way")));
    UIConfirmBox::CloseAllPage();

    // Another code on the same packet: this one is told in a box, where the one above showed none.
    Do("refuse 10815 2501030");
    ZORProtocol::Request_Q_CaravanPluck(0, {});
    Run();
    EXPECT_THAT(Seen<UIConfirmBox>(), Contains("The caravan couldn't trade and brings your goods back."));
    Do("day 0");
}

TEST_F(Trade, WhatTheServerRefuses) {
    EXPECT_THAT(Send(appleMarket, donkey), Contains("This place can't be reached now."))
        << "nobody has asked";
    const std::uint32_t saltMerchants = GridOf(425, 215), hollowOak = GridOf(150, 450);
    EXPECT_FALSE(Look(saltMerchants)) << "the sands are closed";
    Do("unlock 501");
    Do("unlock 500");
    EXPECT_TRUE(Look(saltMerchants) && Look(hollowOak));
    EXPECT_THAT(Send(saltMerchants, pony), Contains("Your level is too low."));
    EXPECT_THAT(Send(hollowOak, donkey), Contains("It's too far for this animal."));
    // The apple market still hasn't been asked for, and the player reads of the animal, then of
    // the caravan, all the same.
    EXPECT_THAT(Send(appleMarket, 380004), Contains(HasSubstr("Not with you yet")));
    EXPECT_THAT(Send(appleMarket, donkey, 2), Contains("All caravans are out."));
    // None of the refusals above may have used up a caravan.
    EXPECT_EQ(Caravans().getCaravanCount(), 0);
}

TEST_F(Trade, AStationHoldsAPlaceForAWhile) {
    Do("addexp 3000");
    Do("quest 34");
    const auto hasRested = [] { return PlayerData::Of<PlayerQuests>().GetQuest(57000034).IsComplete(); };
    Stay(inn, pony, 0);
    EXPECT_EQ(StateOf(0), eBigMapCaravanState::ToStay);
    EXPECT_FALSE(hasRested()) << "it is still on its way";
    // Long enough for the way to the inn. The quest counts the arrival, not the departure.
    PassSeconds(600);
    EXPECT_TRUE(hasRested());
    EXPECT_EQ(Caravans().GetPlayerCaravanDataByIndex(0).StayGrid, inn);
    ZORProtocol::Request_Q_QueryStayUnit({});
    Run();
    ASSERT_TRUE(Caravans().checkCanStay(inn));

    UIMapTrade_M6::ShowUIMapTrade(Cell(400, 330), 1, false);
    Run(40);
    EXPECT_THAT(Seen<UIMapTrade_M6>(), IsSupersetOf({"The Two Wheels", "Resting here", "Give it up"}));
    // Empties the client's caravans. No frame runs before the check, so the window has to hear of
    // it and redraw at once.
    PlayerData::Of<PlayerCaravans>().SetPlayerCaravanFullDatas({});
    EXPECT_THAT(Seen<UIMapTrade_M6>(), Not(Contains("Resting here"))) << "a new connection may tell so";
    // Brings the caravan back into the list, or there would be nothing to give up.
    ZORProtocol::Request_Q_QueryCaravan(255);
    Run();
    Press<UIMapTrade_M6>("Give it up");
    Press<UIConfirmBox>("OK");
    Run();
    EXPECT_THAT(Seen<UIMapTrade_M6>(), IsSupersetOf({"A place here holds for 4 h 0 min", "4/4"}));
    // The pony's caravan still stands at the inn, now without a place, and has to come home before
    // it trades.
    EXPECT_THAT(Send(appleMarket, pony), Contains("Its place at the station has run out. Call it home."));
    Do("silent 10807");  // what has become of it comes later
    // The news about the caravan is held back, so Back has to show without waiting for it.
    CaravanPanels::CallHome(Caravans().GetPlayerCaravanDataByIndex(0).MoveData);
    Run();
    EXPECT_EQ(StateOf(0), eBigMapCaravanState::Back) << "who sees it rest calls again, and reads a refusal";
    PassSeconds(600);
    EXPECT_EQ(Caravans().getCaravanCount(), 0);

    const std::int32_t mash = Count(15003003);
    ZORProtocol::Request_Q_FlashCaravanStay({inn, 1, pony, 1});
    Run();
    // Idle and with the inn as its StayGrid: the caravan rests there with no journey in between.
    // The flight costs two of 15003003.
    EXPECT_EQ(StateOf(1), eBigMapCaravanState::Idle);
    EXPECT_EQ(Caravans().GetPlayerCaravanDataByIndex(1).StayGrid, inn) << "by air it is there at once";
    EXPECT_EQ(Count(15003003), mash - 2);
    EXPECT_EQ(PlayerData::Of<PlayerTrade>().CurrentTradeTeleportUseNum, 2);
}

TEST_F(Trade, NewsShowWhatIsHiddenUntilMidnight) {
    const std::uint32_t stall = GridOf(455, 455);
    constexpr std::int32_t stallPoint = 65000008;
    EXPECT_FALSE(Look(stall));
    // Opens the search anew each time, so that it is filled from what is known by now. The name
    // has to match as a whole.
    const auto isFound = [] {
        UIManager::CloseUI<UIMapSearch>();
        Open<UIMapSearch>();
        const Texts seen = Seen<UIMapSearch>();
        return std::ranges::count(seen, "Grandmother's stall") > 0;
    };
    EXPECT_FALSE(isFound());
    PlayerGuideManager::GuideToTradeBaseByPKey(stallPoint);
    Run(3);
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("There is no such station in sight."));

    UIMapTrade_M6::ShowUIMapTrade(Cell(372, 372), 1, false);
    Run(40);
    EXPECT_THAT(Seen<UIMapTrade_M6>(), IsSupersetOf({"Lindentown", "News today: 3/3", "Ask around", "100"}));
    const std::uint32_t before = Coins();
    // Asks the town and gives how many places its news has opened so far.
    const auto buy = [] {
        ZORProtocol::Request_Q_UseInfo(GridOf(372, 372));
        Run();
        return PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds.size();
    };
    EXPECT_EQ(buy(), 1u);
    EXPECT_EQ(before - Coins(), 100u);
    // Counts down what is left: the window said 3/3 before.
    EXPECT_EQ(PlayerData::Of<PlayerTrade>().CurrentTradeInfoUseNum, 2);
    ASSERT_TRUE(Look(stall));
    EXPECT_EQ(Look(stall)->TradePkey, 65000010);
    EXPECT_TRUE(isFound());
    PlayerGuideManager::GuideToTradeBaseByPKey(stallPoint);
    Run(40);
    EXPECT_EQ(Says<UIMapTrade_M6>("m_titleText"), "Grandmother's stall");
    // Braces evaluate from left to right, so this is the second, third and fourth purchase. The
    // fourth opens nothing and costs nothing: 300 coins for four calls.
    EXPECT_THAT((std::vector{buy(), buy(), buy()}), testing::ElementsAre(2u, 3u, 3u))
        << "nothing is sold twice";
    EXPECT_EQ(before - Coins(), 300u);
    EXPECT_TRUE(Look(GridOf(341, 321)) && Look(GridOf(411, 496)));

    // The stall itself is gone at once, while the window stays until the events below.
    Do("day 1");
    EXPECT_FALSE(Look(stall));
    EXPECT_TRUE(UIManager::IsShow<UIMapTrade_M6>());
    // The list is emptied while the events run; the window gets some frames more to close.
    ZOREvent::Raise(OnDayOver{});
    ZOREvent::Raise(OnNewDay{});
    EXPECT_THAT(PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds, IsEmpty());
    Run(20);
    EXPECT_FALSE(UIManager::IsShow<UIMapTrade_M6>()) << "the stall has gone";
    Do("day 0");
}

TEST_F(Trade, ATownSellsNoNewsOfWhatIsNotOpenYet) {
    Do("level 7");
    Run();
    const std::uint32_t before = Coins();
    const auto buy = [] {
        ZORProtocol::Request_Q_UseInfo(GridOf(372, 372));
        Run();
    };
    // At this level the first news is of (341, 321); in the test above it was of the stall.
    buy();
    EXPECT_TRUE(Look(GridOf(341, 321)));
    EXPECT_EQ(before - Coins(), 100u);
    buy();
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("Your level is too low."));
    EXPECT_EQ(before - Coins(), 100u) << "a stall that is closed to them isn't paid for";
}

TEST_F(Trade, WhoIsOutTradingCarriesNobody) {
    const auto& looks = profile.looks.Avatar;
    Do("trade good");
    Look(appleMarket);
    PlayerRide::SetUpRide(true, true);
    Run();
    ASSERT_TRUE(looks.RideState);
    const std::int32_t saddled = looks.RidePartnerId;
    // Sends the very animal that is being ridden, so the player loses both the ride and the
    // partner.
    EXPECT_THAT(Send(appleMarket, saddled), IsEmpty());
    EXPECT_FALSE(looks.RideState) << "the player gets off";
    EXPECT_EQ(looks.RidePartnerId, 0);
    // The animal is away both times: the call with false stays quiet, and the one with true tells
    // why.
    PlayerRide::SetUpRide(false, false);
    Run();
    EXPECT_THAT(Seen<UIPromptMessage>(), IsEmpty()) << "nobody has asked for it";
    PlayerRide::SetUpRide(true, true);
    Run();
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains("This animal is out trading."));
    EXPECT_FALSE(looks.RideState);

    ComeHomeWith(saddled);
    EXPECT_EQ(looks.RidePartnerId, saddled) << "it has its saddle back";
}

TEST_F(Trade, WhoHasChosenToWalkMeanwhileIsntGivenTheSaddleBack) {
    Do("trade good");
    Look(appleMarket);
    const auto& looks = profile.looks.Avatar;
    ASSERT_EQ(looks.RidePartnerId, donkey);
    EXPECT_THAT(Send(appleMarket, donkey), IsEmpty());
    // A choice made while the donkey is out, so its return mustn't touch the saddle.
    ZORProtocol::Request_Q_Equip(pony);
    Run();
    ASSERT_EQ(looks.RidePartnerId, pony);
    ZORProtocol::Request_Q_UnEquip();
    ComeHomeWith(donkey);
    EXPECT_EQ(looks.RidePartnerId, 0);
}

TEST_F(Trade, AMarketStaysOpenWhenMidnightHasNoAnswer) {
    UIMapTrade_M6::ShowUIMapTrade(Cell(430, 392), 1, false);
    Run(40);
    Do("silent 10809");
    ZOREvent::Raise(OnNewDay{});
    // Longer than the caller waits for its answer. No answer isn't the same as a market that has
    // gone, so the window stays, unlike the stall's above.
    Run(110);
    EXPECT_FALSE(ZORProtocol::ApiCaller_Q_QueryTradeMission().waitingResponse());
    EXPECT_TRUE(UIManager::IsShow<UIMapTrade_M6>());
}

TEST_F(Trade, OthersAreOnTheRoadToo) {
    std::vector<Protocol::Data::sCaravanMoveData> seen;
    // Each view replaces the list, so an empty one has to be raised too: otherwise look(2) would
    // still count the ten.
    ZOREvent::Register<OnViewCaravanUpdated>(
        this, [&](const OnViewCaravanUpdated& view) { seen = view.CaravanMoveDatas; });
    const auto look = [&](std::uint32_t region) {
        ZORProtocol::Send(Protocol::Outer::BigMap::ePacketId::Q_QueryView,
                          Protocol::Outer::BigMap::Q_QueryView{region, eBigMapViewScale::Level_4, 320400});
        Run(30);
        return seen.size();
    };
    EXPECT_EQ(look(1), 10u);
    // Read after the frames have run, so a caravan may just have come in; hence the five seconds
    // more below.
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    for (const auto& caravan : seen)
        EXPECT_TRUE(caravan.StartTime <= now && now <= caravan.StartTime + caravan.NeedTime + 5);
    EXPECT_EQ(look(2), 0u) << "the client would draw them here";
}

TEST_F(Trade, PricesOfTheDayAreShown) {
    UIMapTrade_M6::ShowUIMapTrade(Cell(430, 392), 1, false);
    Run(40);
    auto& order = *In<UIMapTrade_M6>().FindDeep("m_orderDataDeployTool")->Get<OrderDataDeployTool>();
    // Row 1 pays 7, row 2 gives a box and row 3 nothing, so each kind can be shown alone.
    SetTable<RewardList>(
        "Pkey,RewardType01,RewardId01,RewardItemQuant01\n1,3,0,7\n2,4,15005011,1\n3,0,0,0\n");
    const auto texts = [&](std::int32_t reward, std::uint32_t wave) {
        order.deploy({.Wave = wave}, {ResData::NewItem(15003002, 10, false)},
                     *GameDataManager::GetData<RewardList>(reward, Key::Row));
        return Look::TextsOf(*order.object);
    };
    // 7 * 20 / 100 is 1.4, cut to 1 in both directions: +1 at 120 and -1 at 80.
    EXPECT_THAT(texts(1, 120), IsSupersetOf({"7\n<color=#67C300>+1</color>", "<color=#A3DB00>20%</color>",
                                             "They pay more today"}));
    EXPECT_THAT(texts(1, 80), IsSupersetOf({"7\n<color=#FF0045>-1</color>", "<color=#FF0045>20%</color>",
                                            "They pay less today"}));
    // Ten of 15003002 are wanted and the player was given nine, so both numbers are red.
    EXPECT_THAT(texts(1, 100), IsSupersetOf({"7", "<color=#FF0000>9</color>", "<color=#FF0000>10</color>"}));
    // The tenth. deploy isn't called again, so the tool has to redraw by itself.
    Do("additem 3002");
    EXPECT_THAT(Look::TextsOf(*order.object), Not(Contains(HasSubstr("#FF0000")))) << "a caravan brought one";
    EXPECT_THAT(texts(2, 100), IsSupersetOf({"6", "4", "2"})) << "what may be in the box";
    EXPECT_FALSE(order.object->FindDeep("m_rewaredItemContent")->IsShown());
    // Called just for what it shows: the box of row 2 has to go away again.
    texts(3, 100);
    EXPECT_FALSE(order.object->FindDeep("m_rewaredItemContent_treasurebox")->IsShown());
}

}  // namespace
