/*
 * Checks buildings without their window: the cells they cover, the requests that place, move,
 * store and remove them, and the focus that holds them while they are moved. The footprint is
 * tested by plain arithmetic, the rest in a village with a player at home. Requests take effect
 * some frames later, so a test waits for the building or lets twenty frames pass before it checks
 * that nothing has changed.
 */
#include "events/BuildingEvents.h"
#include "player/PlayerData.h"
#include "protocol/records/Footprint.h"
#include "render/GrassReaper.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"

namespace {

TEST(Footprint, TurnsAboutItsSmallestCell) {
    // Two wide and three deep, turned by a quarter at 5, 7: it covers x from 5 to 7 and y from 7
    // to 8. So 7, 8 is inside, while 8, 7 and 5, 9 would only be covered by other turns or sizes.
    const Footprint turned{2, 3, 1, {5, 7}};
    EXPECT_TRUE(turned.Covers({7, 8}));
    EXPECT_FALSE(turned.Covers({8, 7}));
    EXPECT_FALSE(turned.Covers({5, 9}));
    EXPECT_TRUE(turned.Meets({1, 1, 0, {7, 8}}));
    EXPECT_FALSE(turned.Meets({1, 1, 0, {5, 9}}));

    // Three by one becomes one by three when turned. On 80 by 80 cells its corner can be at most
    // 80 - 1 = 79 and 80 - 3 = 77.
    const Footprint beyond{3, 1, 1, {90, 90}};
    EXPECT_FALSE(beyond.Fits(80, 80));
    const GridPosition inside = beyond.PushedInside(80, 80).corner;
    EXPECT_EQ(std::pair(inside.x, inside.y), std::pair(79, 77));
}

class Buildings : public VillageTest {
protected:
    static constexpr std::int32_t cottage = 40000207, flowerBed = 40000201, stable = 40000701;

    void SetUp() override {
        Begin();
        Arrive();
        // Waits for two buildings that the farm has from the beginning, so they don't turn up in
        // the middle of a test.
        ASSERT_TRUE(Until([] { return Stands(40000501) && Stands(40000801); })) << "what is there at first";
    }

    // The first one of its kind or null, so it is only clear which one is meant while there is a
    // single one.
    static Building* Stands(std::int32_t key) {
        const auto all = Building::GetBuildingByPkey(key);
        return all.empty() ? nullptr : all.front();
    }
    static std::int32_t Stored(std::int32_t key) {
        return World::GetBuildingStorageCountByPkey::Ask(World::Instance(), key);
    }
    static void Wait() {
        for (int frame = 0; frame < 20; ++frame)
            RunFrame();
    }
    // Compares place and rotation at once, so a failure shows all three numbers. The missing
    // building is caught first, since it would be dereferenced.
    static void ExpectAt(std::int32_t key, GridTransform place) {
        const Building* building = Stands(key);
        ASSERT_TRUE(building);
        EXPECT_EQ(std::tuple(building->x, building->y, building->rotateType),
                  std::tuple(place.pos.x, place.pos.y, place.rotation));
    }
};

TEST_F(Buildings, ArePlacedMovedStoredAndSold) {
    World* world = World::Instance();
    World::Q_Building::Do(world, 0, flowerBed, {50, 22, 1});
    ASSERT_TRUE(Until([] { return Stands(flowerBed); }));
    ExpectAt(flowerBed, {{50, 22}, 1});
    const std::uint64_t id = Stands(flowerBed)->BuildingID;
    EXPECT_EQ(world->GetBuildingIDByPos(Stands(flowerBed)->GetCenterPos()), id);

    // Taken, bare land, over the edge
    for (const GridPosition cell : {GridPosition{50, 22}, GridPosition{25, 5}, GridPosition{-1, 22}})
        World::Q_Building::Do(world, 0, flowerBed, {cell.x, cell.y, 0});
    Wait();
    // All three requests were refused, and the first bed is still the only one.
    EXPECT_EQ(Building::GetBuildingByPkey(flowerBed).size(), 1u);

    world->Q_Move(id, 52, 23, 2);
    Wait();
    ExpectAt(flowerBed, {{52, 23}, 2});
    world->Q_Storage(id);
    Wait();
    EXPECT_FALSE(Stands(flowerBed));
    EXPECT_EQ(Stored(flowerBed), 1);
    World::TakeOutBuilding::Do(world, flowerBed, {54, 22, 0});
    ASSERT_TRUE(Until([] { return Stands(flowerBed); }));
    // The same id still works after storing and taking out. Removing, unlike storing, leaves
    // nothing behind in storage.
    world->Q_Remove(id);
    Wait();
    EXPECT_FALSE(Stands(flowerBed));
    EXPECT_EQ(Stored(flowerBed), 0);
}

TEST_F(Buildings, StandWhereTheyWerePutOnTurnedLand) {
    // The orchard in the first slot is turned by a quarter.
    for (std::int32_t turns = 0; turns < 4; ++turns) {
        // The same corner is used for all four turns, so each stable has to be gone before the
        // next one is put up.
        Do(fmt::format("build {} 1 6 {}", stable, turns));
        if (!Until([] { return Stands(stable); })) FAIL() << "no room at " << turns;
        ExpectAt(stable, {{1, 6}, turns});
        World::Instance()->Q_Remove(Stands(stable)->BuildingID);
        ASSERT_TRUE(Until([] { return !Stands(stable); }));
    }
}

TEST_F(Buildings, GoWhenTheyAreRemovedOnTheirWay) {
    Domain* farm = Domain::GetMyDomain();
    UpdateBuilding announced;
    announced.DomainObjectId = 77;
    announced.PKeyBuilding = flowerBed;
    // Announced and removed without a frame in between. The building must not appear later, when
    // its creation would have been completed.
    farm->CreateBuilding(announced);
    farm->RemoveBuilding(77);
    Wait();
    EXPECT_FALSE(Stands(flowerBed));
    EXPECT_EQ(farm->GetBuildingByID(77), nullptr);
}

TEST_F(Buildings, FloatWhileTheyAreMovedAlsoWhenTheyAreTurned) {
    Do(fmt::format("build {} 50 22 0", flowerBed));
    ASSERT_TRUE(Until([this] { return Stands(flowerBed); }));
    Building* bed = Building::GetBuildingByPkey(flowerBed).front();
    const auto height = [bed] { return bed->ModelRoot()->transform.LocalPosition().y; };
    BuildingFocus& focus = Domain::GetMyDomain()->Focus();
    focus.SetFucusBuilding(bed);
    // The height while it is held. Turning must keep it, and letting go must bring the building
    // back to the ground.
    const float floats = height();
    EXPECT_GT(floats, 0);
    focus.SetFocusNextRotation();
    EXPECT_EQ(height(), floats);
    focus.RemoveFocus(true);
    EXPECT_EQ(height(), 0);
}

TEST_F(Buildings, KeepTheGrassOutOfAllOfTheirCells) {
    Do(fmt::format("build {} 50 22 0", stable));
    ASSERT_TRUE(Until([] { return Stands(stable); }));
    const auto& cut = GrassReaper::GetInstance().GetSpheres();
    // Finds the stable's own entry by its model, since other buildings may have cut the grass as
    // well.
    const auto own = std::ranges::find_if(
        cut, [](const GrassBoundingSphere& place) { return place.Equal(Stands(stable)->ModelRoot()); });
    ASSERT_NE(own, cut.end());
    EXPECT_EQ(own->Radius, 4);
}

TEST_F(Buildings, ARowIsTakenUpByItsMiddle) {
    constexpr std::int32_t fence = 40000211;
    for (int x = 50; x < 54; ++x)
        Do(fmt::format("build {} {} 22 0", fence, x));
    ASSERT_TRUE(Until([] { return Building::GetBuildingByPkey(fence).size() == 4; }));
    BuildingFocus& focus = Domain::GetMyDomain()->Focus();
    // Picked up by the piece at 51, but once the whole row from 50 to 53 is selected, the one at
    // 52 leads it.
    focus.SetFucusBuilding(Building::FindGridPointHitBuilding(51, 22, false));
    EXPECT_TRUE(focus.CheckNearFocusConnectBuilding());
    focus.SelectFocusBuildingList();
    ASSERT_EQ(focus.FocusBuildingList().size(), 4u);
    EXPECT_EQ(focus.FocusBuilding()->x, 52);
    // The row turns about the piece at 52, 22. Its offsets of -2 to 1 along x become the same
    // along y, so it reaches from 20 to 23, and both ends are checked.
    focus.SetFocusConnectRotation();
    EXPECT_TRUE(focus.GetFocusBuildingListData(52, 20));
    EXPECT_TRUE(focus.GetFocusBuildingListData(52, 23));
    // Letting go without a confirmation puts the row back, so its last piece is found at 53, 22
    // again.
    focus.RemoveFocus(true);
    EXPECT_TRUE(Building::FindGridPointHitBuilding(53, 22, false));
    EXPECT_FALSE(focus.FocusBuilding());
}

}  // namespace
