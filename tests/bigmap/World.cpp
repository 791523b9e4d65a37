// The big map as the offline library has it: who and what stands where, and what the player may do there.

#include <map>
#include <set>

#include "bigmap/BigMapPathFindComponent.h"
#include "bigmap/BlockImage.h"
#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/view/BigMapView.h"
#include "data/rows/MapRows.h"
#include "player/OfflinePlayer.h"
#include "player/PlayerUnit.h"
#include "protocol/BigMapGrid.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"

namespace {

using namespace BigMapGrid;
using namespace Protocol::Outer::BigMap;
using Protocol::eErrorId;
using Protocol::Data::sBookMarkData;
using Protocol::Data::sDynUnitData;
using testing::ElementsAre;

// Sends questions to the offline server and keeps what comes back. The constructor ties each
// answer to a Take method, which stores it in a member; Look, Ask and Markets send, let the server
// work and return that member. Nothing is returned by the sending itself, so a member holds the
// latest answer until another one comes.
class BigMapWorld : public OfflinePlayer {
protected:
    static constexpr std::uint32_t home = 320400, robin = 900001, robins = 320405;

    BigMapWorld() {
        MessageTable::On(ePacketId::A_QueryView, this, &BigMapWorld::TakeView);
        MessageTable::On(ePacketId::A_Search, this, &BigMapWorld::TakeMarkets);
        MessageTable::On(ePacketId::A_QueryLockArea, this, &BigMapWorld::TakeLocks);
        MessageTable::On(ePacketId::N_UnlockArea, this, &BigMapWorld::TakeOpened);
        MessageTable::On(ePacketId::A_QueryBookMark, this, &BigMapWorld::TakeBookMarks);
        // These four answers carry only a code, so one method takes them all. Ask works just for
        // questions that are answered by one of them.
        for (const auto answer : {ePacketId::A_MoveTo, ePacketId::A_AddBookMark, ePacketId::A_RemoveBookMark,
                                  ePacketId::A_ModifyBookMark})
            MessageTable::On(answer, this, &BigMapWorld::TakeResult);
        // The image of the ground loads over several frames, and the tests ask it about cells at
        // once, so nothing starts before it is there.
        while (!areas.blockImage().isLoaded())
            RunFrames();
        Settle();
    }
    ~BigMapWorld() override {
        // The frames after Destroy let the removal take place before the next test builds its own
        // map.
        map->Destroy();
        RunFrames();
    }

    // Own() shows only what the server has told, so the unit is asked for afresh. The log is
    // emptied so that a test sees just its own entries.
    void Settle() {
        ZORProtocol::Q_QuerySelf();
        Update();
        log.clear();
    }
    const PlayerUnit& Own() const { return PlayerData::Of<PlayerUnit>(); }

    /// All in view, by region; and how many packets it took.
    std::map<std::uint32_t, std::vector<sDynUnitData>> Look(std::uint32_t region, eBigMapViewScale scale,
                                                            std::uint32_t cell) {
        // View and counters start anew, since TakeView adds to them with each packet.
        view.clear();
        packets = finished = 0;
        ZORProtocol::Send(ePacketId::Q_QueryView, Q_QueryView{region, scale, cell});
        // One answer may be spread over several packets, so the server gets four turns to send
        // them all.
        for (int i = 0; i < 4; ++i)
            Update();
        return view;
    }
    template <class... Parts>
    eErrorId Ask(ePacketId question, const Parts&... parts) {
        // A value from an earlier question must not pass for the answer to this one, so the result
        // is set before sending.
        result = eErrorId{1};
        ZORProtocol::Send(question, parts...);
        Update();
        return result;
    }
    // Without an answer this returns the markets of the time before, as the member isn't emptied
    // first.
    std::vector<sDynUnitData> Markets() {
        ZORProtocol::Send(ePacketId::Q_Search);
        Update();
        return markets;
    }

    // Members are made in the order in which they stand here: map has to come before areas, which
    // is added to it.
    Ref<Object> map = Object::Create("map");
    BigMapAreas& areas = *map->Add<BigMapAreas>();

    std::map<std::uint32_t, std::vector<sDynUnitData>> view;
    int packets = 0, finished = 0;
    std::vector<sDynUnitData> markets;
    std::vector<std::uint64_t> locks;
    std::vector<std::uint32_t> opened;
    std::vector<sBookMarkData> bookMarks;
    eErrorId result{};

private:
    // Collects one answer from its packets. None may come after the one that carries Finish, and
    // none may hold more than 100 units. A region gets an entry as soon as a packet names it, even
    // with no units in it.
    void TakeView(const A_QueryView& packet, const std::vector<sDynUnitData>& units) {
        EXPECT_EQ(finished, 0);
        EXPECT_LE(units.size(), 100u);
        ++packets;
        finished += packet.Data.Finish;
        auto& all = view[packet.MapId];
        all.insert(all.end(), units.begin(), units.end());
    }
    // Replaces the earlier markets instead of adding to them, unlike TakeView.
    void TakeMarkets(const A_Search& /*answer*/, const std::vector<sDynUnitData>& units) { markets = units; }
    void TakeLocks(const ResultList& /*answer*/, const std::vector<std::uint64_t>& words) { locks = words; }
    void TakeOpened(const ResultList& /*notice*/, const std::vector<std::uint32_t>& keys) { opened = keys; }
    void TakeBookMarks(const ResultList& /*answer*/, const std::vector<sBookMarkData>& all) {
        bookMarks = all;
    }
    void TakeResult(eErrorId code) { result = code; }
};

// Returns a pointer into the list that was passed, or null if nothing stands on the cell. The list
// has to outlive the pointer.
const sDynUnitData* At(const std::vector<sDynUnitData>& units, std::uint32_t cell) {
    const auto found = std::ranges::find(units, cell, &sDynUnitData::Grid);
    return found == units.end() ? nullptr : &*found;
}

/// Each place is free ground, and a caravan finds there without getting its feet wet.
TEST_F(BigMapWorld, WaysLeadToAllPlaces) {
    BigMapPathFindComponent* finder = map->Add<BigMapView>()->PathFind();
    const Vector3 region = BigMapRegion::FindRegion(1, true)->pos,
                  start = region + Vector3(XOf(home), 0, ZOf(home));
    int places = 0;
    GameDataManager::LoopTable<MapAreaStronghold>([&](const MapAreaStronghold& row) {
        // The table counts cells from 1 and the ground from 0, hence the - 1. CheckOk wants the
        // cell within the region, Trace the place in the world.
        const auto place = ListOf<std::int32_t>(row.StrongholdCoordinate);
        const Vector3 corner(place[0] - 1, 0, place[1] - 1), target = region + corner;
        // The place itself and its four neighbours have to be free ground.
        for (const auto& [x, z] : {std::pair(0, 0), {1, 0}, {-1, 0}, {0, 1}, {0, -1}})
            EXPECT_TRUE(areas.blockImage().CheckOk(corner.x + x, corner.z + z)) << row.Pkey;
        // ASSERT leaves only this lambda, not the test. A place without a way is then not counted,
        // so the 16 below fails too.
        ASSERT_TRUE(finder->Trace(start, target)) << row.Pkey;
        Vector3 last(0);
        // Walks the way to its end; the last position has to be the target exactly, not just near
        // it.
        while (const auto next = finder->NextPosition(1))
            last = *next;
        EXPECT_EQ(last, target) << row.Pkey;
        ++places;
    });
    EXPECT_EQ(places, 16);
    EXPECT_FALSE(finder->NextPosition(1));
}

/// Two meadows with a river between them, and one ford.
TEST_F(BigMapWorld, WaysLeadRoundWhatIsInTheWay) {
    BigMapPathFindComponent* finder = map->Add<BigMapView>()->PathFind();
    BlockImage& image = areas.blockImage();
    // Without an image no cell is free, so the test can draw its own ground on an empty one.
    image.Unload();
    EXPECT_FALSE(image.CheckOk(XOf(home), ZOf(home)));
    constexpr int river = 4, ford = 8, end = 8;
    // Draws 9 by 9 free cells, all but column 4, which is open only at z = 8. Cells that aren't
    // drawn stay closed, so there is no way round the outside.
    for (int x = 0; x <= end; ++x)
        for (int z = 0; z <= end; ++z)
            if (x != river || z == ford) image.Write(x, z, 1);
    EXPECT_TRUE(image.CheckOk(0, 0));

    const Vector3 region = BigMapRegion::FindRegion(1, true)->pos, from = region,
                  to = region + Vector3(end, 0, 0);
    ASSERT_TRUE(finder->Trace(from, to));
    std::vector<Vector3> way;
    while (const auto next = finder->NextPosition(1))
        way.push_back(*next);
    ASSERT_GE(way.size(), 2u);
    EXPECT_EQ(way.back(), to);
    // Start and target both lie at z = 0, so a way that touches z = 8 can only have gone over the
    // ford.
    EXPECT_TRUE(std::ranges::any_of(way, [](const Vector3& place) { return place.z == ford; }));

    EXPECT_FALSE(finder->Trace(from, region + Vector3(river, 0, 0))) << "one can't stand in the river";
    // Closing the one ford cuts the meadows apart. A Trace that fails leaves no way to walk.
    image.Write(river, ford, 0);
    EXPECT_FALSE(finder->Trace(from, to));
    EXPECT_FALSE(finder->NextPosition(1));
}

TEST_F(BigMapWorld, PeopleLiveAllOverTheMap) {
    const auto wide = Look(1, eBigMapViewScale::Level_4, home)[1];
    EXPECT_NEAR(static_cast<double>(wide.size()), 300, 40);
    // Adding 99 before dividing rounds up: 300 units make 3 packets, 301 make 4. So each packet
    // but the last has to be full.
    EXPECT_EQ(packets, static_cast<int>(wide.size() + 99) / 100);
    EXPECT_EQ(finished, 1);
    std::set<std::uint32_t> cells;
    for (const sDynUnitData& unit : wide) {
        EXPECT_TRUE(areas.blockImage().CheckOk(XOf(unit.Grid), ZOf(unit.Grid)));
        // insert tells whether the cell is new, so two units on one cell fail here.
        EXPECT_TRUE(cells.insert(unit.Grid).second);
    }
    const auto near = Look(1, eBigMapViewScale::Level_1, home)[1];
    EXPECT_GE(near.size(), 2u);
    EXPECT_LE(near.size(), 5u);
    // ASSERT, because the lines below follow the pointers.
    ASSERT_TRUE(At(near, home) && At(near, robins));
    EXPECT_EQ(At(near, home)->Param_2, static_cast<std::int32_t>(profile.data.PlayerId));
    EXPECT_EQ(At(near, robins)->Param_2, static_cast<std::int32_t>(robin));
    EXPECT_EQ(At(near, robins)->Param_3, static_cast<std::int32_t>(robin + 1));

    // Where four regions meet; the fourth is closed.
    const auto corner = Look(2, eBigMapViewScale::Level_4, GridAt(799, 799));
    EXPECT_EQ(corner.size(), 3u);
    EXPECT_EQ(finished, 1);
    for (const auto& [region, units] : corner)
        EXPECT_GT(units.size(), 20u) << region;
    EXPECT_TRUE(Look(9, eBigMapViewScale::Level_4, 1)[9].empty());
    EXPECT_EQ(finished, 1) << "an empty answer is one, too";
}

TEST_F(BigMapWorld, LandIsOpenedForAllItsAreas) {
    // Each word holds 64 areas, one bit each, and a set bit means closed: area 130 is bit 2 of
    // word 2.
    const auto isLocked = [&](std::uint32_t area) { return (locks[area / 64] >> area % 64 & 1) != 0; };
    ZORProtocol::Send(ePacketId::Q_QueryLockArea);
    Update();
    ASSERT_EQ(locks.size(), 5u);
    EXPECT_FALSE(isLocked(AreaOfGrid(home)));
    const std::uint32_t forest = 1;
    EXPECT_TRUE(isLocked(forest));
    // Counted before the forest is opened, to compare with the 2 at the end.
    EXPECT_EQ(Markets().size(), 1u) << "none travels through land that is closed";

    Do("addexp 20000");
    Do("addmoney 0 900");
    Do("additem 3003 6");
    // Read after the money was added, so that the difference is just the price of 900.
    const std::uint32_t coins = Coins();
    constexpr std::int32_t forestStep = 39000500;
    ZORProtocol::Send(Protocol::Outer::Unlock::ePacketId::Q_Unlock, forestStep);
    Update();
    EXPECT_EQ(Coins(), coins - 900);
    EXPECT_EQ(opened.size(), 55u);
    // The notice fills only opened. The words in locks are still the old ones until they are asked
    // for again.
    ZORProtocol::Send(ePacketId::Q_QueryLockArea);
    Update();
    EXPECT_FALSE(isLocked(forest));
    EXPECT_EQ(Markets().size(), 2u);
}

TEST_F(BigMapWorld, MarketsAreElsewhereEachDay) {
    const std::uint32_t today = Markets().at(0).Grid;
    // Asked twice on the same day, the market has to stay where it is, and the view has to show it
    // on the same cell.
    EXPECT_EQ(Markets().at(0).Grid, today);
    EXPECT_TRUE(At(Look(1, eBigMapViewScale::Level_1, today)[1], today));
    Do("day 1");
    EXPECT_NE(Markets().at(0).Grid, today);
    Do("day 0");
}

TEST_F(BigMapWorld, TheVillageMovesToFreeOpenLand) {
    constexpr std::int32_t cart = 15005501;
    // A row has 800 cells, so this is the same x three rows further on, still near enough to be
    // seen from home.
    const std::uint32_t meadow = home + 800 * 3;
    EXPECT_EQ(Ask(ePacketId::Q_MoveTo, meadow), eErrorId::BigMap_MoveToFail) << "without a cart";
    Do("additem 5501 2");
    // A village, the cell beside it, the market at (430, 392) and a corner of the map that can't
    // be had; 0 and 640001 lie just outside the 800 * 800 cells. A refusal must not use up a cart,
    // which the count below checks.
    for (const std::uint32_t taken : {robins, robins + 1, GridAt(429, 391), GridAt(10, 3), 0u, 640001u})
        EXPECT_EQ(Ask(ePacketId::Q_MoveTo, taken), eErrorId::BigMap_MoveToFail_HasBlock) << taken;
    EXPECT_EQ(Count(cart), 2);
    EXPECT_EQ(Ask(ePacketId::Q_MoveTo, meadow), eErrorId::Success);
    EXPECT_EQ(Count(cart), 1);

    // Entering again shows that the move was stored and not just answered.
    Enter(account);
    Settle();
    EXPECT_EQ(Own().Unit.Grid, meadow);
    const auto near = Look(1, eBigMapViewScale::Level_1, home)[1];
    EXPECT_TRUE(At(near, meadow));
    EXPECT_FALSE(At(near, home));
}

TEST_F(BigMapWorld, PlacesAreKept) {
    const sBookMarkData lake{2, 50, 1, "at the lake"};
    EXPECT_EQ(Ask(ePacketId::Q_AddBookMark, lake), eErrorId::Success);
    // Adding never overwrites: a slot in use is refused, and only Q_ModifyBookMark changes it.
    // Slots go from 0 to 19, cells start at 1 and types end at 3, so the next three each break one
    // rule.
    EXPECT_EQ(Ask(ePacketId::Q_AddBookMark, lake), eErrorId::BigMap_BookMarkFail_Idx) << "it is taken";
    EXPECT_EQ(Ask(ePacketId::Q_AddBookMark, sBookMarkData{20, 50, 1, ""}), eErrorId::BigMap_BookMarkFail_Idx);
    EXPECT_EQ(Ask(ePacketId::Q_AddBookMark, sBookMarkData{3, 0, 1, ""}), eErrorId::BigMap_BookMarkFail_Grid);
    EXPECT_EQ(Ask(ePacketId::Q_AddBookMark, sBookMarkData{3, 5, 4, ""}), eErrorId::BigMap_BookMarkFail_Type);
    EXPECT_EQ(Ask(ePacketId::Q_ModifyBookMark, sBookMarkData{2, 60, 3, "湖邊"}), eErrorId::Success);
    EXPECT_EQ(Ask(ePacketId::Q_AddBookMark, sBookMarkData{0, 70, 2, ""}), eErrorId::Success);
    EXPECT_EQ(Ask(ePacketId::Q_RemoveBookMark, std::uint8_t{0}), eErrorId::Success);

    Enter(account);
    Settle();
    ZORProtocol::Send(ePacketId::Q_QueryBookMark);
    Update();
    // Slot 0 was removed and slot 2 was changed, so one place is left, with the later cell and
    // memo.
    ASSERT_EQ(bookMarks.size(), 1u);
    EXPECT_EQ(bookMarks[0].Grid, 60u);
    EXPECT_EQ(std::string(bookMarks[0].Memo), "湖邊");
}

TEST_F(BigMapWorld, LooksAreBoughtThenWorn) {
    using enum Protocol::Outer::VillageSkin::ePacketId;
    constexpr std::int32_t redRoofs = 49000001, lighthouse = 49000002;
    // Asks the server each time, since the questions sent before it have no answer that this class
    // takes.
    const auto worn = [&] {
        Settle();
        return Own().Unit.Param_1;
    };
    EXPECT_EQ(worn(), 49000000);
    ZORProtocol::Send(Q_ChangeSkin, redRoofs);
    EXPECT_EQ(worn(), redRoofs) << "a ready player has it";
    Do("addmoney 0 2500");
    const std::uint32_t coins = Coins();
    // Both are refused: the purchase for the level, the change because the skin isn't owned.
    // Neither may cost anything, though the money would be enough.
    ZORProtocol::Send(Q_BuySkin, lighthouse);
    ZORProtocol::Send(Q_ChangeSkin, lighthouse);
    EXPECT_EQ(worn(), redRoofs) << "the level is too low";
    EXPECT_EQ(Coins(), coins);
    Do("addexp 20000");
    ZORProtocol::Send(Q_BuySkin, lighthouse);
    ZORProtocol::Send(Q_ChangeSkin, lighthouse);
    EXPECT_EQ(worn(), lighthouse);
    EXPECT_EQ(Coins(), coins - 2500);
}

TEST_F(BigMapWorld, ANewcomersVillageGetsItsPlaceWithALesson) {
    constexpr std::uint16_t firstOfMap = 480;
    Do("newplayer");
    // Another account is entered, as the one in use already has its village.
    Enter(account += 2);
    ZORProtocol::Q_QuerySelf();
    Update();
    EXPECT_EQ(Own().MapId, 0u);
    // Without a place on the map the question isn't even sent, which Send tells by returning
    // false.
    EXPECT_FALSE(ZORProtocol::Send(ePacketId::Q_Search));
    ZORProtocol::Send(Protocol::Outer::NewbieTeach::ePacketId::Q_Change, firstOfMap, std::uint8_t{1});
    // The test doesn't ask for the unit again: the step of the lesson is enough to bring map and
    // cell.
    Update();
    EXPECT_EQ(Own().MapId, 1u);
    EXPECT_EQ(Own().Unit.Grid, home);
}

}  // namespace
