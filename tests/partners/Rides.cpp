// The player's animals with the game library: settling, care, a borrowed one, those of the others.

#include "events/SessionEvents.h"
#include "partners/PartnerShowProcess.h"
#include "partners/UIPartnerNew.h"
#include "partners/village/ShowPartnerManager.h"
#include "player/OfflineWindows.h"
#include "player/partners/PartnerRequests.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/ServerTime.h"
#include "ui/dialog/UIScreenBlock.h"
#include "world/VillageTest.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerRide.h"

namespace {

using Protocol::eRentType;
using Protocol::Data::ColonizerData;
using testing::Contains;
using testing::ElementsAre;

constexpr std::int32_t donkey = 380001, pony = 380002, hen = 380003, ostrich = 380005, carrot = 15002002;

// Starts each test with three animals, won by using their contracts. Requests go to the offline
// game, whose answers can be held back with "silent" or turned down with "refuse".
class Rides : public OfflineWindows {
protected:
    Rides() {
        for (const char* animal : {"5301", "5302", "5303"}) {
            Do(std::string("additem ") + animal + " 1");
            // Time for each contract to be used before the next one comes, so that the donkey is
            // the first and gets the saddle.
            Run(3);
        }
    }
    static bool IsLocked() { return UIManager::IsShow<UIScreenBlock>(); }
    std::int32_t Saddled() const { return profile.looks.Avatar.RidePartnerId; }

    PlayerPartners& partners = PlayerData::Of<PlayerPartners>();
    PartnerShowing& showing = PlayerData::Of<PartnerShowing>();
};

TEST_F(Rides, ComeLaterWhenTheLineBrokeAfterTheirPurchase) {
    constexpr std::int32_t contract = 15005304;
    // The request to use the contract gets no answer, so the contract stays in the bag. "silent"
    // holds for one request: the one after the new connection is answered.
    Do("silent Q_Use"), Do("additem 5304");
    Run(3);
    ASSERT_EQ(Count(contract), 1);
    // Stands for a new connection; once the game is ready, the contract that was left over is
    // used.
    MessageTable::BeginConnection();
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_EQ(Count(contract), 0);
}

TEST_F(Rides, SettleOneAfterTheOther) {
    EXPECT_EQ(Saddled(), donkey) << "the first one is saddled at once";
    // Does what the window does when it closes: opens the cache, notes the wishes and starts the
    // process that sends them.
    const auto send = [&](std::initializer_list<std::pair<std::int32_t, bool>> changes) {
        showing.initPartnerShowCache();
        for (const auto& [animal, settles] : changes)
            showing.addPartnerShowCache(animal, settles);
        BeginPartnerShowProcess();
    };
    send({{pony, true}, {hen, true}});
    EXPECT_TRUE(IsLocked());
    // Both wishes stay in the cache until their answers have come.
    EXPECT_EQ(showing.partnerShowCache.size(), 2u);
    Run();
    EXPECT_FALSE(IsLocked());
    // The cache is closed again when the process has ended.
    EXPECT_FALSE(showing.enabledCatchRidePartner());
    EXPECT_TRUE(showing.checkPartnerShowing(pony) && showing.checkPartnerShowing(hen));

    // Only the first request is refused, the pony's. The process goes on with the hen in spite of
    // it.
    Do("refuse Q_Settled 218006");
    send({{pony, false}, {hen, false}});
    Run();
    EXPECT_TRUE(showing.checkPartnerShowing(pony)) << "refused";
    EXPECT_FALSE(showing.checkPartnerShowing(hen));

    // The pony's request stays without an answer, so the screen is still locked after the usual
    // wait and is freed by the longer one.
    Do("silent Q_Settled");
    send({{pony, false}, {hen, true}});
    Run();
    EXPECT_TRUE(IsLocked());
    Run(110);
    EXPECT_FALSE(IsLocked());
    EXPECT_FALSE(showing.enabledCatchRidePartner());
    EXPECT_TRUE(showing.checkPartnerShowing(hen)) << "the rest goes out when the screen is free again";

    Do("silent Q_Settled");
    send({{pony, true}});
    Run();
    // A lost connection frees the screen at once instead of waiting for the time to run out, but
    // the wish is kept for later.
    ZOREvent::Raise(OnConnectionLost{});
    EXPECT_FALSE(IsLocked());
    ZOREvent::Raise(OnReadyGame{});
    Run();
    EXPECT_FALSE(showing.enabledCatchRidePartner());
    EXPECT_TRUE(showing.checkPartnerShowing(pony)) << "with the next connection";
    // Sends the pony away again, so that the steps below start from a known state.
    ZORProtocol::Request_Q_Settled(pony, false);
    Run();

    UIScreenBlock::Lock(true);  // somebody else waits
    // A request made outside the process must not release a lock that it didn't set.
    ZORProtocol::Request_Q_Settled(hen, false);
    Run(3);
    EXPECT_TRUE(IsLocked());
    UIScreenBlock::Lock(false);

    // Settled first, so that the last expectation shows the saddle taking it out of the village.
    ZORProtocol::Request_Q_Settled(pony, true);
    Run();
    ZORProtocol::Request_Q_Equip(pony);
    Run();
    EXPECT_EQ(Saddled(), pony);
    EXPECT_FALSE(showing.checkPartnerShowing(pony)) << "under the saddle it leaves the village";
}

TEST_F(Rides, ThatGetTheirSaddleBehindTheWindowKeepIt) {
    // Begins without a saddled animal, so the cache opens empty and the change below can be seen.
    ZORProtocol::Request_Q_UnEquip();
    Run();
    showing.initPartnerShowCache();
    ZORProtocol::Request_Q_Equip(donkey);  // as one that comes home
    Run();
    // As long as the player hasn't chosen, the cache follows what the server says.
    EXPECT_EQ(showing.CacheRidePartner(), donkey);
    // From here on the choice counts, and taking off the donkey's saddle must not overwrite it.
    showing.SetCacheRidePartner(pony);
    ZORProtocol::Request_Q_UnEquip();
    Run();
    EXPECT_EQ(showing.CacheRidePartner(), pony) << "the player has chosen it";
}

TEST_F(Rides, StayBehindWhenThePlayerActsBeforeTheAnswer) {
    EXPECT_FALSE(PlayerRide::GetOff()) << "who walks";
    // The first round has the donkey under the saddle, the second has none.
    for (const bool isSaddled : {true, false}) {
        if (!isSaddled) ZORProtocol::Request_Q_UnEquip();
        Run();
        PlayerRide::SetUpRide(true, true);
        // Getting off comes before the answer to SetUpRide, which must not put the player back on
        // the animal when it arrives.
        EXPECT_TRUE(PlayerRide::GetOff());
        Run();
        EXPECT_FALSE(PlayerRide::CheckRideEquipState());
    }
    // The same call without getting off does lead to a ride, so the result above comes from GetOff
    // and not from a refusal.
    PlayerRide::SetUpRide(true, true);
    Run();
    EXPECT_TRUE(PlayerRide::CheckRideEquipState());
}

TEST_F(Rides, GrowWithCareThreeStrokesAndFiveMealsADay) {
    int answers = 0;
    // Asks for the care data anew and returns a copy of it. The callback counts the answers that
    // brought data.
    const auto ask = [&] {
        ZORProtocol::Request_Q_PartnerCare({this, [&](bool isKnown) { answers += isKnown; }});
        Run(4);
        return *partners.TryGetPartnerCareData(PartnerType::Ride);
    };
    EXPECT_EQ(ask().Gift, 5u);
    EXPECT_EQ(answers, 1);
    Do("additem 2002 9");
    Do("additem 2016 9");
    // One stroke more than the day allows: three of the four count.
    for (int i = 0; i < 4; ++i)
        ZORProtocol::Request_Q_Stroke(donkey);
    ZORProtocol::Request_Q_Gift(donkey, 15003001);  // it doesn't eat flour
    // Six are offered and five eaten, so four of the nine remain.
    for (int i = 0; i < 6; ++i)
        ZORProtocol::Request_Q_Gift(donkey, 15002016);
    Run();
    EXPECT_EQ(Count(15002016), 4);
    EXPECT_EQ(ask().Gift, 0u);
    const auto* grown = partners.TryGetPartnerData(donkey);
    EXPECT_EQ(grown->Level, 2u);
    // Three strokes give 3 and five meals 9 each, which makes 48. The step to level 2 costs 40,
    // and 8 are left.
    EXPECT_EQ(grown->Exp, 3u + 5 * 9 - 40);
    // The key follows the level: 101 has become 102.
    EXPECT_EQ(grown->PKey, 38000102);

    Do("day 1");
    ZORProtocol::Request_Q_Gift(donkey, carrot);
    Run();
    // The five meals are back on the new day, less the carrot just eaten.
    EXPECT_EQ(ask().Gift, 4u) << "another day";
    Do("day 0");
}

TEST_F(Rides, AreLentForADayAndAsLongAsTheyAreInUse) {
    Do("additem 5801 2");
    const auto borrow = [&] {
        ZORProtocol::Send(Protocol::Outer::Item::ePacketId::Q_Use, 15005801);
        Run(4);
    };
    borrow();
    const auto* ride = partners.TryGetPartnerData(ostrich);
    ASSERT_TRUE(ride);
    EXPECT_FALSE(partners.IsRentOver(eRentType::Ride, ride->PKey));
    // Under the saddle the animal counts as in use, which keeps it past the end of its rent.
    ZORProtocol::Request_Q_Equip(ostrich);
    ZORProtocol::Request_Q_Gift(ostrich, carrot);
    Run();
    EXPECT_THAT(TakeLog(), Contains(testing::HasSubstr("PlayerPartner_Rent"))) << "it is cared for elsewhere";

    Do("day 1");
    // Lets the server time move on, so that the end of the rent is noticed.
    PassServerTime(1000);
    Run();
    // The rent has ended, but the animal stays until it is taken off the saddle; then both the
    // partner and the rent are gone.
    EXPECT_TRUE(partners.IsRentOver(eRentType::Ride, 38000501));
    EXPECT_EQ(Saddled(), ostrich);
    ZORProtocol::Request_Q_UnEquip();
    Run();
    EXPECT_FALSE(partners.CheckHasPartnerByPartnerId(ostrich));
    EXPECT_FALSE(partners.TryGetRentData(eRentType::Ride, 38000501));
    Do("day 0");
}

TEST_F(Rides, LeaveTheStageToTheNextOne) {
    Do("additem 5801 1");
    ZORProtocol::Send(Protocol::Outer::Item::ePacketId::Q_Use, 15005801);
    Run(4);
    // The donkey has the saddle, so the ostrich is merely looked at. That isn't use, and it leaves
    // as soon as its rent ends.
    UIManager::OpenUI<UIPartnerNew>(PartnerType::Ride, ostrich);
    Run(4);
    auto& window = *UIManager::GetUI<UIPartnerNew>();
    EXPECT_EQ(window.nowData.selectPartnerId, ostrich);
    Do("day 1");
    PassServerTime(1000);
    Run(30);
    EXPECT_FALSE(partners.CheckHasPartnerByPartnerId(ostrich));
    // The open window must not go on showing an animal that is gone, so it selects the donkey.
    EXPECT_EQ(window.nowData.selectPartnerId, donkey);
    Do("day 0");
}

/// Creatures near the player, by their rows.
std::vector<std::int64_t> Strolling() {
    std::vector<std::int64_t> rows;
    for (const auto& [id, entity] : Inhabitants::partners->entities())
        rows.push_back(id % 1'000'000);
    return rows;
}

TEST_F(VillageTest, AnimalsComeOneByOneAndLeaveWhenTheyAreCalled) {
    Begin();
    Arrive();
    auto& village = *ShowPartnerManager::Instance();
    // The second entry has a creature that isn't in the tables. It must not stop those behind it.
    const std::vector<ColonizerData> three{
        {donkey, 25003011}, {7, 25999999}, {pony, 25003012}, {hen, 25003013}};
    village.InitShowPartners(three);
    // Nothing appears within the call itself; the animals come while time passes.
    EXPECT_THAT(Strolling(), ElementsAre());
    EXPECT_TRUE(Until([] { return Strolling().size() == 1; }));
    EXPECT_THAT(Strolling(), ElementsAre(3011));
    EXPECT_TRUE(Until([] { return Strolling().size() == 3; }));
    EXPECT_TRUE(IsLogged("25999999")) << "who has no creature is passed over";

    // The Ref tells when the entity is destroyed, which happens later than its removal from the
    // list of inhabitants.
    Ref<BlockEntity> leaving = Inhabitants::partners->FindEntity(25003012);
    village.setShowPartner(Protocol::ePartnerUpdate::Del, {pony}, true);
    EXPECT_THAT(Strolling(), ElementsAre(3011, 3013));
    EXPECT_TRUE(leaving) << "it trots off first";
    EXPECT_TRUE(Until([&] { return !leaving; }));
    // Unlike a single farewell, clear empties the list at once.
    village.clear();
    EXPECT_THAT(Strolling(), ElementsAre());
}

TEST_F(VillageTest, AnAnimalThatIsOutTradingStrollsWhenItIsBack) {
    Begin();
    Arrive();
    auto& village = *ShowPartnerManager::Instance();
    auto& partners = PlayerData::Of<PlayerPartners>();
    Protocol::Data::PartnerData ride{.PartnerId = donkey, .PKey = 38000101};
    // The donkey is settled but away, so the pony alone may appear.
    ride.Dispatch = static_cast<std::uint32_t>(Protocol::eRideState::TradingTrip);
    partners.SetPartnerDatas(std::vector{ride});
    village.InitShowPartners(std::vector<ColonizerData>{{donkey, 25003011}, {pony, 25003012}});
    EXPECT_TRUE(Until([] { return !Strolling().empty(); }));
    EXPECT_THAT(Strolling(), ElementsAre(3012));
    ride.Dispatch = 0;
    // New partner data is enough: the village brings the donkey without another InitShowPartners.
    partners.SetPartnerDatas(std::vector{ride});
    EXPECT_TRUE(Until([] { return Strolling().size() == 2; }));
    village.clear();
}

TEST_F(VillageTest, AnAnimalIsSaddledWithTheNextConnectionWhenTheLineBreaks) {
    Begin();
    Arrive();
    // Waits for the saddle to change, with 0 standing for none.
    const auto isSaddled = [this](std::int32_t animal) {
        return Until([=, this] { return profile.looks.Avatar.RidePartnerId == animal; });
    };
    Do("additem 5301 1");
    EXPECT_TRUE(isSaddled(donkey));
    // The second animal isn't saddled by itself, so choosing it below is a real change.
    Do("additem 5302 1");
    auto& showing = PlayerData::Of<PartnerShowing>();
    // Once a saddle is put on and once it is taken off, as these are different requests.
    for (const std::int32_t chosen : {pony, 0}) {
        showing.initPartnerShowCache();
        showing.SetCacheRidePartner(chosen);
        Do(chosen != 0 ? "silent Q_Equip" : "silent Q_UnEquip");
        BeginPartnerShowProcess();
        // The process has begun and its request stays unanswered when the line breaks. The choice
        // has to survive until the next connection.
        RunFrame();
        ZOREvent::Raise(OnConnectionLost{});
        ZOREvent::Raise(OnReadyGame{});
        EXPECT_TRUE(isSaddled(chosen));
    }
}

}  // namespace
