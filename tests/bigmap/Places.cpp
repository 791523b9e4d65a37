// Which land is open, and what the player keeps.

#include "bigmap/MapTest.h"
#include "bigmap/WorldList.h"
#include "events/BigMapEvents.h"
#include "player/caravans/PlayerTrade.h"

namespace {

using Protocol::Outer::BigMap::A_QueryWorldList;
using Protocol::Outer::BigMap::eMapStatus;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

using BigMapPlaces = MapTest;

TEST_F(BigMapPlaces, AreasAreLockedUntilTheServerSaysOtherwise) {
    AreaLocks& locks = *AreaLocks::instance();
    std::vector<bool> told;
    locks.changed.Add({this, [&](bool playAni) { told.push_back(playAni); }});
    EXPECT_TRUE(AreaLocks::IsInLockedArea(1));

    // In two packets
    locks.Q_QueryLockArea();
    // A set bit locks an area: key k is bit k % 64 of word k / 64, so 0b110 locks 1 and 2. This is
    // the first of two packets, and nothing counts as known until the second.
    Tell(ePacketId::A_QueryLockArea, ResultList{{}, {0, 1}}, std::uint64_t{0b110});
    EXPECT_FALSE(locks.isKnown());
    Tell(ePacketId::A_QueryLockArea, ResultList{{}, {1, 1}}, std::uint64_t{0b1});
    const auto full = [](std::int32_t key) { return TableTool<MapAreaLayout>::MakeFullID(key); };
    // Key 64 is bit 0 of the second word and 65 its bit 1. Keys past the two words, such as 128,
    // count as locked, and so do 0 and -1, which name no area.
    for (const auto& [key, isLocked] : {std::pair(0, true),
                                        {1, true},
                                        {2, true},
                                        {3, false},
                                        {full(3), false},
                                        {64, true},
                                        {65, false},
                                        {127, false},
                                        {128, true},
                                        {full(0), true},
                                        {-1, true}})
        EXPECT_EQ(AreaLocks::IsInLockedArea(key), isLocked) << key;
    // An area is 50 cells wide, so x 100 gives 100 / 50 + 1 = 3, which is open.
    EXPECT_FALSE(AreaLocks::IsInLockedArea(100, 0)) << "the third area";
    EXPECT_TRUE(AreaLocks::IsInLockedArea(100, 900)) << "outside of all regions";

    // Three keys in one packet. 500 would be in word 7 and the list has two words, so it stays
    // locked.
    Tell(ePacketId::N_UnlockArea, ResultList{{}, {1, 3}}, 2u, 64u, 500u);
    EXPECT_FALSE(AreaLocks::IsInLockedArea(2) || AreaLocks::IsInLockedArea(64));
    EXPECT_TRUE(AreaLocks::IsInLockedArea(1) && AreaLocks::IsInLockedArea(500));

    // A second answer takes the first one's place.
    locks.Q_QueryLockArea();
    // One word now, so 64 lies past the end and is locked again, though it was opened above.
    Tell(ePacketId::A_QueryLockArea, ResultList{{}, {1, 1}}, std::uint64_t{0});
    EXPECT_TRUE(AreaLocks::IsInLockedArea(64));
    // The half answer told nobody; true came with the unlocking.
    EXPECT_THAT(told, ElementsAre(false, true, false));
}

TEST_F(BigMapPlaces, WhatIsKeptIsSeenAtOnceAndTakenBackWhenRefused) {
    BookMarks& marks = *BookMarks::instance();
    const auto updates = Count<OnUpdateBigMapBookmark>();
    const Protocol::Data::sBookMarkData lake{2, 50, 1, "at the lake"}, empty{3, 0, 0, ""};
    marks.Q_QueryBookMark();
    Tell(ePacketId::A_QueryBookMark, ResultList{{}, {0, 1}}, lake);
    EXPECT_EQ(*updates, 0);
    Tell(ePacketId::A_QueryBookMark, ResultList{{}, {1, 1}}, empty);
    EXPECT_EQ(*updates, 1);
    EXPECT_TRUE(marks.Find(2));
    EXPECT_FALSE(marks.Find(3)) << "no kind: an empty slot";

    // Slot 3 is free, so this goes out as 10821. The memo is cut after 19 characters.
    marks.Q_AddBookMark({3, 60, 2, "a note that is far too long, 草原"});
    // Slot 2 already holds the lake, so this is sent as a change, 10825.
    marks.Q_AddBookMark({2, 70, 2, ""});
    // Nothing is kept in slot 4: no packet and no update.
    marks.Q_RemoveBookMark(4);
    marks.Q_RemoveBookMark(2);
    EXPECT_EQ(sent[1].As<Protocol::Data::sBookMarkData>().Memo.Text(), "a note that is far ");
    EXPECT_THAT(Numbers(), ElementsAre(10827, 10821, 10825, 10823));
    EXPECT_FALSE(marks.Find(2));
    EXPECT_EQ(*updates, 4) << "lists hear of each change before its answer: who sees nothing taps again";
    Tell(ePacketId::A_AddBookMark, eErrorId::Success);
    EXPECT_EQ(*updates, 5);

    // A refusal empties the list and asks for it anew with 10827, without telling the lists yet.
    Tell(ePacketId::A_RemoveBookMark, eErrorId::BigMap_BookMarkFail);
    EXPECT_THAT(Numbers(), ElementsAre(10827));
    EXPECT_THAT(marks.bookMarkDatas(), IsEmpty());
    EXPECT_EQ(*updates, 5);
}

TEST_F(BigMapPlaces, RegionsAreClosedUnlessTheListOpensThem) {
    // The count says 300 though two ids are given. Region 3 is listed as under repair: it opens
    // but is marked. Region 1 isn't in the list and is closed.
    A_QueryWorldList list{.MapCount = 300};
    list.MapId = {3, 99};
    list.MapStatus = {eMapStatus::Repair, eMapStatus::Open};
    EXPECT_TRUE(ZORProtocol::Q_QueryWorldList());
    Tell(ePacketId::A_QueryWorldList, list);
    const BigMapRegion &first = *BigMapRegion::FindRegion(1, true),
                       &second = *BigMapRegion::FindRegion(3, true);
    EXPECT_TRUE(first.isLock && first.isRepair);
    EXPECT_TRUE(!second.isLock && second.isRepair);
    EXPECT_EQ(BigMapRegion::GetAreaID(10, 10), 0);
    // Region 3 starts at x 800, so 810 is in its first area: 3 * 1000 + 1. In the closed region 1
    // the answer is 0.
    EXPECT_EQ(BigMapRegion::GetAreaID(810, 10), 3001);

    PlayerData::Of<PlayerUnit>().MapId = 0;
    sent.clear();
    EXPECT_FALSE(ZORProtocol::Q_QueryWorldList()) << "the player has no place on the map yet";
    EXPECT_THAT(sent, IsEmpty());
}

TEST_F(BigMapPlaces, NewsOfTradePointsLeaveOutEmptyPlaces) {
    const auto heard = Count<OnTradeUseInfoSuccessed>();
    // The zeros are empty places and are dropped. A list of none then clears what was kept, and
    // both are told.
    Tell(ePacketId::A_QueryLimit, ResultList{{}, {1, 3}}, 0, 5, 0);
    EXPECT_THAT(PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds, ElementsAre(5));
    Tell(ePacketId::A_QueryLimit, ResultList{{}, {1, 0}});
    EXPECT_THAT(PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds, IsEmpty());
    EXPECT_EQ(*heard, 2);
}

}  // namespace
