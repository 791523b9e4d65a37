/*
 * Sets up a small village in memory and checks how pieces of land arrive in an area, replace each
 * other, get dropped, are rented, built on and walked to. Templates, height files and tables are
 * made up by the fixture. A farm gets its land by announcements that start loads, and FinishLoads
 * runs frames until these are over. A dungeon gets its land from calls or from its scene, and
 * needs an Ivra_Update before the loads. Tables, profile and the owner of the village are shared
 * state, which is why the fixture's destructor puts things back.
 */
#include "data/LoadFileManager.h"
#include "data/OwnTables.h"
#include "engine/assets/Assets.h"
#include "engine/physics/Colliders.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "world/World.h"
#include "world/control/taps/PointClick_Ground.h"
#include "world/control/taps/PointClick_Places.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"

namespace {

// The defaults describe land that is already unlocked, so a test names only what differs from
// that.
struct Announced {
    std::int32_t unlocked = 1, unlockable = 0, rotation = 0;
};

/// The player's village with an area of 80 × 80 cells of two units, and three kinds of land: low, high, and
/// one that is two slots deep.
class Blocks : public OwnTables, public Tracked {
protected:
    // The values are the Pkeys of the DomainBlockList rows in the constructor and also the indices
    // of the addresses in Announce. Change all three together.
    enum Kind { Low = 1, High = 2, Long = 3 };

    Blocks() {
        LoadFileManager::set_IsDownloadFinish(true);
        for (const char* name : {"Low", "High"}) {
            Assets::Pretend(fmt::format("Land/{}.json", name), R"({
                "components": { "DomainBlock": { "_blockBuildIntData": [7], "_UnlockNPCs": ["seller"] } },
                "nodes": [{ "name": "seller" }] })");
            // On the high one stands a tree, five cells east of its middle.
            Assets::Pretend(fmt::format("Land/{}_Height.txt", name),
                            name == std::string("Low") ? "1" : "2\nround 11 1 0.5");
        }
        // Low and High share group 7 and differ in their level, which the lookups by group rely
        // on. Long is alone in group 8, covers 1 × 2 slots and borrows the template of Low.
        SetTable<DomainBlockList>(
            "Pkey,GroupId,Domain,SizeX,SizeY,DomainLevel\n"
            "1,7,Land/Low,1,1,1\n2,7,Land/High,1,1,2\n3,8,Land/Low,1,2,1\n");
        // The key is the slot plus one: slot 0 is open, slot 1 is closed, and from slot 2 on there
        // is no row.
        SetTable<DomainBlockSpaceNum>("Pkey,SpaceOpen\n1,1\n2,0\n");
        // Owner and player get the same id, which makes this the player's own village. A test that
        // wants to be a guest changes the owner.
        CacheLoginData::VillageOwnerId = PlayerData::Of<PlayerProfile>().data.PlayerId = 11;
        _top = Object::Create("village");
        world = _top->Add<World>();
        area = MakeArea(true);
    }
    ~Blocks() override {
        // The order matters: the objects go first, then loads still on their way run out while the
        // made-up files exist, and only then do the files go.
        _top->Destroy();
        FinishLoads();
        Assets::StopPretending();
        CacheLoginData::VillageOwnerId = 0;
        PlayerData::Reset();
    }

    Domain* MakeArea(bool isFarm, std::int32_t index = 0) {
        return static_cast<Domain*>(
            Object::Create("area", _top)->Add(ComponentKindOf<Domain>(), [&](auto& made) {
                // The fields are set while the component is being made. 80 cells are 160 units
                // around the middle of the area, which gives 4 × 4 slots of 20 × 20 cells.
                auto& domain = static_cast<Domain&>(made);
                domain._width = domain._height = 80;
                domain._UseDefaultBlock = isFarm;
                domain._index = index;
            }));
    }

    void Announce(std::int32_t slot, Kind kind, Announced how = {}) {
        // Indexed by kind. The last address has no Kind of its own: a test casts 4 to get a
        // template that doesn't exist.
        static constexpr const char* addresses[] = {"", "Land/Low", "Land/High", "Land/Low", "Land/Nowhere"};
        // Column and row follow from the slot: 6 is column 2 in row 1. The size is given before
        // turning, so Long is 1 × 2 whatever its rotation.
        const Domain::DomainBlockData block{slot,     kind, how.rotation,         slot % 4,
                                            slot / 4, 1,    kind == Long ? 2 : 1, NString{addresses[kind]}};
        area->CreateDomainBlock(block, how.unlocked, how.unlockable);
    }
    static void FinishLoads() {
        // One frame runs even if nothing is loading, so that work left for the next frame gets its
        // turn.
        do
            Frame::Run(0.05, false);
        while (Assets::IsBusy());
    }
    /// The objects of its land blocks, also of those that it has forgotten.
    int Count() const { return area->object->Find("DomainBloclRoot")->ChildCount(); }
    /// Of the one in the slot, 0 for none.
    int KindAt(std::int32_t slot) const {
        const DomainBlock* block = area->GetDomainBlock(slot);
        return block ? block->_Pkey : 0;
    }
    // Only for a slot whose land has arrived: the block isn't checked for null. Index 0 is the one
    // seller that the templates list.
    bool ShowsSeller(std::int32_t slot) const {
        return area->GetDomainBlock(slot)->UnlockNPCs()[0]->IsShown();
    }

    Ref<World> world;
    Ref<Domain> area;

private:
    Ref<Object> _top;
};

TEST_F(Blocks, LieInTheMiddleOfWhatTheyCover) {
    // Set before the announcements, because the blocks take the id of their area with them.
    area->_DomainID = 5;
    Announce(6, High);
    Announce(0, Long);
    Announce(8, Long, {.rotation = 3});
    FinishLoads();
    // A slot is 40 units wide and the area begins at -80. Slot 6 is column 2, row 1: -80 + 2 * 40
    // + 20 = 20 and -80 + 40 + 20 = -20. Long in slot 0 covers rows 0 and 1, so its z runs from
    // -80 to 0 with the middle at -40. In slot 8, three quarter turns lay it across columns 0 and
    // 1 of row 2: -40 and 20.
    const struct {
        std::int32_t slot;
        Vector3 middle;
        float turn;
    } cases[] = {{6, {20, 0, -20}, 0}, {0, {-60, 0, -40}, 0}, {8, {-40, 0, 20}, 270}};
    for (const auto& [slot, middle, turn] : cases) {
        const Transform& place = area->GetDomainBlock(slot)->object->transform;
        EXPECT_EQ(place.LocalPosition(), middle) << slot;
        // Comparing where the block looks, not its angles, makes 270 and -90 the same turn.
        const Vector3 ahead = place.LocalRotation() * Vector3(0, 0, 1);
        EXPECT_NEAR(glm::distance(ahead, turn == 0 ? Vector3(0, 0, 1) : Vector3(-1, 0, 0)), 0, 0.001f)
            << slot;
    }
    const DomainBlock* block = area->GetDomainBlock(6);
    EXPECT_EQ(block->domainID, 5u);
    EXPECT_EQ(block->_blockBuildIntData, std::vector{7u});
    // Level 0 takes a block of any level. High has level 2, so asking for level 1 finds nothing,
    // though the group is right.
    EXPECT_EQ(area->GetDomainBlockByGroupId(7, 0), block);
    EXPECT_EQ(area->GetDomainBlockByGroupId(7, 2), block);
    EXPECT_EQ(area->GetDomainBlockByGroupId(7, 1), nullptr);
    // Slot 6 reaches from 0 to 40 in x and from -40 to 0 in z, so a point near its edge still
    // belongs to it.
    EXPECT_EQ(Domain::GetDomainBlockByPos({21, 0, -1}), block);
}

TEST_F(Blocks, ThatNoAreaCouldHaveAreRefused) {
    constexpr std::int32_t far = std::numeric_limits<std::int32_t>::max();
    // First an impossible column, then an impossible slot. The greatest number also catches a
    // bounds check that adds or multiplies before it compares, since that would overflow.
    area->CreateDomainBlock({3, Low, 0, far, 0, 1, 1, NString{"Land/Low"}}, true, false);
    area->CreateDomainBlock({far, Low, 0, 0, 0, 1, 1, NString{"Land/Low"}}, true, false);
    FinishLoads();
    EXPECT_EQ(Count(), 0);
}

TEST_F(Blocks, StayWhenTheyAreAnnouncedAgainAndGoWhenTheyArent) {
    Announce(0, Low, {.unlocked = 0, .unlockable = 0});
    Announce(3, Low);
    // Ends a round of announcements: whatever wasn't named since the last such call goes, whatever
    // was named stays, even if it is still loading.
    area->ClearUnusedDomainBlockCS();
    FinishLoads();
    const Ref<DomainBlock> first = area->GetDomainBlock(0);
    EXPECT_FALSE(ShowsSeller(0));
    EXPECT_TRUE(ShowsSeller(3));  // as its template has it: only locked land has somebody to show

    // The same kind again keeps the object and only changes its state. That happens at once, so
    // the seller shows before a frame has run.
    Announce(0, Low, {.unlocked = 0, .unlockable = 1});
    Announce(3, High);
    Announce(5, Low);
    EXPECT_EQ(area->GetDomainBlock(0), first);
    EXPECT_TRUE(ShowsSeller(0));
    area->ClearUnusedDomainBlockCS();
    // This round names slot 0 alone. The Low in slot 3, the High that should replace it and the
    // Low for slot 5 must all go, which leaves one object.
    Announce(0, Low);
    area->ClearUnusedDomainBlockCS();  // the two others are still on their way
    FinishLoads();
    EXPECT_EQ(area->GetDomainBlock(0), first);
    EXPECT_EQ(Count(), 1);
}

TEST_F(Blocks, AreOnMapsAsTheyWereAnnouncedLast) {
    const auto simple = &Domain::GetSimpleDomainBlockByIndex;
    Announce(0, Low, {.unlocked = 0});
    Announce(3, Low);
    area->ClearUnusedDomainBlockCS();
    FinishLoads();
    EXPECT_TRUE(simple(0)->IsLock);
    // The lookup for maps is static and isn't asked about a certain area. Once the new one has
    // finished its round, slot 3 of the former must be gone, before anything has loaded.
    area = MakeArea(true);  // another village, that has less
    Announce(0, Low, {.unlocked = 0});
    area->ClearUnusedDomainBlockCS();
    EXPECT_EQ(simple(3), nullptr);
    FinishLoads();
    // The map follows the announcement and not the object, so the lock opens without a new load.
    Announce(0, Low);  // it stays as it is, but has been unlocked
    EXPECT_FALSE(simple(0)->IsLock);
}

TEST_F(Blocks, ShowWhoSellsThemOnlyWhereTheyCanBeBought) {
    const auto showsAfter = [&](std::int32_t slot) {
        // Each case gets a fresh slot with the same state, so only the tables and the owner can
        // make the difference.
        Announce(slot, Low, {.unlocked = 0, .unlockable = 1});
        FinishLoads();
        return ShowsSeller(slot);
    };
    EXPECT_TRUE(showsAfter(0));
    EXPECT_FALSE(showsAfter(1));  // closed in the tables
    EXPECT_TRUE(showsAfter(2));   // not in the tables
    // The player has the id 11, so this is now somebody else's village. Slot 3 has no row, just
    // like slot 2, and would show its seller otherwise.
    CacheLoginData::VillageOwnerId = 12;
    EXPECT_FALSE(showsAfter(3));
}

TEST_F(Blocks, TheNewestAnnouncementOfASlotWins) {
    Announce(3, Low);
    Announce(3, High);
    FinishLoads();
    EXPECT_EQ(KindAt(3), High);
    // The new one comes first: its template is there already.
    Announce(5, Long);
    Announce(5, High);
    FinishLoads();
    EXPECT_EQ(KindAt(5), High);
    EXPECT_EQ(Count(), 2);
    // These points lie in slot 3 and in slot 5. Height 2 comes from the file of High, so the
    // heights too are those of the winners and not of the land that was beaten.
    EXPECT_EQ(World::GetHeightByPosition({79, 0, -79}), 2);
    EXPECT_EQ(World::GetHeightByPosition({-1, 0, -1}), 2);
    // Land that was beaten must not leave the counter above zero either.
    EXPECT_EQ(world->LoadDomainHeightDataCounter(), 0);
}

TEST_F(Blocks, ThatComeTooLateAreDropped) {
    int finished = 0;
    const auto count = [&] { ++finished; };
    Domain::SetOnCreateDomainBlockFinish({this, count}, false);
    EXPECT_EQ(finished, 1);  // nothing was on its way

    Announce(0, Low);
    Announce(1, static_cast<Kind>(4));  // there is no such file
    // Two loads are on their way, one of which will fail. The callback comes once, when both are
    // over, and neither the failure nor the clearing below may swallow it.
    Domain::SetOnCreateDomainBlockFinish({this, count}, false);
    area->ClearDomainBlock();
    // Maps forget the land at once, while the callback still waits for the loads.
    EXPECT_EQ(Domain::GetSimpleDomainBlockByIndex(0), nullptr);
    EXPECT_EQ(finished, 1);
    FinishLoads();
    EXPECT_EQ(finished, 2);
    EXPECT_EQ(Count(), 0);

    Announce(0, Low);
    // Announcements from before this call are out of date when their load ends. Slot 0 is dropped
    // for that reason, and slot 1, announced afterwards, stays.
    area->ResetCreateDomainBlockSN();
    Announce(1, High, {.unlocked = 0});
    Domain::SetOnCreateDomainBlockFinish({this, count}, true);
    FinishLoads();
    EXPECT_EQ(finished, 3);
    EXPECT_EQ(KindAt(0), 0);
    EXPECT_EQ(KindAt(1), High);
    EXPECT_EQ(Count(), 1);
    EXPECT_TRUE(Domain::GetSimpleDomainBlockByIndex(1)->IsLock);

    Announce(2, Low);
    Domain::SetOnCreateDomainBlockFinish({this, count}, false);
    area->object->Destroy();
    FinishLoads();
    EXPECT_EQ(finished, 4);  // also when their area has gone
}

TEST_F(Blocks, TellForHowLongTheyAreRented) {
    const auto ask = [&](std::int32_t slot) {
        TNativeStruct<std::int32_t, std::int32_t, std::uint64_t> block;
        // 8 and 9 are there to be overwritten. If they come back, the function wrote nothing,
        // which a zero couldn't tell.
        block.Tie() = std::tuple(slot, 8, 9u);
        (*NativeTable::Of<Domain>().FindFunction("GetDomainBlockRendDataCS"))(*area, block.Pack());
        // The function writes into the packed memory, so the values have to be read back from
        // there.
        block.UnPack(block.GetPtr());
        return std::pair(block.v1, block.v2);
    };
    // An instance from an earlier test is used again rather than joined by a second one.
    if (!TimeComponent::_Instance()) Object::Create("time")->Add<TimeComponent>();
    for (const auto& [slot, kind] : {std::pair(0, Low), {1, High}, {2, Long}})
        Announce(slot, kind);
    FinishLoads();
    auto& rents = PlayerData::Of<PlayerPartners>();
    using Protocol::eRentType;
    // Times are in milliseconds. The check below allows ten seconds to pass between this line and
    // the question.
    rents.AddRentData({eRentType::DomainBlock, Low, TimeComponent::GetServerTime() + 60'000});
    // An end long past still counts as rented, with 0 left: a difference below zero would become
    // huge in an unsigned number.
    rents.AddRentData({eRentType::DomainBlock, High, 1});

    const auto [isRented, left] = ask(0);
    EXPECT_EQ(isRented, 1);
    EXPECT_GT(left, 50'000u);
    EXPECT_LE(left, 60'000u);
    EXPECT_EQ(ask(1), std::pair(1, 0ul));
    EXPECT_EQ(ask(2), std::pair(0, 0ul));
    EXPECT_EQ(ask(3), std::pair(8, 9ul));  // no land: as it was
}

TEST_F(Blocks, LieOnAreasThatKeepTheirOrder) {
    // Index 2 is made before index 1 on purpose: the order comes from the index and not from the
    // time of making.
    const Ref<Domain> last = MakeArea(true, 2), middle = MakeArea(true, 1);
    EXPECT_EQ(Domain::GetDomainByIndex(1), middle);
    EXPECT_EQ(Domain::GetDomainByIndex(3), nullptr);
    EXPECT_EQ(Domain::GetDomainByIndex(-1), nullptr);
    std::vector<std::int32_t> seen;
    Domain::LoopAllDomains([&](Domain& domain) {
        seen.push_back(domain.DomainIndex());
        // True means go on. Index 0 passes, index 1 ends the loop, and index 2 is never seen.
        return domain.DomainIndex() < 1;
    });
    EXPECT_EQ(seen, (std::vector{0, 1}));

    // Before the village is known, the farm without an id is the player's.
    EXPECT_EQ(Domain::GetMyDomain(), area);
    PlayerData::Of<PlayerProfile>().village.FarmId = 9;
    // The village is known now, but no area has the id 9 yet, so there is nothing to focus on.
    EXPECT_FALSE(Domain::SetFocusDomain(true));
    middle->_DomainID = 9;
    EXPECT_TRUE(Domain::SetFocusDomain(true));
    middle->object->Destroy();
    EXPECT_EQ(Domain::FocusDomain(), nullptr);
    // The number asked for is a place in the order, not the _index of the area: the last one has
    // _index 2 and moves up to place 1.
    EXPECT_EQ(Domain::GetDomainByIndex(1), last);
}

TEST_F(Blocks, OfADungeonAreItsOwn) {
    area = MakeArea(false);
    EXPECT_TRUE(area->_domainLoaded);
    FinishLoads();
    // The land of a dungeon is put down during Ivra_Update, and its loads can only be waited for
    // after that.
    const auto update = [] {
        Ivra::Call.Ivra_Update(0.1f);
        FinishLoads();
    };
    update();
    EXPECT_EQ(Count(), 0);
    EXPECT_FALSE(area->CheckBuildingPlace(0, 0));

    area->ClearDungeonDomainBlock();
    // One quarter turn lays the long one across slots 0 and 1, which is 40 × 20 cells. Cell 39, 19
    // is its last corner and 40, 0 is outside.
    area->SettingDomainBlock(0, Long, 1);
    area->SettingDomainBlock(4, High, 0);
    area->CreateDungeonDomainBlock();
    update();
    EXPECT_EQ(Count(), 2);
    EXPECT_EQ(area->_DomainID, 0u);
    EXPECT_TRUE(area->CheckBuildingPlace(39, 19));
    EXPECT_FALSE(area->CheckBuildingPlace(40, 0));
    // Slot 4 begins at cell 0, 20 and has its middle at 10, 30. Five cells further east is 15, so
    // 14 is still free.
    EXPECT_TRUE(area->CheckBuildingPlace(14, 30));
    EXPECT_FALSE(area->CheckBuildingPlace(15, 30));  // there is the tree

    area->DoNativeFunction("AddBlock", 1, std::int32_t{Low}, 0);  // where the long one lay
    update();
    EXPECT_EQ(KindAt(0), 0);
    // The new block needed just the second half of the long one, yet that went as a whole and
    // leaves slot 0 empty. Slot 4 wasn't touched and keeps its land.
    EXPECT_EQ(KindAt(1), Low);
    EXPECT_EQ(KindAt(4), High);
    EXPECT_FALSE(area->CheckBuildingPlace(0, 0));
}

TEST_F(Blocks, LieInADungeonAsItsSceneSays) {
    const auto make = [&](const std::string& name, const char* domains) {
        Assets::Pretend(name + ".json", fmt::format(R"({{
            "components": {{ "Dungeon": {{ "DungeonDomainList": [{}], "_BlockInfoList": [
                {{ "BlockInfo": [{{ "BlockIndex": 4, "pKey": 2, "rotation": 1 }}] }}, {{}} ] }} }},
            "nodes": [{{ "name": "rooms", "components": {{
                "Domain": {{ "_width": 80, "_height": 80, "_UseDefaultBlock": false }} }} }}] }})",
                                                    domains));
        Object* made = nullptr;
        Assets::Instantiate(name, world->object, {area, [&](Object* rooms) { made = rooms; }});
        // The first wait is for the scene, whose callback sets made. The update then puts down the
        // land it lists, and the second wait is for that land.
        FinishLoads();
        Ivra::Call.Ivra_Update(0.1f);
        FinishLoads();
        area = made->GetBelow<Domain>();
    };
    // Two areas for the two entries of _BlockInfoList. The first entry puts kind 2, which is High,
    // into slot 4.
    make("Cellar", R"("rooms", "")");
    EXPECT_EQ(KindAt(4), High);
    EXPECT_EQ(Count(), 1);

    // Starts above zero, so that the reset can be seen even though no land gets loaded.
    world->SetLoadDomainHeightDataCounter(3);
    make("Ruin", R"("rooms")");  // there is land for two
    EXPECT_EQ(Count(), 0);
    EXPECT_EQ(world->LoadDomainHeightDataCounter(), 0) << "who comes in doesn't wait for it";
}

TEST_F(Blocks, CarryTheirCellsWithThem) {
    area = MakeArea(false);
    FinishLoads();
    for (std::int32_t turns = 0; turns < 4; ++turns) {
        area->DoNativeFunction("AddBlock", 5, std::int32_t{Long}, turns);
        Ivra::Call.Ivra_Update(0.1f);
        FinishLoads();
        // The cell 2, 3 of 20 × 40, as seen from the middle
        const Vector3 place =
            area->GetDomainBlock(5)->object->transform.PointToWorld({2 * 2.5f - 20, 0, 2 * 3.5f - 40});
        // Without a turn the place is -15, -33 from the middle of the block, which lies at -20, 0.
        // That makes -35, -33, or cell 22, 23 of the area.
        const GridPosition cell = area->PosToGrid(place);
        // Works out the same cell from the grid alone, for the block of group 8, which is Long.
        // Both ways must agree for each turn.
        const auto [group, found, width, height] =
            Domain::LocalToGlobalTransformC::DoInOut(area, 8, {{2, 3}, 0}, 1, 1);
        EXPECT_EQ(std::pair(found.pos.x, found.pos.y), std::pair(cell.x, cell.y)) << turns;
        EXPECT_EQ(found.rotation, turns);
    }
}

TEST_F(Blocks, CanBeWalkedToButForStreetSigns) {
    const auto add = [](const char* name, Object* parent) {
        Object* made = Object::Create(name, parent);
        made->Add<BoxCollider>();
        return made;
    };
    Object* plain = Object::Create("plain", area->object);
    Object* ground = add("ground", plain);
    Object* sign = add("sign", ground);
    sign->Add<PointClick_StreetSigh>();
    Object* belowSign = add("board", sign);
    Domain::SetupPointClick_Terrain(*plain);
    // Done twice, because a second run over the same objects must not change the outcome.
    Domain::SetupPointClick_Terrain(*plain);
    // It has no collider that a tap could meet, so it gets nothing, while the ground below it
    // does.
    EXPECT_FALSE(plain->Get<PointClick_Terrain>());
    EXPECT_TRUE(ground->Get<PointClick_Terrain>());
    EXPECT_FALSE(sign->Get<PointClick_Terrain>());
    // The board has a collider of its own, but a street sign keeps everything below it from
    // becoming ground.
    EXPECT_FALSE(belowSign->Get<PointClick_Terrain>());
}

}  // namespace
