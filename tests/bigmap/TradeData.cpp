// What trade points offer: how it is asked for and kept.

#include "bigmap/MapTest.h"
#include "bigmap/trade/MapTradeDataManager.h"
#include "bigmap/trade/TradeWarService.h"
#include "player/caravans/PlayerCaravans.h"
#include "session/TimeComponent.h"

namespace {

using Protocol::eBigMapCaravanState;
using Protocol::Data::sCaravanFullData;
using Protocol::Data::sTradeMissionData;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Plays the server by hand: Ask goes to the manager, Asked shows which cells it sent for, Answer
// replies, and Told shows what the callbacks got, with 0 for no data.
class TradeData : public MapTest {
protected:
    static constexpr std::int32_t appleMarket = 65000001, station = 65000011, hiddenStall = 65000008;

    TradeData() { BigMapRegion::FindRegion(1, false)->isLock = false; }

    void Ask(Vector3 place, bool now = false, std::uint32_t region = 1) {
        const auto note = [this](const MapTradeDataManager::Data& data) {
            told.push_back(data ? data->tradeBaseData->Pkey : 0);
        };
        PlayerData::Of<MapTradeDataManager>().getTradeData(place, region, now, {this, note});
    }
    // Empties the list, so the next check sees just what has come since.
    std::vector<std::int32_t> Told() { return std::exchange(told, {}); }
    /// Cells that were asked for since.
    static std::vector<std::uint32_t> Asked() {
        std::vector<std::uint32_t> cells;
        for (const Sent& one : std::exchange(sent, {}))
            cells.push_back(one.As<std::array<std::uint32_t, 2>>()[1]);
        return cells;
    }
    static void Answer(std::int32_t market,
                       sTradeMissionData mission = {.OrderPKey = 58000101, .Reward = 17000451}) {
        mission.TradePkey = market;
        const bool isStation = market == station;
        // An answer has two places, and a station's mission goes into the second. The frame
        // afterwards lets the next cell that waits be asked for.
        Tell(ePacketId::A_QueryTradeMission, eErrorId::Success, isStation ? sTradeMissionData() : mission,
             isStation ? mission : sTradeMissionData());
        RunFrame();
    }

    std::vector<std::int32_t> told;
};

TEST_F(TradeData, IsAskedForOnceInAWhileAndOneAfterTheOther) {
    // The cells are 1, 6 and 801: x counts in ones and z in rows of 800.
    const Vector3 first(0, 0, 0), second(5, 0, 0), third(0, 0, 1);
    Ask(first);
    Ask(second);
    Ask(third);
    // This cell is already being asked for, so even with now set it shares the first answer, which
    // then reaches both callbacks.
    Ask(first, true);
    EXPECT_THAT(Asked(), ElementsAre(1)) << "the others wait";
    Answer(appleMarket);
    EXPECT_THAT(Told(), ElementsAre(appleMarket, appleMarket));
    EXPECT_THAT(Asked(), ElementsAre(6));
    Answer(station);
    Answer(hiddenStall);
    EXPECT_THAT(Told(), ElementsAre(station, 0)) << "who hides has nothing to offer";
    EXPECT_THAT(Asked(), ElementsAre(801));

    Ask(first);
    EXPECT_THAT(Told(), ElementsAre(appleMarket)) << "it is still fresh";
    EXPECT_THAT(Asked(), IsEmpty());
    // After five seconds what is kept is too old, and the cell is asked for again.
    RunSeconds(5);
    Ask(first);
    EXPECT_THAT(Asked(), ElementsAre(1));
    // A refusal reaches the callback too, as no data; the old offer isn't handed out instead.
    Tell(ePacketId::A_QueryTradeMission, eErrorId::BigMap_QueryTradeMissionFail_Limit, sTradeMissionData(),
         sTradeMissionData());
    EXPECT_THAT(Told(), ElementsAre(0));

    // A place at x 0 isn't in region 3, so the callback hears at once and nothing is sent.
    Ask(first, true, 3);
    EXPECT_THAT(Told(), ElementsAre(0)) << "it lies in another region";
    EXPECT_THAT(Asked(), IsEmpty());
}

TEST_F(TradeData, StaysWholeWhenAnAnswerIsRefused) {
    auto data = MapTradeFullData::Create(Vector3(5, 0, 5), 1);
    ASSERT_TRUE(data);
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    // Mission3 is left empty, and the opening time is a minute ahead, so that cding() holds.
    const sTradeMissionData good{.TradePkey = appleMarket,
                                 .OrderPKey = 58000101,
                                 .CurrencyType = Protocol::eCurrencyType::TradeGrass,
                                 .Price = 3,
                                 .Mission1 = 18020111,
                                 .Mission2 = 18999999,  // there is no such thing
                                 .Mission4 = 18020121,
                                 .Reward = 17000451,
                                 .OpenTime = now + 60};
    ASSERT_TRUE(data->setTradeMissionData({good, {}}));
    const auto wants = [&] {
        std::vector<std::pair<ResType, std::int32_t>> found;
        for (const ResData& one : data->orderData->tradeMissionSourceDatas)
            found.emplace_back(one.resType(), one.count);
        return found;
    };
    // The price comes first, as 3 of TradeGrass, then the missions in their order. The one that
    // doesn't exist and the empty one leave no gap.
    EXPECT_THAT(wants(), ElementsAre(std::pair(ResType::TradeGrass, 3), std::pair(ResType::Item, 4),
                                     std::pair(ResType::Item, 2)));
    EXPECT_TRUE(data->orderData->cding());
    EXPECT_EQ(data->cargoReqire(), 12);

    // The first has no order, the second another reward and the third another trade point. Each
    // has to be refused with the good offer left whole, so Price is still 3.
    for (sTradeMissionData bad : {sTradeMissionData{.TradePkey = appleMarket},
                                  {.TradePkey = appleMarket, .OrderPKey = 58000101, .Reward = 17999999},
                                  {.TradePkey = 65000099, .OrderPKey = 58000101, .Reward = 17000451}}) {
        EXPECT_FALSE(data->setTradeMissionData({bad, {}}));
        EXPECT_TRUE(data->available && data->orderData);
        EXPECT_EQ(data->orderData->tradeMissionData->Price, 3u);
    }
}

TEST_F(TradeData, SumsForSendingCaravans) {
    EXPECT_EQ(TradeWarService::GetTimeFormat(0), "00:00:00");
    EXPECT_EQ(TradeWarService::GetTimeFormat(3599), "00:59:59");
    // Hours run on past a day: 360000 / 3600 = 100.
    EXPECT_EQ(TradeWarService::GetTimeFormat(360'000), "100:00:00");
    // Three cells along x and four rows of 800 along z make a straight line of 5.
    EXPECT_EQ(TradeWarService::MathDistance(1u, 1 + 3 + 4 * 800u), 5);
    // Starts at a value that no distance has, to see that it is written even when no time can be
    // given. Cells 1 and 4 are 3 apart.
    float distance = -1;
    EXPECT_FALSE(TradeWarService::CalculateTime(1, 4, 380001, {}, distance)) << "the player has no donkey";
    EXPECT_EQ(distance, 3);

    const auto caravan = [](std::uint8_t index, eBigMapCaravanState state, std::int32_t ride) {
        return sCaravanFullData{me, {.Idx = index, .CaravanState = state, .PartnerId = ride}, home};
    };
    auto& caravans = PlayerData::Of<PlayerCaravans>();
    const auto set = [&](std::vector<sCaravanFullData> all) { caravans.SetPlayerCaravanFullDatas(all); };
    using enum eBigMapCaravanState;
    set({caravan(0, Leave, 380001), caravan(1, Idle, 0), caravan(2, Idle, 0)});
    EXPECT_EQ(TradeWarService::GetIdleCaravanInHomeIndex(), 1);
    set({caravan(0, Leave, 380001), caravan(1, Idle, 380002), caravan(2, Idle, 0)});
    // The second is idle but has an animal, so it doesn't count as free either.
    EXPECT_EQ(TradeWarService::GetIdleCaravanInHomeIndex(), TradeWarService::noCaravan)
        << "the third isn't the player's to send";
    // The idle caravan with an animal stands at home: it can go to the next cell, but not to where
    // it already is.
    EXPECT_TRUE(TradeWarService::HasCaravanToStay(home + 1));
    EXPECT_FALSE(TradeWarService::HasCaravanToStay(home));
}

}  // namespace
