// What the client knows of partners, rides and rents, and their order in the window.

#include "partners/RentedRide.h"
#include "partners/window/UIPartnerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerTest.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/PlayerBuffs.h"
#include "session/ServerTime.h"

namespace {

using Protocol::eRentType;
using Protocol::eRideState;
using Protocol::Data::ColonizerData;
using Protocol::Data::PartnerData;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum Protocol::ePartnerUpdate;

// The ids lead to table keys: the donkey at level 1 has 380001 * 100 + 1 = 38000101, which the
// tables and rents below shorten to 101.
constexpr std::int32_t donkey = 380001, pony = 380002, hen = 380003, goose = 380004, goat = 380005,
                       anna = 1100001;

// The key is derived from id and level, so the level also chooses the table row. A level without a
// row is possible, as with the hen at level 2.
PartnerData Ride(std::int32_t id, std::uint32_t level = 1) {
    return {id, level, 0, 0, PartnerData::GetPartnerPKey(id, static_cast<std::int32_t>(level))};
}

class Partners : public PlayerTest {
protected:
    Partners() {
        // The donkey's rows stand in the order 101, 103, 102 on purpose: tests can tell the last
        // row from the highest level. The other animals have a single row.
        SetTable<RideList>(
            "Pkey,BiologyId,OpenFlag,DistanceLimit,TradeSpeed,UnfitSpeed,AdaptEnvirenment\n"
            "101,25000001,1,120,100,60,61000001\n103,25000001,1,130,100,60,61000001\n102,25000001,1,140,100,"
            "60,\n"
            "201,25000001,0,0,0,0,\n301,25000001,0,0,0,0,\n401,25000001,0,0,0,0,\n501,25000001,1,0,0,0,\n");
        SetTable<VariableIntegerint>("Pkey,Value\n172,400\n173,500\n");
        PlayerData::Reset();
        log.clear();
    }
    // Writes the look of the avatar directly, so no request and no answer are needed.
    static void Saddle(std::int32_t ride) {
        PlayerData::Of<PlayerProfile>().looks.Avatar.setRideData(ride, 0, false);
    }

    // These references are bound before the constructor's body runs PlayerData::Reset, so the
    // fixture relies on Reset leaving the objects where they are.
    PlayerPartners& partners = PlayerData::Of<PlayerPartners>();
    PartnerShowing& showing = PlayerData::Of<PartnerShowing>();
    // The past is 1 and not 0, because HaveRentData answers 0 when there is no rent at all.
    const std::uint64_t now = TimeComponent::GetServerTime(), later = now + 60'000, past = 1;
};

TEST_F(Partners, HaveTheirLevelsInTheOrderOfTheTable) {
    const auto& rides = PlayerData::Of<PartnerService>().rideData;
    // Closed animals are listed too: OpenFlag is 0 for pony, hen and goose.
    EXPECT_THAT(rides.partnerIdList, ElementsAre(donkey, pony, hen, goose, goat));
    EXPECT_FALSE(rides.CheckIsMaxLevel(Ride(donkey, 3)));
    EXPECT_TRUE(rides.CheckIsMaxLevel(Ride(donkey, 2))) << "the last row counts";
    EXPECT_EQ(rides.GetListData(Ride(donkey, 3))->DistanceLimit, 130);
    EXPECT_EQ(rides.GetListData(donkey, 9)->Pkey, 0) << "a row of zeros";
    // Unlike a missing level of a known ride, an id that is no ride gives no row at all.
    EXPECT_FALSE(rides.GetListData(anna, 1));
    // A key of no known type falls back to Npc and leaves a message in the log.
    EXPECT_EQ(PartnerData::GetPartnerType(39), PartnerType::Npc);
    EXPECT_THAT(TakeLog(), Contains("例外的 PKey 類型：39"));
}

TEST_F(Partners, GoFurtherWithBonusesUpToALimit) {
    auto& buffs = PlayerData::Of<PlayerBuffs>();
    buffs.AddBuff(eBuffType::Buff_HorseSpeedUp, 200);
    buffs.AddBuff(eBuffType::Buff_HorseSpeedUpGrass, 300);
    buffs.AddBuff(eBuffType::Buff_HorseDistUpGrass, 100);
    // The first row is 101, with distance 120, speed 100 on fitting ground and 60 elsewhere.
    const RideList ride = *PlayerData::Of<PartnerService>().rideData.GetFirstListData(donkey);
    constexpr std::int32_t grass = 61000001, sand = 61000002;
    bool isAtHome = false;
    // Bonuses count in thousandths and add up before the limit: 200 + 300 = 500 is cut to the 400
    // of row 172, which makes 100 * 1.4 = 140.
    EXPECT_FLOAT_EQ(PlayerPartners::GetRideTradeSpeed(ride, true, grass, &isAtHome), 140);
    EXPECT_TRUE(isAtHome);
    // Without the general bonus the 300 for grass remains: 100 * 1.3 = 130.
    EXPECT_FLOAT_EQ(PlayerPartners::GetRideTradeSpeed(ride, false, grass), 130);
    // Sand doesn't suit the animal, so the lower speed counts and the grass bonus is left out: 60
    // * 1.2 = 72.
    EXPECT_FLOAT_EQ(PlayerPartners::GetRideTradeSpeed(ride, true, sand, &isAtHome), 72);
    EXPECT_FALSE(isAtHome);
    EXPECT_FLOAT_EQ(PlayerPartners::GetRideTradeSpeed(ride, true), 120);
    // The distance grows by the 100 for grass: 120 * 1.1 = 132.
    EXPECT_FLOAT_EQ(PlayerPartners::GetRideDist(ride, true, 1), 132) << "any key of the terrain will do";
    EXPECT_FLOAT_EQ(PlayerPartners::GetRideDist(ride, true, sand), 120);
}

TEST_F(Partners, WhoLeavesTakesOnlyItsOwnRentAlong) {
    partners.SetPartnerDatas(
        std::vector{Ride(hen), PartnerData{}, PartnerData{anna, 7, 0, 0, anna * 100 + 7}});
    // The empty entry in the middle is dropped.
    EXPECT_EQ(partners.partners.size(), 2u);
    EXPECT_TRUE(partners.HasPartner(PartnerType::Npc));
    partners.AddRentData({eRentType::Ride, 107, later});
    partners.AddRentData({eRentType::Ride, 301, later});
    // Anna's key is 110000107, which shortens to 107 just like the ride's 38000107, so the type
    // must be compared as well. The argument is also an element of the very list it is removed
    // from.
    partners.UpdatePartnerData(Del, partners.partners[1]);
    EXPECT_EQ(partners.HaveRentData(eRentType::Ride, 38000107), later)
        << "a villager's row has that number, too";
    partners.UpdatePartnerData(Del, Ride(hen));
    // The hen's key 38000301 shortens to 301, and this rent leaves with her.
    EXPECT_EQ(partners.HaveRentData(eRentType::Ride, 301), 0u);
    EXPECT_THAT(partners.partners, IsEmpty());
    // Empties the log, so that the next check sees the message of the second removal alone.
    TakeLog();
    partners.UpdatePartnerData(Del, Ride(hen));
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("移除沒擁有的夥伴")));
}

TEST_F(Partners, SettleAsTheWindowWantsThem) {
    const auto settled = [](std::int32_t id) { return ColonizerData{id, 25000001}; };
    std::vector<ColonizerData> ten;
    for (std::int32_t id = 1; id <= 10; ++id)
        ten.push_back(settled(id));
    showing.initPartnerShowingDatas(ten);
    showing.SetCacheRidePartner(pony);
    EXPECT_FALSE(showing.CheckRideEquipedInUIPartner(pony)) << "the window isn't open";

    showing.initPartnerShowCache();
    // Without an open cache the choice is ignored.
    showing.SetCacheRidePartner(pony);
    EXPECT_TRUE(showing.CheckRideEquipedInUIPartner(pony));
    // Two of these four entries change something: 3 goes and the donkey comes, while 4 was already
    // there and the pony wasn't. The count stays 10 - 1 + 1.
    showing.addPartnerShowCache(3, false);
    showing.addPartnerShowCache(donkey, true);
    showing.addPartnerShowCache(4, true);
    showing.addPartnerShowCache(pony, false);
    EXPECT_EQ(showing.partnerShowingCount(), 10);
    EXPECT_FALSE(showing.checkPartnerShowing(3));
    EXPECT_TRUE(showing.checkPartnerShowing(donkey));
    // Puts 3 back as it was, so dropUnchanged leaves the donkey as the one real change.
    showing.addPartnerShowCache(3, true);
    showing.dropUnchanged();
    EXPECT_THAT(showing.partnerShowCache, ElementsAre(std::pair(donkey, true)));

    showing.updatePartnerShowingData(Del, settled(5));
    // 6 is settled already and isn't counted twice: nine remain after 5 has left, and the donkey
    // waiting in the cache is the tenth.
    showing.updatePartnerShowingData(Protocol::ePartnerUpdate{2}, settled(6));
    EXPECT_EQ(showing.partnerShowingCount(), 10) << "one left, one comes";
}

TEST_F(Partners, StandInTheWindowByWhatTheyDo) {
    partners.SetPartnerDatas(std::vector{Ride(donkey, 3), Ride(pony), Ride(hen, 2), Ride(goose)});
    Saddle(pony);
    Protocol::Data::sCaravanFullData caravan{.Owner = 1};
    caravan.MoveData.PartnerId = donkey;
    caravan.MoveData.CaravanState = Protocol::eBigMapCaravanState::Success;
    PlayerData::Of<PlayerCaravans>().SetPlayerCaravanFullDatas(std::vector{caravan});
    EXPECT_EQ(partners.partners[0].FixRideState(), eRideState::Load);
    // The donkey out with the caravan comes first, then the saddled pony, and the goat, which the
    // player doesn't own, is last.
    EXPECT_THAT(UIPartnerData::GetSortedPartnerIdList(false), ElementsAre(donkey, pony, goose, hen, goat));

    // The goose's rent is over now. The short list leaves it out, and the full one puts it behind
    // the hen, among those that can't be used.
    partners.AddRentData({eRentType::Ride, 401, past});
    EXPECT_THAT(UIPartnerData::GetSortedPartnerIdList(false), ElementsAre(donkey, pony, hen, goat));
    EXPECT_THAT(UIPartnerData::GetSortedPartnerIdList(true), ElementsAre(donkey, pony, hen, goose, goat));
    // A new rent for the same row replaces the old time, which brings back the first order.
    partners.AddRentData({eRentType::Ride, 401, later});
    EXPECT_THAT(UIPartnerData::GetSortedPartnerIdList(false), ElementsAre(donkey, pony, goose, hen, goat));

    // Takes the goose away, as the list keeps the order in which it was set.
    partners.partners.pop_back();
    UIPartnerData data;
    data.setPartnerType(PartnerType::Ride, true, true);
    EXPECT_EQ(data.selectPartnerId, donkey);
    // An animal the player doesn't own can still be selected: its table row is there to be shown,
    // but there is no data of its own.
    data.setSelectPartner(goat, false);
    EXPECT_FALSE(data.haveSelectData()) << "it isn't the player's";
    EXPECT_EQ(data.select.rideListData->Pkey, 38000501);
}

TEST_F(Partners, OfARentThatIsOverAreTakenOutOfUse) {
    EXPECT_FALSE(CheckDealTimeoutRentRideData().rideRentData);
    partners.SetPartnerDatas(std::vector{Ride(donkey), Ride(pony)});
    partners.AddRentData({eRentType::Ride, 201, later});
    EXPECT_FALSE(CheckDealTimeoutRentRideData().isTimeout);

    // Replaces the running rent of the pony by one that has ended.
    partners.AddRentData({eRentType::Ride, 201, past});
    showing.initPartnerShowingDatas(std::vector{ColonizerData{pony}});
    Saddle(pony);
    // The cache has to be open before the check, which takes the pony off the saddle and out of
    // the village in the cache.
    showing.initPartnerShowCache();
    const auto found = CheckDealTimeoutRentRideData();
    EXPECT_TRUE(found.isTimeout);
    EXPECT_TRUE(found.isUsing);
    EXPECT_EQ(showing.CacheRidePartner(), 0);
    EXPECT_FALSE(showing.checkPartnerShowing(pony));
    EXPECT_FALSE(partners.TryGetUsingRideRentData()) << "nothing is left of it when the window closes";
}

}  // namespace
