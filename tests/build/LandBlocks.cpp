/*
 * Checks how blocks of land are laid, bought, improved, rented and made, by sending the manager
 * its own messages and reading the outcome. An edit changes only a trial copy; SetDataOKC accepts
 * that copy, SetDataCancelC drops it, and SubmitC sends what was accepted to the village. At and
 * MayPut ask the manager about the plan while InVillage reads the domain, so a test can tell the
 * two apart. Slots lie on a grid of four by four, slot = 4 * row + column, and each covers twenty
 * cells by twenty.
 */
#include <algorithm>

#include "build/DBSetManager.h"
#include "build/blocks/UIBlockMaker.h"
#include "build/blocks/UIDBSetUnlock.h"
#include "build/blocks/UIDomainblockGrid.h"
#include "build/blocks/UIDomainblockGridItem.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerMoney.h"
#include "player/PlayerRequests.h"
#include "player/items/PlayerStorage.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIUnlockConfirm.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"

namespace {

using BlockData = DBSetManager::BlockData;

/// The player at home, with the village's land: an orchard in slot 0, the pond in 4, the hamlet in 9, the
/// grove in 15, and the field over 6, 7, 10 and 11.
class LandBlocks : public VillageTest {
protected:
    // Blocks are named by keys without their leading digits: hill is 6 here and 44000006 in a
    // request to buy it. meadow is what the village has where no block was laid, wild what a slot
    // shows that isn't open yet.
    static constexpr std::int32_t field = 1, orchard = 2, hamlet = 3, pond = 4, hill = 6, meadow = 100,
                                  wild = 84, orderBoard = 40000801;

    void SetUp() override {
        Begin();
        Arrive();
        DBSetManager::ResetDataC::Do(Manager());
    }
    static DBSetManager* Manager() { return DBSetManager::_instance(); }
    static BlockData At(int slot) {
        BlockData asked;
        asked.index = slot;
        return DBSetManager::GetBlockDataC::Ask(Manager(), asked);
    }
    // The manager answers with a whole BlockData, in which a licence other than 0 means yes. Put
    // doesn't ask this first, so a test can lay what the player has no right to.
    static bool MayPut(int slot, std::int32_t pkey, int rotation = 0) {
        return DBSetManager::CheckAddBlockC::Ask(Manager(), BlockData{slot, pkey, rotation}).licence != 0;
    }
    static void Put(int slot, std::int32_t pkey) {
        DBSetManager::AddBlockC::Do(Manager(), BlockData{slot, pkey});
    }
    // A block is found only at its first slot, so 0 also comes back for a slot that a larger block
    // covers.
    static std::int32_t InVillage(int slot) {
        const auto* block = Domain::GetSimpleDomainBlockByIndex(slot);
        return block ? block->BlockPKey : 0;
    }
    static std::uint32_t Coins() { return PlayerData::Of<PlayerMoney>().currency.Coin; }
    static int Count(std::int32_t item) {
        return PlayerData::Of<PlayerItems>().GetSingleStorageItem(item).Num;
    }
    // Where something must not happen there is no condition for Until to wait for, so a fixed
    // number of frames passes instead.
    static void Wait(int frames = 15) {
        for (int frame = 0; frame < frames; ++frame)
            RunFrame();
    }
};

TEST_F(LandBlocks, AreTriedOnACopyAndSwapPlaces) {
    Put(9, pond);
    EXPECT_EQ(At(9).pkey, pond);
    EXPECT_EQ(At(4).pkey, hamlet) << "it goes where the pond was";
    DBSetManager::SetDataCancelC::Do(Manager());
    EXPECT_EQ(At(9).pkey, hamlet);

    EXPECT_FALSE(MayPut(3, field)) << "half of it would lie outside";
    EXPECT_FALSE(MayPut(1, hill)) << "the player hasn't got it";
    EXPECT_TRUE(MayPut(1, orchard));
    // The field moves one column to the left and now covers 5, 6, 9 and 10. That takes slot 9 from
    // the hamlet, which ends in 11, one of the two slots that the field has left.
    Put(5, field);
    EXPECT_EQ(At(5).pkey, field);
    EXPECT_EQ(At(11).pkey, hamlet) << "on the field's other side";

    // The plan takes the hill although it isn't owned, and only the submission turns it down, so
    // slot 1 stays meadow. ResetDataC then starts again from the village, which is why the field
    // has to be laid a second time.
    Put(1, hill);
    EXPECT_FALSE(MayPut(1, hill)) << "trying it gives no right to it";
    DBSetManager::SetDataOKC::Do(Manager());
    DBSetManager::SubmitC::Do(Manager());
    Wait();
    EXPECT_EQ(InVillage(1), meadow);
    DBSetManager::ResetDataC::Do(Manager());
    Put(5, field);

    DBSetManager::SetDataOKC::Do(Manager());
    // The answer is 1 while the accepted plan differs from the village and 0 once the two agree.
    EXPECT_EQ(DBSetManager::CheckSubmitC::Ask(Manager()), 1);
    DBSetManager::SubmitC::Do(Manager());
    EXPECT_TRUE(Until([] { return InVillage(5) == field; }));
    EXPECT_EQ(InVillage(11), hamlet);
    EXPECT_EQ(InVillage(9), 0) << "covered";
    EXPECT_EQ(DBSetManager::CheckSubmitC::Ask(Manager()), 0);
    // Slot 11 is column 3 of row 2, so its land begins at x = 3 * 20 = 60 and y = 2 * 20 = 40. The
    // board came from slot 9, which begins at 20 and 40.
    EXPECT_TRUE(Until([] {
        const auto boards = Building::GetBuildingByPkey(orderBoard);
        return !boards.empty() && boards.front()->x >= 60 && boards.front()->y >= 40;
    })) << "it goes with its land";
}

TEST_F(LandBlocks, LeaveTheirBuildingsInStorage) {
    const std::int32_t gone = hamlet;
    DBSetManager::RemoveBlockByPkey::Do(Manager(), gone);
    // The list of buildings that lose their place must be brought up to date before it is walked.
    // The loop message gives the first entry when asked without one, the next when handed the
    // last, and null at the end.
    DBSetManager::UpdateRemoveBuildingIDsC::Do(Manager());
    const NPtr first = DBSetManager::LoopRemoveBuildingIDsC::Ask(Manager());
    ASSERT_TRUE(first.IsNotNull());
    EXPECT_EQ(first.ToStruct<DBSetManager::RemoveBuildingData>().pkey, orderBoard);
    EXPECT_TRUE(DBSetManager::LoopRemoveBuildingIDsC::Ask(Manager(), first).IsNull());
    DBSetManager::SetDataOKC::Do(Manager());
    // No frame passes between the taps, so the second submission comes before the first has been
    // answered.
    for (int tap = 0; tap < 2; ++tap)
        DBSetManager::SubmitC::Do(Manager());
    EXPECT_TRUE(Until([] { return InVillage(9) == meadow; }));
    for (const Text* text : UIManager::GetUI<UIPromptMessage>()->object->GetAllBelow<Text>())
        EXPECT_NE(text->GetText(), "Not right now.") << "the second tap isn't refused";
    EXPECT_EQ(World::GetBuildingStorageCountByPkey::Ask(World::Instance(), orderBoard), 1);
    const World::GetBuildingLockInfoData washingLine{40000206};
    EXPECT_NE(World::GetBuildingLockInfo::Ask(World::Instance(), washingLine).haveDomainBlock, 0)
        << "what needs the hamlet can still be built";
}

TEST_F(LandBlocks, LeaveTheRoadsFreeWhereverTheyLie) {
    constexpr std::int32_t flowerBed = 40000201, seed = 15001001;
    Domain* farm = Domain::GetMyDomain();
    EXPECT_FALSE(farm->CheckBuildingPlace(39, 70)) << "the road north";
    // Both beds stand on the field, which will move twenty cells to the left with them: 59 becomes
    // 39, where the road runs, and 45 becomes 25, which is free. The plot at 59, 33 shares the
    // fate of the first bed, and its seed comes back.
    Do("build 40000201 59 30 0");
    Do("build 40000201 45 30 0");
    const int seeds = Count(seed);
    World::Q_Format::Do(World::Instance(), farm->_DomainID, 59, 33);
    World::Q_Planting::Do(World::Instance(), std::uint64_t{1'000'000}, std::uint32_t{1});
    Wait();
    ASSERT_EQ(Count(seed), seeds - 1);

    Put(5, field);  // the road leads through its middle now
    DBSetManager::UpdateRemoveBuildingIDsC::Do(Manager());
    const NPtr first = DBSetManager::LoopRemoveBuildingIDsC::Ask(Manager());
    ASSERT_TRUE(first.IsNotNull());
    EXPECT_EQ(first.ToStruct<DBSetManager::RemoveBuildingData>().x, 59);
    EXPECT_TRUE(DBSetManager::LoopRemoveBuildingIDsC::Ask(Manager(), first).IsNull());
    DBSetManager::SetDataOKC::Do(Manager());
    DBSetManager::SubmitC::Do(Manager());
    EXPECT_TRUE(Until([] { return InVillage(5) == field; }));
    EXPECT_EQ(World::GetBuildingStorageCountByPkey::Ask(World::Instance(), flowerBed), 1);
    EXPECT_TRUE(Until([] { return Building::GetBuildingByPkey(flowerBed).front()->x == 25; }));
    EXPECT_EQ(Count(seed), seeds);
    UIConfirmBox::CloseAllPage();
}

TEST_F(LandBlocks, GiveBackWhatWasSownOnThemIfThereIsRoom) {
    constexpr std::uint64_t firstPlot = 1'000'000;
    constexpr std::int32_t seed = 15001001;
    constexpr std::uint32_t wheatField = 1;
    Domain* farm = Domain::GetMyDomain();
    int x = 22, y = 42;  // on the hamlet
    // Looks for a free place on the hamlet, whose land spans y = 40 to 59; the limit keeps the
    // search from leaving it.
    while (y < 58 && !farm->CheckBuildingPlace(x, y))
        ++y;
    const int seeds = Count(seed);
    const auto leave = [] {
        DBSetManager::RemoveBlockByPkey::Do(Manager(), std::int32_t{hamlet});
        DBSetManager::SetDataOKC::Do(Manager());
        DBSetManager::SubmitC::Do(Manager());
        Wait();
    };
    World::Q_Format::Do(World::Instance(), farm->_DomainID, x, y);
    World::Q_Planting::Do(World::Instance(), firstPlot, wheatField);
    Wait();
    ASSERT_EQ(Count(seed), seeds - 1);
    leave();
    EXPECT_EQ(Count(seed), seeds);
    EXPECT_EQ(InVillage(9), meadow);
    EXPECT_TRUE(UIManager::IsShow<UIConfirmBox>());
    UIConfirmBox::CloseAllPage();

    // The hamlet comes back without its plot, so another has to be laid, and that one gets the
    // next number.
    Put(9, hamlet);
    DBSetManager::SetDataOKC::Do(Manager());
    DBSetManager::SubmitC::Do(Manager());
    ASSERT_TRUE(Until([] { return InVillage(9) == hamlet; }));
    World::Q_Format::Do(World::Instance(), farm->_DomainID, x, y);
    World::Q_Planting::Do(World::Instance(), firstPlot + 1, wheatField);
    Wait();
    ASSERT_EQ(Count(seed), seeds - 1);
    // Fills the warehouse to the last place by halving the amount. With room for 5, everything
    // down to 8 is refused, 4 fit, 2 don't and 1 does.
    for (int more = 1 << 15; more > 0; more /= 2)  // what doesn't fit isn't added
        Do("additem 1001 " + std::to_string(more));
    const int most = Count(seed);
    leave();
    EXPECT_EQ(InVillage(9), hamlet);
    EXPECT_EQ(Count(seed), most);
    EXPECT_TRUE(UIManager::IsShow<UIUnlockConfirm>()) << "a larger warehouse";
    UIManager::CloseUI<UIUnlockConfirm>();
}

TEST_F(LandBlocks, NeedSlotsWhichOpenFromTheEdgeOn) {
    Do("closeland");
    EXPECT_EQ(UIDBSetUnlock::GetNextDomainSpacePkey(), 8);
    EXPECT_EQ(At(0).pkey, wild);
    EXPECT_EQ(At(0).licence, 0);
    EXPECT_NE(At(0).unlockable, 0);
    EXPECT_EQ(At(1).unlockable, 0) << "nothing open lies beside it";
    EXPECT_FALSE(MayPut(0, pond));

    Do("addmoney 0 3000");
    Do("additem 4003 4");
    Do("additem 4004 4");
    // Taken after the gifts, so that the comparisons below show only what the slot costs.
    const std::uint32_t coins = Coins();
    UIManager::OpenUI<UIDomainblockSetNew>();
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIDomainblockSetNew>(); }));
    // Money and materials suffice, so the level alone stands in the way, and the refusal takes
    // nothing and leaves the window open. Once the experience is added the same request goes
    // through, for 1000 coins and all four of item 4003.
    DBSetManager::Q_DomainBlockUnlock::Do(Manager(), 0);
    Wait();
    EXPECT_TRUE(UIManager::IsShow<UIDomainblockSetNew>());
    EXPECT_EQ(At(0).licence, 0) << "from level 6 on";
    EXPECT_EQ(Coins(), coins);
    Do("addexp 2000");
    DBSetManager::Q_DomainBlockUnlock::Do(Manager(), 0);
    EXPECT_TRUE(Until([] { return InVillage(0) == orchard; })) << "it comes with the slot";
    EXPECT_EQ(Coins(), coins - 1000);
    EXPECT_EQ(Count(15004003), 0);
}

TEST_F(LandBlocks, AreGotAndImprovedWithPiecesOfThem) {
    constexpr std::int32_t hillKey = 44000006, better = 44000016, piece = 15004106;
    DBSetManager::BuyOrUpgrade::Do(Manager(), hillKey);
    Wait();
    EXPECT_FALSE(DBSetManager::OwnsGroup(hill));
    // Eighteen pieces cover both steps: 10 for the hill itself, which leaves 8, and those 8 for
    // its next level.
    Do("additem 4106 18");
    EXPECT_TRUE(Until(
        [] { return RedPointDomainBlock::Get(DomainBlockTabType::DomainBlock_NewDomain)->GetStatus(); }));
    EXPECT_TRUE(DBSetManager::CheckDomainBlockStatus(hill).buyOrUpgrade);
    DBSetManager::BuyOrUpgrade::Do(Manager(), hillKey);
    Wait();
    EXPECT_TRUE(DBSetManager::OwnsGroup(hill));
    EXPECT_EQ(Count(piece), 8);

    Put(1, hill);
    DBSetManager::SetDataOKC::Do(Manager());
    // The same key now improves the hill, since it is owned. The next level is another row,
    // 44000016, so the accepted plan that named 6 has to name 16 before it is submitted.
    DBSetManager::BuyOrUpgrade::Do(Manager(), hillKey);
    Wait();
    EXPECT_EQ(At(1).pkey, better % 1'000'000) << "what was accepted stays";
    DBSetManager::SubmitC::Do(Manager());
    EXPECT_TRUE(Until([] { return InVillage(1) == better % 1'000'000; }));
    EXPECT_EQ(Count(piece), 0);
    EXPECT_NE(DBSetManager::CheckOwnPkeyC::Ask(Manager(), better), 0);
    EXPECT_EQ(DBSetManager::CheckOwnPkeyC::Ask(Manager(), hillKey), 0);
}

TEST_F(LandBlocks, StayWhereTheyLieWhenTheirRentIsOver) {
    constexpr std::int32_t lease = 15004108, flowers = 8;
    Do("additem 4108 1");
    ZORProtocol::Request_Q_Item_Use(lease);
    Wait();
    ASSERT_GT(DBSetManager::GetRentData(flowers).RemainTime, 0u);
    Put(1, flowers);
    DBSetManager::SetDataOKC::Do(Manager());
    DBSetManager::SubmitC::Do(Manager());
    ASSERT_TRUE(Until([] { return InVillage(1) == flowers; }));
    // Moves the clock past the end of the lease. The record of the lease stays, with no time left,
    // for as long as the block lies in the village.
    Do("day 4");
    Wait();
    EXPECT_TRUE(DBSetManager::GetRentData(flowers).Rent);
    EXPECT_EQ(DBSetManager::GetRentData(flowers).RemainTime, 0u);
    EXPECT_EQ(InVillage(1), flowers);
    EXPECT_FALSE(MayPut(2, flowers));
    // The orchard comes from slot 0 and would change places with the flowers. Their lease is over,
    // so slot 0 stays empty, and the record goes once the village has lost them.
    Put(1, orchard);
    EXPECT_EQ(At(0).pkey, 0) << "what is over isn't laid anew";
    DBSetManager::SetDataOKC::Do(Manager());
    DBSetManager::SubmitC::Do(Manager());
    EXPECT_TRUE(Until([] { return !DBSetManager::GetRentData(flowers).Rent; }));
    Do("day 0");
}

TEST_F(LandBlocks, AreMadeOfSixThings) {
    for (const char* thing : {"additem 2001 2", "additem 3001 2", "additem 4001 1"})
        Do(thing);
    const int wood = Count(15004001);
    // The maker takes two things of each kind, and the keys show the kind: 15002, 15003 or 15004.
    // A third harvest in the last place breaks that, and wood that isn't used up shows the
    // refusal.
    const auto make = [](std::int32_t last) {
        DBSetManager::Q_DoForge::Do(Manager(), {{15002001, 15002001, 15003001, 15003001, 15004001, last}});
        Wait();
    };
    make(15002001);
    EXPECT_EQ(Count(15004001), wood) << "three harvests are too many";
    Do("additem 4002 1");
    make(15004002);
    EXPECT_EQ(Count(15004001), wood - 1);
    // Adds up all seven kinds of pieces, as the test doesn't fix which of them the maker gives.
    const auto pieces = [] {
        int all = 0;
        for (std::int32_t piece = 15004101; piece <= 15004107; ++piece)
            all += Count(piece);
        return all;
    };
    DBSetManager::Q_GetForge::Do(Manager());
    Wait();
    EXPECT_EQ(pieces(), 0) << "it isn't ready";
    DBSetManager::Q_ForgeSpeed::Do(Manager());
    Wait();
    DBSetManager::Q_GetForge::Do(Manager());
    Wait();
    EXPECT_GT(pieces(), 0);
}

TEST_F(LandBlocks, HaveOneFocusInTheEditor) {
    UIManager::OpenUI<UIDomainblockSetNew>();
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIDomainblockSetNew>(); }));
    Wait();
    const Object* window = UIDomainblockSetNew::Instance()->object;
    // A failed ASSERT in here ends only this lambda, and the test goes on.
    const auto press = [&](const char* button) {
        const Object* node = window->FindDeep(button);
        ASSERT_TRUE(node && node->IsShown()) << button;
        node->Get<Button>()->click();
        Wait();
    };
    UIDomainblockSetNew::SetFocusIndex(1);
    EXPECT_FALSE(UIDomainblockSetNew::_IsFocus()) << "nothing lies there";
    UIDomainblockSetNew::SetFocusIndex(11);
    ASSERT_TRUE(UIDomainblockSetNew::_IsFocus()) << "a corner of the field";
    const UIDomainblockGridItem& held = *UIDomainblockSetNew::_FocusGridItem();
    EXPECT_EQ(held._Pkey, field);
    PointerEvent event;
    // Pressing slot 10 makes it the field's first slot, which was 6 before. The focus keeps the
    // same item, so held shows the move.
    for (UIDomainblockRaycastItem* slot : window->GetAllBelow<UIDomainblockRaycastItem>()) {
        if (slot->_Index != 10) continue;
        slot->PointerDown(event);
        EXPECT_EQ(held._Index, 10) << "its corner comes to the finger";
    }
    UIDomainblockSetNew::MoveFocus(8, 0);
    // This button only accepts the place into the plan and drops the focus; the village changes
    // with _submit.
    press("_editorOK");
    EXPECT_FALSE(UIDomainblockSetNew::_IsFocus());
    EXPECT_EQ(At(8).pkey, field);
    press("_submit");
    EXPECT_TRUE(Until([] { return InVillage(8) == field; }));

    UIDomainblockSetNew::SetFocusIndex(0);
    UIDomainblockSetNew::Instance()->ResetDataCS();
    EXPECT_FALSE(UIDomainblockSetNew::_IsFocus());
    UIManager::CloseUI<UIDomainblockSetNew>();
}

}  // namespace
