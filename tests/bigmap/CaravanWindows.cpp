// Sending caravans, and what the windows tell of them, with the offline library behind them.

#include "bigmap/OpenBigMap.h"
#include "bigmap/caravans/UICarriageList.h"
#include "bigmap/caravans/UIMapCarriage.h"
#include "bigmap/caravans/UIMapCarriageTeamIcon.h"
#include "bigmap/caravans/UIMapCarriageTime.h"
#include "bigmap/search/UIMapSearch.h"
#include "bigmap/trade/UIDispatch_M6.h"
#include "bigmap/trade/UIMapTradeItems.h"
#include "engine/ui/Graphic.h"
#include "events/BigMapEvents.h"
#include "events/PlayerEvents.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/PlayerBuffs.h"
#include "session/ServerTime.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"

namespace {

using Protocol::eBigMapCaravanState;
using Protocol::Data::RentData;
using Protocol::Data::sCaravanFullData;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

constexpr std::int32_t donkey = 380001, pony = 380002;

class CaravanWindows : public OpenBigMap {
protected:
    // Nine of each of five goods are given, a number that a test below counts on. The log is
    // cleared last, so that tests see only messages of their own.
    CaravanWindows() {
        Do("addexp 2900");
        for (const char* thing : {"5301 1", "5302 1", "3003 9", "3006 9", "5003 9", "3011 9", "2013 9"}) {
            Do(std::string("additem ") + thing);
            Run(3);
        }
        ZORProtocol::Request_Q_QueryCaravan(255);
        Run();
        log.clear();
    }

    static const PlayerCaravans& Caravans() { return PlayerData::Of<PlayerCaravans>(); }
    // Places count from 1 in the windows and from 0 in the grid.
    static std::uint32_t GridOf(std::int32_t x, std::int32_t z) { return BigMapGrid::GridAt(x - 1, z - 1); }
    /// The dispatch window for a place; null when it doesn't open.
    static UIDispatch_M6* Dispatch(std::int32_t x, std::int32_t z) {
        // The window opens from a callback once the trade data is there, hence the 40 frames
        // before looking. The plus turns the lambda into a plain function pointer, so it can't
        // capture anything.
        PlayerData::Of<MapTradeDataManager>().getTradeData(
            Cell(x, z), 1, true, +[](const MapTradeDataManager::Data& data) {
                UIManager::OpenUI<UIDispatch_M6>(data, Callback<void()>());
            });
        Run(40);
        return UIManager::IsShow<UIDispatch_M6>() ? UIManager::GetUI<UIDispatch_M6>() : nullptr;
    }
    /// Why a ride can't go; empty when it can.
    static std::string Refusal(const UIDispatch_M6& window, std::int32_t ride) {
        // The ride must be among the player's partners, since the result is dereferenced. The
        // reason is worked out anew on each call, so it follows changes made while the window is
        // open.
        return window.WhyNotTrade(*PlayerData::Of<PlayerPartners>().TryGetPartnerData(ride));
    }
    static void Choose(const UIDispatch_M6& window, std::int32_t ride) {
        // Items are keyed by ride * 100 + 1, so the donkey is 38000101. Without a match nothing is
        // clicked.
        for (auto* item : window.object->GetAllBelow<UIDispatchRideItem>())
            if (item->rideData.Pkey == ride * 100 + 1) item->OnClick();
    }
    static sCaravanFullData Caravan(std::uint8_t index, eBigMapCaravanState state, std::int32_t ride,
                                    std::uint32_t stay, std::uint32_t end = 0) {
        const std::uint32_t me = PlayerData::Of<PlayerProfile>().PlayerId();
        // Server time is in milliseconds and the caravan's in seconds. The place where it stays
        // goes in twice, within the move data and after it.
        return {me, {me, index, stay, end, TimeComponent::GetServerTime() / 1000, 90, state, ride}, stay};
    }
    // This replaces the whole list. An empty entry is a caravan that is free.
    static void SetCaravans(std::vector<sCaravanFullData> caravans) {
        PlayerData::Of<PlayerCaravans>().SetPlayerCaravanFullDatas(caravans);
    }
};

TEST_F(CaravanWindows, WhoCanGoIsChosenAndSentOnce) {
    UIDispatch_M6* window = Dispatch(430, 392);
    ASSERT_TRUE(window);
    EXPECT_EQ(Says<UIDispatch_M6>("_rideNameText"), "Donkey");
    EXPECT_EQ(Says<UIDispatch_M6>("_tradeDistanceText"), "120/31");
    EXPECT_EQ(Says<UIDispatch_M6>("_ridePosNameText"), "In the village");
    window->OnStartTradeBtnClicked();
    // The second click comes before a frame has run, and still only one caravan may leave.
    window->OnStartTradeBtnClicked();
    Run(20);
    EXPECT_FALSE(UIManager::IsShow<UIDispatch_M6>());
    EXPECT_EQ(Caravans().getCaravanCount(), 1);
    EXPECT_EQ(Caravans().GetPlayerCaravanDataByIndex(0).MoveData.EndGrid, GridOf(430, 392));

    window = Dispatch(362, 440);
    ASSERT_TRUE(window);
    EXPECT_EQ(Says<UIDispatch_M6>("_rideNameText"), "Pony") << "the donkey is on the road";
    // The reasons are asked for one ride at a time, whichever the window has chosen by itself.
    EXPECT_EQ(Refusal(*window, donkey), "It is still on the road.");
    EXPECT_EQ(Refusal(*window, pony), "");
}

/// As when they are bought, and then the caravan can't leave after all.
TEST_F(CaravanWindows, WantedGoodsThatComeMeanwhileAreCounted) {
    ASSERT_TRUE(Dispatch(430, 392));
    EXPECT_THAT(Seen<UIDispatch_M6>(), Not(Contains("11")));
    // 9 + 2 = 11, which the open window must show without being opened again.
    for (const char* thing : {"3003 2", "3006 2", "5003 2", "3011 2", "2013 2"})
        Do(std::string("additem ") + thing);
    Run();
    EXPECT_THAT(Seen<UIDispatch_M6>(), Contains("11"));

    Do("addmoney 0 7");
    Run();
    Texts tips;  // of what they give, too
    // Which item stands for the coins isn't known here, so each is tapped and the tips are
    // gathered. The count must include the 7 just added.
    for (const auto* thing : In<UIDispatch_M6>().GetAllBelow<UIMapTradeItem>()) {
        PointerEvent tap;
        thing->Tip->Click(tap);
        Run(2);
        std::ranges::copy(Seen<UITips>(), std::back_inserter(tips));
    }
    EXPECT_THAT(tips, Contains(fmt::format("Owned: {}", Coins())));
}

TEST_F(CaravanWindows, WhatIsInTheWayIsTold) {
    // Both caravans have other animals, so the donkey is at home and only the number of caravans
    // holds it back.
    SetCaravans({Caravan(0, eBigMapCaravanState::Leave, 380003, 1, 5),
                 Caravan(1, eBigMapCaravanState::Leave, 380004, 1, 5)});
    UIDispatch_M6* window = Dispatch(430, 392);
    ASSERT_TRUE(window) << "it tells about the first all the same";
    EXPECT_EQ(Refusal(*window, donkey), "All caravans are out. A higher level brings more.");

    // The first caravan has arrived but still holds its load, and that keeps the donkey from
    // going.
    SetCaravans({Caravan(0, eBigMapCaravanState::Success, donkey, 1),
                 Caravan(1, eBigMapCaravanState::Idle, pony, 9)});
    EXPECT_EQ(Refusal(*window, donkey), "Unload it first.");
    EXPECT_EQ(Refusal(*window, pony), "It's too far for this animal.") << "from where it stays";
    const std::uint32_t inn = GridOf(400, 330), later = TimeComponent::GetServerTimestamp() + 600;
    PlayerData::Of<PlayerCaravans>().setCanStayUnitDatas(
        std::array{Protocol::Data::sStayUnitData{inn, later}});
    // The second entry is left free, so that the number of caravans is no reason to refuse.
    SetCaravans({Caravan(0, eBigMapCaravanState::Idle, pony, inn), {}});
    Choose(*window, pony);
    const auto* start = In<UIDispatch_M6>().FindDeep("_startBtn")->Get<Graphic>();
    EXPECT_FALSE(start->IsGrey());
    // Taking the stay away must turn the button grey at once; no frame is run in between.
    PlayerData::Of<PlayerCaravans>().setCanStayUnitDatas({});
    EXPECT_EQ(Refusal(*window, pony), "Its place at the station has run out. Call it home.");
    EXPECT_TRUE(start->IsGrey());
    // Dispatch only asks whether the window is shown, so one left open would pass for the new one.
    UIManager::CloseUI<UIDispatch_M6>();
    Run(2);

    // A borrowed animal isn't left at a station.
    SetCaravans({{}, {}});
    const std::uint64_t now = TimeComponent::GetServerTime();
    auto& partners = PlayerData::Of<PlayerPartners>();
    // Rents end at a time in milliseconds: 60'000 is a minute from now.
    partners.AddRentData({Protocol::eRentType::Ride, 101, now + 60'000});
    window = Dispatch(400, 330);
    ASSERT_TRUE(window);
    EXPECT_EQ(Says<UIDispatch_M6>("_rideNameText"), "Pony");
    EXPECT_EQ(Refusal(*window, donkey), "A borrowed animal can't stay at a station.");
    // The same rent, 101, has now ended a millisecond ago, and this reason comes before the one
    // about stations.
    partners.AddRentData({Protocol::eRentType::Ride, 101, now - 1});
    EXPECT_EQ(Refusal(*window, donkey), "Time's up");
}

TEST_F(CaravanWindows, AStationIsPaidForAndHasRoomForFour) {
    UIDispatch_M6* window = Dispatch(400, 330);
    ASSERT_TRUE(window);
    const std::int32_t mash = 15003003, before = Count(mash);
    window->OnStartTradeBtnClicked();
    Run(20);
    EXPECT_EQ(Count(mash), before - 2);
    EXPECT_TRUE(Caravans().checkCanStay(GridOf(400, 330)));

    const std::uint64_t later = TimeComponent::GetServerTime() / 1000 + 60;
    // Four stays at other grids use up the room, so for a fifth station no window opens at all.
    PlayerData::Of<PlayerCaravans>().setCanStayUnitDatas(
        std::array<Protocol::Data::sStayUnitData, 4>{{{1, later}, {2, later}, {3, later}, {4, later}}});
    EXPECT_FALSE(Dispatch(400, 330));
}

TEST_F(CaravanWindows, EachCaravanHasItsOwnSign) {
    const std::uint32_t market = GridOf(430, 392);
    // The first caravan is free and gets no icon, so the signs start at 1. The third stands at the
    // inn with no stay set for it, which the list further down tells as a place that has run out.
    SetCaravans({{},
                 Caravan(1, eBigMapCaravanState::Leave, donkey, 320400, market),
                 Caravan(2, eBigMapCaravanState::Idle, pony, GridOf(400, 330))});
    Open<UIMapCarriageTime>();
    auto& bar = Open<UIMapCarriage>();
    std::vector<int> shown;
    for (const auto* icon : bar.object->GetAllBelow<UIMapCarriageTeamIcon>())
        shown.push_back(icon->CaravanIndex);
    EXPECT_THAT(shown, ElementsAre(1, 2));
    auto& buffs = PlayerData::Of<PlayerBuffs>();
    // The level allows two caravans, and the bonus makes it three.
    buffs.AddBuff(eBuffType::Buff_TradeTeamNum, 1);
    ZOREvent::Raise(OnBuffsChanged{});
    EXPECT_THAT(Says<UIMapCarriage>("m_countTxt"), testing::EndsWith("/3")) << "a bonus allows one more";
    buffs.AddBuff(eBuffType::Buff_TradeTeamNum, 0);

    Open<UIMapSearch>();
    bar.OnTeamIconBtnCLicked(1);
    EXPECT_FALSE(UIManager::IsShow<UIMapSearch>()) << "it would cover the panel";
    // The name asked for by the first click may come when the second caravan is in focus, and must
    // not replace its texts.
    bar.OnTeamIconBtnCLicked(2);  // before the market's name has come
    Run(20);
    EXPECT_EQ(Says<UIMapCarriageTime>("m_tradeNameText"), "Lv. 7 The Two Wheels");
    EXPECT_EQ(Says<UIMapCarriageTime>("m_coordinateText"), "x:400,Y:330");
    EXPECT_THAT(Seen<UIMapCarriageTime>(), Contains("Call home"));
    ZOREvent::Raise(RequestUnFocusCaravan{});
    EXPECT_THAT(Seen<UIMapCarriageTime>(), IsEmpty());

    Open<UICarriageList>();
    EXPECT_THAT(Seen<UICarriageList>(),
                testing::IsSupersetOf({"Donkey", "On the road", "Apple market", "Pony",
                                       "Its place has run out.", "The Two Wheels"}));
    // The open list follows the change: grid 320400 is told as the village, and the pony's caravan
    // is gone.
    SetCaravans({Caravan(0, eBigMapCaravanState::Back, donkey, market, 320400)});
    EXPECT_THAT(Seen<UICarriageList>(), AllOf(Contains("Village"), Not(Contains("Pony"))));

    // The camera lets go of one that has come home, too.
    bar.OnTeamIconBtnCLicked(0);
    int released = 0;
    // Declared after the counter, so it ends first, while what its handler refers to is still
    // there.
    const Tracked listener;
    ZOREvent::Register<RequestUnFocusCaravan>(&listener, [&](const RequestUnFocusCaravan&) { ++released; });
    // This changes a single caravan, while SetCaravans further down replaces them all. The panel
    // has to empty itself either way.
    PlayerData::Of<PlayerCaravans>().UpdatePlayerCaravanFullData(
        Caravan(0, eBigMapCaravanState::Success, donkey, 320400));
    EXPECT_EQ(released, 1);
    EXPECT_THAT(Seen<UIMapCarriageTime>(), IsEmpty());

    SetCaravans({Caravan(0, eBigMapCaravanState::Back, donkey, market, 320400)});
    bar.OnTeamIconBtnCLicked(0);
    EXPECT_THAT(Seen<UIMapCarriageTime>(), Not(IsEmpty()));
    SetCaravans({Caravan(0, eBigMapCaravanState::Success, donkey, 320400)});
    EXPECT_THAT(Seen<UIMapCarriageTime>(), IsEmpty()) << "after a new connection";
}

TEST_F(CaravanWindows, WhoHasArrivedThereIsNotSentAgain) {
    const std::uint32_t inn = GridOf(400, 330), now = TimeComponent::GetServerTimestamp();
    PlayerData::Of<PlayerCaravans>().setCanStayUnitDatas(
        std::array{Protocol::Data::sStayUnitData{inn, now + 600}});
    // While the pony is only on its way to the inn, it can still be chosen in the window.
    SetCaravans({Caravan(0, eBigMapCaravanState::ToStay, pony, 320400, inn), {}});
    const UIDispatch_M6* window = Dispatch(400, 330);
    ASSERT_TRUE(window);
    Choose(*window, pony);
    EXPECT_EQ(Says<UIDispatch_M6>("_ridePosNameText"), "On the road");
    // Now the pony stands at the very place the window is for, so the choice moves on to the
    // donkey, with the window still open.
    PlayerData::Of<PlayerCaravans>().UpdatePlayerCaravanFullData(
        Caravan(0, eBigMapCaravanState::Idle, pony, inn));
    EXPECT_EQ(Says<UIDispatch_M6>("_rideNameText"), "Donkey");
}

}  // namespace
