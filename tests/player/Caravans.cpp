// The player's caravans and stay stations, as the server tells of them.

#include "data/rows/ItemsRows.h"
#include "events/BigMapEvents.h"
#include "player/PlayerTest.h"
#include "player/PlayerUnit.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/CaravanStayManager.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/caravans/PlayerTrade.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/PlayerBuffs.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/ServerTime.h"
#include "session/ZORProtocol.h"
#include "ui/badges/RedPointKinds.h"

namespace {

using Protocol::eBigMapCaravanState;
using Protocol::eErrorId;
using Protocol::PktVariableHeader;
using Protocol::Data::sCaravanFullData;
using Protocol::Data::sSendCaravanData;
using Protocol::Data::sStayUnitData;
using Protocol::Outer::BigMap::ePacketId;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum Protocol::eBigMapCaravanState;

// Owner is 1 throughout, so a record that was told can be told apart from the empty one a failed
// lookup returns, whose Owner is 0.
sCaravanFullData Caravan(std::uint8_t index, eBigMapCaravanState state, std::int32_t ride = 0,
                         std::uint32_t grid = 0, std::int32_t reward = 0) {
    sCaravanFullData caravan{.Owner = 1, .StayGrid = grid, .Reward = reward};
    caravan.MoveData.Idx = index;
    caravan.MoveData.CaravanState = state;
    caravan.MoveData.PartnerId = ride;
    return caravan;
}

// The tests never call the handlers directly. They pack values into bytes and hand them to
// MessageTable, then look at what PlayerCaravans holds and at the words its events left in heard.
// Both the decoding and the order of events are checked this way.
class Caravans : public PlayerTest {
protected:
    static constexpr std::int32_t donkey = 110001, pony = 110002;

    // Each event adds one word, so ElementsAre on the result checks which events came, how often
    // and in what order. News of one caravan adds its index instead of a fixed word.
    Caravans() {
        ZOREvent::Register<OnGetCaravanSucceed>(this, [this](const auto&) { heard.emplace_back("all"); });
        ZOREvent::Register<OnCaravanUpdated>(this, [this](const OnCaravanUpdated& event) {
            heard.push_back(std::to_string(event.CaravanIndex));
        });
        ZOREvent::Register<RequestRefreshBigMapView>(this,
                                                     [this](const auto&) { heard.emplace_back("view"); });
        caravans.onStayDataUpdateEvent.Add({this, [this] { heard.emplace_back("stations"); }});
    }
    // The stations are emptied here so that none is left to run out during the next test.
    ~Caravans() override { caravans.setCanStayUnitDatas({}); }

    template <class... T>
    static void Receive(ePacketId message, const T&... values) {
        // Values are packed in the order of the arguments, so a caller has to list them as the
        // message lays them out: result first, then the header, then the records.
        const auto bytes = ZORProtocol::Bytes(values...);
        MessageTable::Dispatch(static_cast<std::int32_t>(message), bytes.data());
    }
    template <class... Record>
    static void Tell(const Record&... records) {
        // The header's count comes from the number of arguments and so cannot disagree with the
        // records. Tell() without arguments sends a successful answer with a count of 0.
        Receive(ePacketId::A_QueryCaravan, eErrorId::Success, PktVariableHeader{1, sizeof...(records)},
                records...);
    }
    // Reading also empties the list, so each check covers just the events since the last call. A
    // bare Heard() throws away what the setup caused.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
    // The order is that of the list itself, unsorted, since the tests check positions as well as
    // numbers.
    std::vector<int> Indices() const {
        std::vector<int> indices;
        for (const auto& caravan : caravans.GetPlayerCaravanFullDatas())
            indices.push_back(caravan.MoveData.Idx);
        return indices;
    }

    PlayerCaravans& caravans = PlayerData::Of<PlayerCaravans>();
    std::vector<std::string> heard;
};

// Three records in one message replace the list and raise "all" and "view". A single record
// changes one caravan and raises its index alone. Caravan 1 is Back at first and grid 9 has no
// count; once it is Idle on grid 7, the count there rises from 1 to 2.
TEST_F(Caravans, OneRecordIsNewsOfOneAndMoreAreAll) {
    Tell(Caravan(0, Idle, 0, 7), Caravan(1, Back, donkey, 9), Caravan(2, Success, pony, 7));
    EXPECT_THAT(Heard(), ElementsAre("all", "view"));
    EXPECT_EQ(caravans.getCaravanCount(), 2) << "one is at home";
    EXPECT_THAT(caravans.gridUnitCount(), ElementsAre(std::pair(7u, 1u)));
    EXPECT_FALSE(RedPointMapTrade::GetStatusForCall(1));
    EXPECT_TRUE(RedPointMapTrade::GetStatusForCall(2));

    Tell(Caravan(1, Idle, donkey, 7));
    EXPECT_THAT(Heard(), ElementsAre("1"));
    EXPECT_THAT(caravans.gridUnitCount(), ElementsAre(std::pair(7u, 2u)));
    EXPECT_EQ(caravans.GetPlayerCaravanDataByRideGroup(donkey).StayGrid, 7u);
    // An index outside the list gives an empty record with Owner 0, while the Try form used next
    // reports a failed lookup by returning false.
    EXPECT_EQ(caravans.GetPlayerCaravanDataByIndex(9).Owner, 0u);
    EXPECT_FALSE(caravans.TryGetPlayerCaravanDataByRideGroup(3));

    // An empty answer and a refused one both leave the three caravans as they were and raise
    // nothing, so neither may be taken for an empty list.
    Tell();
    Receive(ePacketId::A_QueryCaravan, eErrorId::BigMap_QueryCaravanFail, PktVariableHeader{1, 0});
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(Indices(), (std::vector{0, 1, 2}));

    // Both records claim index 5, yet they end up as 0 and 1. A full list is numbered by position,
    // whatever the records say, and being shorter it also puts out the badge of caravan 2.
    Tell(Caravan(5, Idle), Caravan(5, Idle));
    EXPECT_EQ(Indices(), (std::vector{0, 1})) << "their place in the list is their number";
    EXPECT_FALSE(RedPointMapTrade::GetStatusForCall(2)) << "it is there no more";
}

// The list holds 0 and 1 when news of 3 arrives. It grows to four places, and the gap at position
// 2 is filled by an empty record whose index is still 0, which is why the result reads 0, 1, 0, 3.
// The log names the index that was not found.
TEST_F(Caravans, NewsOfAnUnknownOneMakesRoomForIt) {
    Tell(Caravan(0, Idle), Caravan(1, Idle));
    TakeLog();
    Tell(Caravan(3, Fail, donkey));
    EXPECT_THAT(TakeLog(), Contains("沒有找到對應的車隊做更新！3"));
    EXPECT_EQ(Indices(), (std::vector{0, 1, 0, 3}));
    EXPECT_TRUE(RedPointMapTrade::GetStatusForCall(3));
}

// A count above 4 is reported but not cut: five caravans are returned as five, with "5 > 4" in the
// log. At exactly 4 the log stays empty.
TEST_F(Caravans, ABonusBringsMoreOfThem) {
    auto& buffs = PlayerData::Of<PlayerBuffs>();
    EXPECT_EQ(caravans.maxCaravanCount(), 2);
    buffs.AddBuff(eBuffType::Buff_TradeTeamNum, 2);
    EXPECT_EQ(caravans.maxCaravanCount(), 4);
    EXPECT_THAT(TakeLog(), IsEmpty());
    buffs.AddBuff(eBuffType::Buff_TradeTeamNum, 3);
    EXPECT_EQ(caravans.maxCaravanCount(), 5);
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("5 > 4")));
}

// Close times are in seconds, while checkCanStay and PassServerTime work in milliseconds. A
// station is open up to but not including CloseTime * 1000, so the last open moment is one
// millisecond before. A station that is not in the list, such as 15, can't be stayed at.
TEST_F(Caravans, StationsCloseByThemselves) {
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    const auto tell = [](auto... units) {
        // This answer carries the whole list of stations, so each call replaces the one before,
        // and a call without units empties it.
        Receive(ePacketId::A_CancelStayUnit, eErrorId::Success, PktVariableHeader{1, sizeof...(units)},
                units...);
    };
    const sStayUnitData soon{11, now + 60}, alsoSoon{12, now + 60}, late{13, now + 600}, other{14, now + 600};
    tell(soon, alsoSoon, late, other);
    EXPECT_TRUE(caravans.checkCanStayStationCountIsMax());
    EXPECT_TRUE(PlayerCaravans::checkCanStay(soon, soon.CloseTime * 1000 - 1));
    EXPECT_FALSE(PlayerCaravans::checkCanStay(soon, soon.CloseTime * 1000));
    EXPECT_FALSE(caravans.checkCanStay(15));
    // The rides are tied to stations by StayGrid: the donkey stands at 11, which closes after 60
    // seconds, and the pony at 13, which has 600.
    Tell(Caravan(0, Idle, donkey, 11), Caravan(1, Idle, pony, 13));
    Heard();

    Frame::Run(0.1, false);
    EXPECT_THAT(Heard(), IsEmpty());
    // After 61 seconds stations 11 and 12 are over, but no frame has run, so they are still in the
    // list. The timeout check has to go by the clock and not by whether the station is gone.
    PassServerTime(61'000);
    EXPECT_TRUE(caravans.checkRideAtTimeoutTrade(donkey)) << "before the station is dropped";
    EXPECT_FALSE(caravans.checkRideAtTimeoutTrade(pony));
    // The first frame drops both closed stations with a single event, and the second finds nothing
    // more to drop. Four stations become two.
    Frame::Run(0.1, false);
    Frame::Run(0.1, false);
    EXPECT_THAT(Heard(), ElementsAre("stations"));
    EXPECT_EQ(caravans.stayUnitDataCount(), 2u);

    // A refused query keeps the two stations, whereas the successful empty list after it clears
    // them and leaves the stay manager switched off.
    Receive(ePacketId::A_QueryStayUnit, eErrorId::BigMap_QueryStayUnitFail, PktVariableHeader{1, 0});
    EXPECT_EQ(caravans.stayUnitDataCount(), 2u);
    tell();
    EXPECT_EQ(caravans.stayUnitDataCount(), 0u);
    EXPECT_FALSE(CaravanStayManager::Instance()->IsOn());
}

TEST_F(Caravans, AResultIsCollectedWhenThereIsRoomForIt) {
    SetTable<RewardList>(
        "Pkey,RewardType01,RewardId01,RewardItemQuant01\n1,4,15000001,10\n2,4,15000009,1\n3,1,0,5\n");
    // The donkey is the only partner, so the pony's trade can't be collected even though its
    // caravan has succeeded.
    PlayerData::Of<PlayerPartners>().partners = {{.PartnerId = donkey}};
    PlayerData::Of<PlayerUnit>().MapId = 1;
    items.SetStorageSize(Protocol::eItemType::Backpack, 1);
    const struct {
        eBigMapCaravanState state;
        std::int32_t ride, reward;
        bool isAsked;
    } cases[] = {
        {Success, donkey, 1, true},  {Fail, donkey, 0, true},   {Success, donkey, 3, true},
        {Leave, donkey, 1, false},   {Success, pony, 1, false},  // not the player's
        {Success, donkey, 2, false},                             // nobody knows that thing
    };
    // Every round overwrites caravan 0, so no case depends on the one before. Success and Fail can
    // both be collected, Leave can't. A failed trade with reward 0 passes too, as there is nothing
    // to find room for.
    for (const auto& one : cases) {
        Tell(Caravan(0, one.state, one.ride, 0, one.reward));
        EXPECT_EQ(caravans.checkToGetTradeReward(one.ride), one.isAsked) << one.ride << " " << one.reward;
    }
    // The same trade as in the first case is refused now, and the only difference is a backpack
    // with no room.
    items.SetStorageSize(Protocol::eItemType::Backpack, 0);
    Tell(Caravan(0, Success, donkey, 0, 1));
    EXPECT_FALSE(caravans.checkToGetTradeReward(donkey));
}

TEST_F(Caravans, WhatIsLeftOfTheDayIsKept) {
    auto& trade = PlayerData::Of<PlayerTrade>();
    // The type of each argument decides how many bytes are sent, so the small counts are written
    // as std::uint8_t. A plain 2 would take four bytes and shift everything behind it.
    Receive(ePacketId::A_UseInfo, eErrorId::Success, std::uint8_t{2}, PktVariableHeader{1, 1}, 97000021);
    Receive(ePacketId::A_FlashCaravanStay, eErrorId::Success, std::uint8_t{4});
    EXPECT_EQ(trade.CurrentTradeInfoUseNum, 2);
    EXPECT_EQ(trade.CurrentTradeTeleportUseNum, 4);
    EXPECT_THAT(trade.TradeUseInfoOpenStrongholds, ElementsAre(97000021));
}

// The record takes 13 bytes: four for 1, one for 2, four each for 3 and 4, lowest byte first.
// There is no padding after the single byte, so copying the struct as it lies in memory would not
// give the same bytes.
TEST(CaravanRecords, CrossAsTheServerReadsThem) {
    const auto bytes = ZORProtocol::Bytes(sSendCaravanData{1, 2, 3, 4});
    const std::vector<int> expected{1, 0, 0, 0, 2, 3, 0, 0, 0, 4, 0, 0, 0};
    std::vector<int> sent;
    for (const std::byte byte : bytes)
        sent.push_back(std::to_integer<int>(byte));
    EXPECT_EQ(sent, expected);
}

}  // namespace
