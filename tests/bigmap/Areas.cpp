// The ground around the camera: what is locked, and what stands in open areas.

#include "bigmap/MapTest.h"
#include "bigmap/areas/BigMapArea.h"
#include "bigmap/areas/BigMapFoggy.h"
#include "bigmap/camera/ZoomSettings.h"
#include "engine/assets/Template.h"
#include "engine/motion/Animator.h"
#include "protocol/BigMapGrid.h"
#include "ui/UIManager.h"
#include "world/labels/ShowInfoKinds.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class MapAreas : public MapTest {
protected:
    // The tables must be set before LoadStrongholds is called. What it fills belongs to no object,
    // so the destructor clears it, or it would reach the next test.
    MapAreas() {
        SetTable<MapAreaStronghold>(
            "Pkey,StrongholdType,Variable,StrongholdCoordinate\n"
            "1,2,65000001,30;20\n2,99,65000001,31;20\n3,2,65000001,60;20\n");
        SetTable<TradeBaseList>("Pkey,Type,StrongholdSkin\n1,2,Map/Red_Other\n");
        Assets::Pretend("Map/Land.json", R"({ "components": { "ShowInfo_Other": {} }, "nodes": [
            { "name": "Foggy", "components": { "Animator": { "controller": "clips/CloudsOpen" }, "BigMapFoggy": {
                "cloud_0": "0", "cloud_1": "1", "cloud_1_5": "1.5", "cloud_2": "2", "cloud_2_5": "2.5", "cloud_3": "3" } },
              "nodes": [{ "name": "0" }, { "name": "1" }, { "name": "1.5" }, { "name": "2" }, { "name": "2.5" },
                        { "name": "3" }] } ] })");
        BigMapRegion::LoadStrongholds();
        map->Add<BigMapRootObject>();
    }
    ~MapAreas() override { BigMapRegion::ClearStrongholds(); }

    static void Lock(const std::vector<int>& keys) {
        // One bit per key, 64 to a word: key 75 is bit 11 of word 1. Keys must stay below 320.
        // Each call tells the whole set, so areas not named are open afterwards.
        std::array<std::uint64_t, 5> words{};
        for (const int key : keys)
            words[key / 64] |= std::uint64_t{1} << key % 64;
        Tell(ePacketId::A_QueryLockArea, ResultList{{}, {1, 5}}, words);
    }
    void Load(std::int32_t areaID) {
        // The key within a region is what is left without the thousands: 1001 and 3001 both have
        // key 1, and so the same lock.
        MapAreaLayout row{.Pkey = areaID % 1000, .AreaUnllock = 999};
        static const std::string land = "Map/Land";
        row.AreaPrefab = NString::CreateNString(land);
        area->LoadFromTable(areaID, row);
        for (int wait = 0; wait < 500 && !area->entityObj; ++wait)  // for loads that the test before has left
            RunFrame();
        RunSeconds(0.5f);
    }
    std::vector<std::string> Strongholds() const {
        std::vector<std::string> names;
        for (const Object* child : area->strongholdRoot->Children())
            names.push_back(child->Name());
        return names;
    }
    /// Those of its clouds that are seen.
    std::vector<std::string> Clouds() const {
        std::vector<std::string> names;
        const Object* fog = area->entityObj->FindDeep("Foggy");
        for (const Object* cloud : fog->Children())
            if (cloud->IsShown()) names.push_back(cloud->Name());
        return names;
    }

    // It is made before the constructor's body fills the tables, so nothing may be loaded into it
    // until that body is done.
    Ref<BigMapArea> area = Object::Create("", map)->Add<BigMapArea>();
};

TEST_F(MapAreas, StrongholdsStandInOpenLandOnly) {
    Lock({2});
    Load(1001);
    // Areas are 50 wide: x 30 and 31 lie in the first, x 60 in the second.
    EXPECT_THAT(Strongholds(), ElementsAre("63000001", "63000002"));
    const Ref<BigMapEntity> market = area->strongholdRoot->Child(0)->Get<BigMapEntity>();
    // Coordinates count from 1 and the stronghold stands in the middle of its cell: 30 - 1 + 0.5 =
    // 29.5.
    EXPECT_EQ(market->position(), Vector3(29.5f, 0, 19.5f));
    EXPECT_TRUE(market->entityObj);
    // Type 99 has no row in TradeBaseList, so the object stands there without a unit type.
    EXPECT_EQ(area->strongholdRoot->Child(1)->Get<BigMapEntity>()->SelfUnit.Type, eBigMapUnitType::None);
    area->UpdateLock(false);
    EXPECT_EQ(area->strongholdRoot->Child(0), market->object) << "an open area keeps its own";
    EXPECT_EQ(Strongholds().size(), 2u);

    Load(1002);
    // The market's model is hidden but its object is kept, and row 3 takes it over once area 2 is
    // open.
    EXPECT_THAT(Strongholds(), IsEmpty());
    EXPECT_FALSE(market->entityObj->IsShown());
    EXPECT_EQ(area->entityObj->transform.Position(), Vector3(50, 0, 0));
    AreaLocks::instance()->UnlocAllArea();
    area->UpdateLock(true);
    EXPECT_THAT(Strongholds(), ElementsAre("63000003"));
    EXPECT_EQ(area->strongholdRoot->Child(0), market->object) << "it waited for the next area";
    RunSeconds(0.2f);
    EXPECT_TRUE(market->entityObj->IsShown());

    Load(3001);
    // Region 3 starts at x 800, so the market is at 800 + 29.5.
    EXPECT_EQ(area->strongholdRoot->Child(0)->transform.Position(), Vector3(829.5f, 0, 19.5f))
        << "the same ones stand in every region";
    EXPECT_FALSE(area->LoadFromTable(8001, area->mapAreaLayout));
    EXPECT_EQ(area->object->Name(), "8001_error");
}

TEST_F(MapAreas, CloudsCloseUpWithThoseOfLockedNeighbours) {
    // A row has 16 areas, so the one below 18 is 2.
    constexpr int here = 18, below = 2, right = 19, left = 17;
    // Cloud 0 is the area's own; 1, 2 and 3 lie to the right, below and to the left. The halves
    // fill the corner where two locked sides meet, so left and right together bring none. An open
    // area shows no clouds, whatever its neighbours do.
    const std::pair<std::vector<int>, std::vector<std::string>> cases[] = {
        {{here}, {"0"}},
        {{here, right}, {"0", "1"}},
        {{here, left, right}, {"0", "1", "3"}},
        {{here, below}, {"0", "2"}},
        {{here, below, right}, {"0", "1", "1.5", "2"}},
        {{here, below, left}, {"0", "2", "2.5", "3"}},
        {{below, left, right}, {}}};
    Load(1000 + here);
    for (const auto& [locked, clouds] : cases) {
        Lock(locked);
        area->UpdateLock(false);
        EXPECT_EQ(Clouds(), clouds) << testing::PrintToString(locked);
    }
}

TEST_F(MapAreas, OnlyWhatWasSeenLockedShowsHowItOpens) {
    Lock({1});
    Load(1001);
    const Ref<Animator> opening = area->animator;
    auto* padlock = area->entityObj->Get<ShowInfo_Other>();
    EXPECT_TRUE(padlock->isForceShow);
    EXPECT_FALSE(opening->IsOn());
    AreaLocks::instance()->UnlocAllArea();
    area->UpdateLock(true);
    EXPECT_TRUE(opening->IsOn());
    EXPECT_FALSE(padlock->isForceShow);
    // The clouds are still there while the opening plays, and gone 2.2 seconds later.
    EXPECT_FALSE(Clouds().empty());
    RunSeconds(2.2f);
    EXPECT_THAT(Clouds(), IsEmpty());

    Load(1003);
    // This area was open from the start, so the same call plays nothing.
    area->UpdateLock(true);
    EXPECT_FALSE(opening->IsActive()) << "another area was opened";

    Lock({1});
    Load(3001);
    EXPECT_FALSE(padlock->isForceShow) << "land is opened from home";
    // Bit 1 locks 3001 as it does 1001. Cloud 2 closes the side below, though Lock named no area
    // there.
    EXPECT_THAT(Clouds(), ElementsAre("0", "2"));
    padlock->ckickBtn(0);
    EXPECT_FALSE(UIManager::instance() && UIManager::instance()->_IsLoading()) << "there is no such step";
}

TEST_F(MapAreas, TheGroundIsSeenAtEveryZoom) {
    const Ref<Object> land = Template::Read(R"({ "template": "BigMap/Land/Meadow1" })", "land")->Make(map);
    for (std::int32_t step = 0; step < BigMapShowSetting::c_showLevel; ++step) {
        BigMapShowSetting::UpdateAll(step, -1);
        // One and only one of the two may be shown at each step; with neither, the land would have
        // a hole.
        EXPECT_NE(land->FindDeep("ground")->IsShown(), land->FindDeep("farGround")->IsShown()) << step;
    }
}

}  // namespace
