// The world of a scene: its ground, what is shown on it, and the ways around what stands there.

#include "data/LoadFileManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/assets/Assets.h"
#include "engine/core/Scene.h"
#include "engine/physics/Colliders.h"
#include "player/OfflinePlayer.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/domain/Domain.h"

namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// Gives each test a World in the active scene. The destructor runs frames after destroying the
// top, while the base class with its tables is still there.
class WorldScene : public LoadedTables {
protected:
    WorldScene() {
        LoadFileManager::set_IsDownloadFinish(true);
        world = _top->Add<World>();
    }
    ~WorldScene() override {
        _top->Destroy();
        RunFrames();
    }

    /// From its lower to its upper side, wide along x.
    void AddBox(float x, float low, float high, float width = 10) {
        auto* box = Object::Create("box", _top)->Add<BoxCollider>();
        box->SetBox({x, (low + high) / 2, 0}, {width, high - low, 10});
    }
    /// As the game library asks; none when no ground is found.
    std::optional<Vector3> Pick(Vector3 place) {
        bool hasGround = false;
        // PickWorld changes the place it is given: to that of the ground, or to zero when there is
        // none, which the check below holds it to.
        world->PickWorld(place, hasGround);
        EXPECT_TRUE(hasGround || place == Vector3(0));
        return hasGround ? std::optional(place) : std::nullopt;
    }
    static void LoadHeights(World& world, std::string_view text) {
        world.DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span(text)));
    }
    static void WaitForLoads() {
        // A frame comes before the question, since a new world asks for its files in a frame and
        // nothing would be busy yet.
        do
            Frame::Run(0.01, false);
        while (Assets::IsBusy());
    }

    Ref<Object> _top = Object::Create("top");
    Ref<World> world;
};

TEST_F(WorldScene, ThePickedHeightIsThatOfWhatStandsThereButNotOfARoof) {
    AddBox(0, -1, 0);
    AddBox(0, 2.1f, 2.5f, 2);  // a roof to walk under
    AddBox(20, -1, 0);
    AddBox(20, 1.9f, 2.5f, 2);  // too low for that
    AddBox(40, 0, 1, 0.5f);     // narrower than the offsets, and beside the middle
    RunFrames();
    EXPECT_EQ(Pick({0, 1, 0}), Vector3(0, 0, 0));
    // Asked at y = 1, in the gap below the roof, and yet answered with the top of it: a gap of 1.9
    // is too low to walk in, while the 2.1 above is enough.
    EXPECT_NEAR(Pick({20, 1, 0})->y, 2.5f, 0.001f);
    // The box reaches from 39.75 to 40.25, so a ray straight down at 39.5 misses it and only one
    // set off to the side finds it.
    EXPECT_NEAR(Pick({39.5f, 9, 0})->y, 1, 0.001f) << "only some of the rays hit";
    EXPECT_EQ(Pick({60, 9, 0}), std::nullopt);
}

TEST_F(WorldScene, ThePointerShowsForTwoSecondsAfterTheLastTap) {
    WaitForLoads();
    const auto shown = [&] {
        // The pointer hangs below the top like other children, so it is known here by the place of
        // the second tap.
        for (const Object* child : _top->Children())
            if (child->IsShown() && child->transform.Position() == Vector3(3, 0, 4)) return true;
        return false;
    };
    EXPECT_FALSE(shown());
    World::UpdatePointer({1, 0, 1});
    Frame::Run(1, false);
    World::UpdatePointer({3, 0, 4});
    // This is 2.5 seconds after the first tap but 1.5 after the second, which has begun the time
    // anew.
    Frame::Run(1.5, false);
    EXPECT_TRUE(shown());
    // Now 2.1 seconds have gone by since the second tap; the small frame after it leaves room for
    // the hiding.
    Frame::Run(0.6, false);
    Frame::Run(0.01, false);
    EXPECT_FALSE(shown());
}

TEST_F(WorldScene, AColumnReachesFromFarBelowUpToItsPlace) {
    Ref<Object> column;
    World::CreateHeightCube({3, 5, 4}, 0.5f, {world.Get(), [&](Object* made) { column = made; }});
    WaitForLoads();
    ASSERT_TRUE(column);
    // The scale is the size in units. With its top a hundredth above the given 5 and its foot at
    // -100, the column is 105.01 high and its middle lies at -47.495.
    const Vector3 middle = column->transform.Position(), size = column->transform.LocalScale();
    EXPECT_EQ(Vector2(middle.x, middle.z), Vector2(3, 4));
    EXPECT_NEAR(middle.y + size.y / 2, 5.01f, 0.001f);
    EXPECT_NEAR(middle.y - size.y / 2, -100, 0.001f);
    EXPECT_EQ(Vector2(size.x, size.z), Vector2(0.5f));
}

TEST_F(WorldScene, HeightsArriveForTheWorldThatAskedOrAreKnownToBeMissing) {
    WaitForLoads();
    EXPECT_TRUE(World::IsHeightDataMissing()) << "this scene has no such file";
    EXPECT_FALSE(World::IsLoadHeightDataOnly());
    EXPECT_THAT(log, Contains(HasSubstr("load height data error : HeightData/")));

    Scene& village = Scene::Create("scenes/Village");
    Scene& before = Scene::Active();
    village.MakeActive();
    const auto enter = [] { return Ref<World>(Object::Create("world")->Add<World>()); };
    const Ref<World> gone = enter();
    Frame::Run(0.01, false);  // it has asked
    // The first world goes while its request is still open, and the second one asks for itself.
    // The single OK counted below tells that the answer for the first is not taken as one for the
    // second.
    gone->object->Destroy();
    const Ref<World> there = enter();
    EXPECT_FALSE(World::IsHeightDataMissing());
    TakeLog();
    WaitForLoads();
    EXPECT_TRUE(World::IsLoadHeightDataOnly());
    EXPECT_EQ(std::ranges::count(log, "load height data OK"), 1);

    EXPECT_FALSE(World::IsLoadHeightData()) << "those of the land blocks are still to come";
    // The counter may go down in steps. Reaching 0 settles the matter, and a later 1 doesn't undo
    // it.
    there->SetLoadDomainHeightDataCounter(2);
    there->SetLoadDomainHeightDataCounter(1);
    EXPECT_FALSE(World::IsLoadHeightData());
    there->SetLoadDomainHeightDataCounter(0);
    there->SetLoadDomainHeightDataCounter(1);
    EXPECT_TRUE(World::IsLoadHeightData()) << "it stays so";
    // The first scene is made active again before the village, active until now, is unloaded.
    before.MakeActive();
    village.Unload();
}

TEST_F(WorldScene, WaysLeadAroundWhatStandsThere) {
    // Three things in a row along x, too close to go between, and a pond around (0, 20)
    LoadHeights(*world,
                "2\nedge -50 -50 50 50\n# a house\nround -1.5 0 1\nround 0 0 1\nround 1.5 0 1\nround 0 20 5");
    // CheckLineMove can change the end it is given, so the lambda takes its own copy of it.
    const auto isFree = [](Vector3 from, Vector3 to) { return World::CheckLineMove(from, to); };
    // The text begins with the height of the ground; a round has x, z and a radius. The circles of
    // radius 1 at -1.5, 0 and 1.5 overlap and close the row from x = -2.5 to 2.5, which leaves x =
    // 3 free.
    EXPECT_FALSE(isFree({0, 0, -5}, {0, 0, 5}));
    EXPECT_TRUE(isFree({3, 0, -5}, {3, 0, 5}));
    EXPECT_TRUE(isFree({0, 0, 0.5f}, {0, 0, 5})) << "out of where nobody should be";
    EXPECT_FALSE(isFree({0, 0, 0.5f}, {0, 0, -5}));
    EXPECT_FALSE(isFree({49, 0, 0}, {51, 0, 0})) << "beyond the edge";
    EXPECT_TRUE(isFree({60, 0, 0}, {55, 0, 0})) << "and back";

    auto* path = _top->Add<PathFindComponent>();
    // Follows the traced way to its end and returns its length on the ground, checking that each
    // leg is free. NextPosition hands back its argument when no point is left, so a place far off
    // the way marks the end. The limit of 1000 stops a way that would go on for ever.
    const auto walk = [&](Vector3 from, Vector3 to) {
        float length = 0;
        EXPECT_TRUE(path->Trace(from, to));
        for (const Vector3 nowhere(99); length < 1000;) {
            const Vector3 next = path->NextPosition(nowhere);
            if (next == nowhere) break;
            EXPECT_TRUE(isFree(from, next));
            EXPECT_EQ(next.y, 2);
            length += glm::distance(Vector2(from.x, from.z), Vector2(next.x, next.z));
            from = next;
        }
        EXPECT_EQ(Vector2(from.x, from.z), Vector2(to.x, to.z));
        return length;
    };
    // Straight on it would be 10. By way of the row's end at (2.5, 0) it is 2 * 5.59 = 11.18, and
    // a little more for the curve.
    EXPECT_NEAR(walk({0, 0, -5}, {0, 0, 5}), 11.5, 0.5);
    EXPECT_NEAR(walk({0, 0, -5}, {0, 0, 30}), 37, 1);
    EXPECT_FALSE(path->Trace({0, 0, -5}, {0, 0, 20})) << "into the water";
    EXPECT_FALSE(path->Trace({0, 0, -5}, {0, 0, 51}));

    // A yard with a gate, a fold without one, and trees all over the land
    std::string yard =
        "2\nedge -80 -80 80 80\nwall -5 -5 5 -5\nwall 5 -5 5 5\nwall 5 5 -5 5\nwall -5 5 -5 1\n"
        "wall -5 -1 -5 -5\nwall 10 10 14 10\nwall 14 10 14 14\nwall 14 14 10 14\nwall 10 14 10 10\n";
    // Twenty rows of twenty trees: x goes from -76 to 76 in steps of 8, z from 20 to 77 in steps
    // of 3. Tree 21, for example, stands at (-68, 23).
    for (int tree = 0; tree < 400; ++tree)
        yard += fmt::format("round {} {} 0.5\n", tree % 20 * 8 - 76, 20 + tree / 20 * 3);
    // The new text replaces the old one; the circle at -1.5 would otherwise close the way to the
    // gate.
    LoadHeights(*world, yard);
    EXPECT_FALSE(isFree({0, 0, 0}, {20, 0, 0})) << "through the fence";
    // The wall at x = -5 is left open from z = -1 to 1.
    EXPECT_TRUE(isFree({0, 0, 0}, {-20, 0, 0})) << "through the gate";
    EXPECT_TRUE(isFree({5, 0, 0}, {20, 0, 0})) << "somebody stood in the fence";
    // Out by the gate and back around the yard: by the corners themselves it is 5.1 + 4 + 10 + 7.1
    // = 26.2, and the way keeps a little off them.
    EXPECT_NEAR(walk({0, 0, 0}, {10, 0, 0}), 28, 1.5);
    // The trees nearest to x = 0 stand at -4 and 4, so the straight way of 68 between them is
    // open.
    EXPECT_NEAR(walk({0, 0, 10}, {0, 0, 78}), 68, 3);
    EXPECT_FALSE(path->Trace({0, 0, 0}, {12, 0, 12}));
    EXPECT_FALSE(path->Trace({12, 0, 12}, {0, 0, 0}));
}

TEST_F(WorldScene, WhoeverIsShutInGetsOut) {
    // A pond of several pieces, and a fence along the edge
    LoadHeights(*world,
                "0\nedge -40 -40 40 40\nround -5 1.6 5.3\nround 5.2 -1.2 5.3\nround 0 0 6.2\n"
                "round 2.6 2.8 4.6\nwall -40 -40 40 -40");
    auto* path = _top->Add<PathFindComponent>();
    // The first three places each lie within three of the four circles, so a step out of one piece
    // can still end in another. The last one is beyond the edge, with the fence in between.
    for (const Vector3& shut : {Vector3(1.6f, 0, -0.4f), Vector3(0), Vector3(3, 0, 1), Vector3(0, 0, -41)}) {
        ASSERT_TRUE(path->Trace(shut, {0, 0, 20})) << shut.x;
        Vector3 from = shut;
        for (const Vector3 nowhere(99);;) {
            Vector3 next = path->NextPosition(nowhere);
            if (next == nowhere) break;
            EXPECT_TRUE(World::CheckLineMove(from, next));
            from = next;
        }
        EXPECT_EQ(from, Vector3(0, 0, 20));
    }
    // The pond may be left but not entered, even for a place from which a way out was found.
    EXPECT_FALSE(path->Trace({0, 0, 20}, {1.6f, 0, -0.4f}));
}

TEST_F(WorldScene, WhatStandsOnALandBlockTurnsWithIt) {
    Object* object = Object::Create("area", _top);
    object->transform.SetPosition({100, 0, 0});
    auto* area = static_cast<Domain*>(object->Add(ComponentKindOf<Domain>(), [](Component& component) {
        auto& made = static_cast<Domain&>(component);
        made._width = made._height = 80;
    }));
    Domain::DomainBlockData block;  // in the corner: its middle is at (40, -60)
    block.width = block.height = 1;
    // The quarter turn takes the circle from the block's (0, 10) to (10, 0), which is (50, -60) in
    // the world. Unturned it would be at (40, -50), and turned the other way at (30, -60).
    block.rotation = 1;
    const std::string_view heights = "0\nround 0 10 1";
    area->DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span(heights)), block, 0.0f);
    // A line of four units along z, with the place in its middle, crosses the circle of radius 1
    // if it stands there.
    const auto isFree = [](float x, float z) {
        Vector3 to{x, 0, z + 2};
        return World::CheckLineMove({x, 0, z - 2}, to);
    };
    EXPECT_FALSE(isFree(50, -60));
    EXPECT_TRUE(isFree(40, -50));
    EXPECT_TRUE(isFree(30, -60));
}

TEST_F(OfflinePlayer, SeesHowManyLandBlocksThereAreToGet) {
    const Ref<World> world = Object::Create("world")->Add<World>();
    EXPECT_EQ(World::GetDomainBlockCanLevelUpCount(), 0);
    EXPECT_EQ(World::GetDomainBlockCanCanBuyCount(), 0);
    // Groups 1 to 3 lie in the village; the others can be had for 3 wheat, 3 wheat again, 99 and not at all.
    SetTable<DomainBlockList>(
        "Pkey,GroupId,DomainTab,DomainFragments1,NewDomainCost,NextLevel,DomainFragments2,LevelCost,"
        "TransformType01,CostId01,CostNum01\n"
        "1,1,3,15002001,1,44000011,15002001,3,16,0,100\n"
        "2,2,3,15002001,1,44000012,15002001,3,1,15005003,99\n"
        "3,3,3,15002001,1,0,15002001,0,0,0,0\n"
        "11,1,3,15002001,1,0,15002001,0,0,0,0\n"
        "6,6,3,15002001,3,44000007,15002001,0,0,0,0\n"
        "7,6,3,15002001,3,0,15002001,0,0,0,0\n"
        "8,8,3,15002001,99,0,15002001,0,0,0,0\n"
        "9,9,1,15002001,0,0,15002001,0,0,0,0\n");
    // The blocks are known now, but nothing can be paid for yet.
    EXPECT_EQ(World::GetDomainBlockCanCanBuyCount(), 0);
    EXPECT_EQ(World::GetDomainBlockCanLevelUpCount(), 0);
    // Three wheat pay for the next level of row 1. Row 2 wants 99 of another item as well, and row
    // 3 has no next level. Rows 6 and 7 can both be had for 3, but they share group 6 and the
    // count is 1.
    Do("additem 15002001 3");
    EXPECT_EQ(World::GetDomainBlockCanCanBuyCount(), 1);
    EXPECT_EQ(World::GetDomainBlockCanLevelUpCount(), 1);
    world->object->Destroy();
    RunFrames();
}

}  // namespace
