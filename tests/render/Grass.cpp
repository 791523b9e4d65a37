/*
 * Plants tiny fields and counts the tufts that are drawn as the camera moves, houses appear and
 * the distance grows. Land blocks go through the one shared manager, which must be run for some
 * frames before its counts hold; other tests drive a GpuInstancingGrass themselves. Houses are
 * told to the GrassReaper, and cut grass only after SetChanged. With tufts at known places, each
 * count can be worked out from the positions.
 */
#include "engine/core/Log.h"
#include "engine/physics/VisibilityGroup.h"
#include "engine/render/SmallPicture.h"
#include "render/grass/GPUGrassInstancingManager.h"
#include "render/grass/GpuInstancingGrass.h"

namespace {

/// Two kinds, three cells in a row along x: 3 tufts, 1 tuft, and 1 tuft that stands 3 units higher than
/// another.
constexpr const char* threeCells = R"({ "meshes": ["models/grass/Meadow", "models/grass/Straw"],
    "materials": ["Village/Grass", "Village/Grass"],
    "transArray": [{ "transforms": [-6,0,0,0,1, -5,0,0,0,1, 0,0,0,90,1, 6,0,0,0,1, 6,3,0,0,1] },
                   { "transforms": [-6,0,1,0,1] }],
    "grids": [{ "center": [-6, 0, 0], "typeIndexes": [0, 0, 1], "transformIndexes": [0, 1, 0] },
              { "center": [0, 0, 0], "typeIndexes": [0], "transformIndexes": [2] },
              { "center": [6, 0, 0], "typeIndexes": [0, 0], "transformIndexes": [3, 4] }] })";

// The manager is shared by all tests, so it is emptied and started anew before each one and
// released after it.
struct Grass : SmallPicture {
    void SetUp() override {
        SmallPicture::SetUp();
        manager().Release();  // houses of a village that another test has left would cover the grass
        manager().Init();
        Environment::SetQuality("grass", 1);
        data = GrassData::Read(threeCells, "three");
    }
    void TearDown() override {
        SmallPicture::TearDown();
        GPUGrassInstancingManager::GetInstance().Release();
    }
    static GPUGrassInstancingManager& manager() { return GPUGrassInstancingManager::GetInstance(); }

    // Place and data are set before Activate, as the block is entered with what it has at that
    // moment. Whoever turns a block later must inactivate it first and activate it again.
    GPUGrassInstancingProxy* Block(Vector3 place) {
        Object* block = Object::Create("block", world);
        block->transform.SetPosition(place);
        auto* proxy = block->Add<GPUGrassInstancingProxy>();
        proxy->Data = data;
        proxy->Activate();
        return proxy;
    }
    /// What is drawn of a kind after the camera has looked for so many frames.
    int Seen(const GPUGrassInstancingProxy* proxy, int type = 0, int frames = 15) {
        // The count isn't up to date at once: 15 frames of 0.03 seconds give the visibility check
        // and the manager time to follow. The block must be active, since otherwise there is no
        // grass to ask.
        for (int i = 0; i < frames; ++i) {
            VisibilityGroup::CheckAll();
            Clock::Advance(0.03);
            manager().Update();
        }
        return manager().GrassOf(*proxy)->VisibleCount(type);
    }
    void Look(Vector3 from) { camera->object->transform.SetPosition(from); }

    std::shared_ptr<const GrassData> data;
};

TEST_F(Grass, TuftsThatAreNowhereOrTwiceAreLeftOut) {
    std::vector<std::string> errors;
    const auto before =
        Log::SetHandler([&](auto, std::string_view text, auto) { errors.emplace_back(text); });
    // 11 numbers make two tufts of 5 each, and the last one is too few for a third. In the first
    // cell index 2, index -1, the types 1 and -1 and the type without an index fall out, which
    // makes 5. The second cell names tuft 0 again: 6 in all, told in a single message.
    const auto read = GrassData::Read(R"({ "meshes": ["models/grass/Meadow"], "materials": ["Village/Grass"],
        "transArray": [{ "transforms": [0,0,0,0,1, 1,0,0,0,1, 9] }],
        "grids": [{ "typeIndexes": [0, 0, 0, 1, -1, 0], "transformIndexes": [0, 2, -1, 0, 0] },
                  { "typeIndexes": [0, 0], "transformIndexes": [0, 1] }] })",
                                      "bad");
    // Put back before the first assertion, which could otherwise leave the test with the handler
    // still pointing at a local list.
    Log::SetHandler(before);
    ASSERT_EQ(errors.size(), 1);
    EXPECT_EQ(errors[0].substr(0, 14), "bad: 6 tufts o");
    EXPECT_EQ(read->grids[0].transformIndexes, std::vector{0});
    EXPECT_EQ(read->grids[1].transformIndexes, std::vector{1});
}

TEST_F(Grass, OfALandBlockIsSeenInViewUnlessABuildingStandsThere) {
    const auto* proxy = Block({20, 0, 20});
    // The camera looks along +z, so from z = 5 the block at z = 20 is in view and from z = 40 it
    // is behind.
    Look({20, 1, 5});
    EXPECT_EQ(Seen(proxy), 5);
    EXPECT_EQ(Seen(proxy, 1), 1);
    Look({20, 1, 40});
    EXPECT_EQ(Seen(proxy), 0) << "behind the camera";
    Look({20, 1, -190});
    EXPECT_EQ(Seen(proxy), 0) << "too far away";

    Look({20, 1, 5});
    GrassReaper& reaper = GrassReaper::GetInstance();
    Object *house = Object::Create("house", world), *next = Object::Create("next", world);
    // On this block the tufts of kind 0 stand at x = 14, 15, 20 and twice at 26. A reach of 2
    // around x = 14 takes the first two and leaves 3. The other house would reach them all, but z
    // = 41 lies beyond the block's edge at 40.
    house->transform.SetPosition({14, 50, 20});
    next->transform.SetPosition({14, 0, 41});  // within reach, but on the next land block
    reaper.Add(house, 2);
    reaper.Add(next, 30);
    reaper.SetChanged();
    EXPECT_EQ(Seen(proxy), 3) << "gone under the house, at any height";
    house->transform.SetPosition({20, 0, 20});
    EXPECT_EQ(Seen(proxy), 3) << "nobody has said that it moved";
    // Now the house at x = 20 takes just the middle tuft, and the two at 14 and 15 are back.
    reaper.SetChanged();
    EXPECT_EQ(Seen(proxy), 4);
    reaper.Remove(house);
    reaper.SetChanged();
    EXPECT_EQ(Seen(proxy), 5);
}

TEST_F(Grass, OfATurnedLandBlockIsCutWhereItStands) {
    auto* proxy = Block({20, 0, 20});
    proxy->Inactivate();
    proxy->object->transform.SetRotation(Rotation::FromEuler({0, 90, 0}));
    proxy->Activate();
    Object* house = Object::Create("house", world);
    // Turned by 90 degrees, the cell at x = -6 lies at z = +6. Its two tufts of kind 0 and the one
    // of kind 1 are at most 1 away from the house, so 3 and 0 remain.
    house->transform.SetPosition({20, 0, 26});  // where the first cell lies now
    GrassReaper::GetInstance().Add(house, 1);
    GrassReaper::GetInstance().SetChanged();
    Look({20, 1, 5});
    EXPECT_EQ(Seen(proxy), 3);
    EXPECT_EQ(Seen(proxy, 1), 0);
}

TEST_F(Grass, ALandBlockThatHasMovedLeavesTheNextOneAlone) {
    auto* first = Block({20, 0, 20});
    first->object->transform.SetPosition({60, 0, 20});
    auto* second = Block({60, 0, 20});
    // The first block was entered at x = 20 and must be removed from there. Going by its present
    // place would take out the second block, which the house could then no longer cut.
    first->Inactivate();
    EXPECT_EQ(manager().GrassOf(*first), nullptr);
    Object* house = Object::Create("house", world);
    house->transform.SetPosition({60, 0, 20});
    GrassReaper::GetInstance().Add(house, 20);
    GrassReaper::GetInstance().SetChanged();
    Look({60, 1, 5});
    EXPECT_EQ(Seen(second), 0) << "it is still cut";
}

TEST_F(Grass, KeysOfLandBlocksLeaveOutZeroAndMinusOne) {
    const auto key = [](float x, float z) { return manager().ToIndex(x, 0, z); };
    // The key is the x number plus 40 times the z number. Blocks are 40 wide and count 1, 2
    // upwards and -2, -3 downwards: (0, 0) gives 1 + 40 = 41, x = -0.1 gives -2 + 40 = 38, and z =
    // -40 gives 1 - 80.
    EXPECT_EQ(key(0, 0), 41);
    EXPECT_EQ(key(39.9f, 0), 41);
    EXPECT_EQ(key(-0.1f, 0), 38);
    EXPECT_EQ(key(0, -40), 1 - 80);
}

TEST_F(Grass, OfASceneMayBeThinned) {
    GpuInstancingGrass grass;
    grass.Init(data);
    const auto seen = [&] {
        for (int i = 0; i < 5; ++i) {
            grass.Render({60}, true, true, false);
            VisibilityGroup::CheckAll();
            Clock::Advance(0.03);
        }
        // One more Render after the last check, so that the count is based on what that check
        // found.
        grass.Render({60}, true, true, false);
        return grass.CalcVisibles(0);
    };
    Look({0, 1, -15});
    EXPECT_EQ(seen(), 5) << "a cell with two spheres counts once";
    grass.grassLevel = GrassLevel::Low;
    EXPECT_EQ(seen(), 2) << "every other one";
    Look({0, 1, -70});
    EXPECT_EQ(seen(), 0);
    grass.Dispose();
    // Started again after Dispose, with no grass wanted at all. Nothing is counted here: Render
    // only has to get through.
    grass.grassLevel = GrassLevel::None;
    grass.Init(data);
    grass.Render({60}, true, true, false);
}

TEST_F(Grass, IsThinnerFromAfarAndGatheredOnlyWhenSomethingChanges) {
    std::string sown =
        R"({ "meshes": ["models/grass/Meadow"], "materials": ["Village/Grass"], "sown": { "apart": 1 } })";
    // Replaced before Block is called, which hands the current data to the new block.
    data = GrassData::Read(sown, "sown");
    const auto* proxy = Block({20, 0, 20});
    const auto seenFrom = [&](float away) {
        Look({20, 1, -away});
        return Seen(proxy);
    };
    // The camera moves back in the order of these three. Each step must at least halve the count,
    // yet the farthest view may not be empty.
    const int near = seenFrom(0), far = seenFrom(60), farther = seenFrom(120);
    EXPECT_GT(near, 1000);
    EXPECT_LT(far, near / 2);
    EXPECT_LT(farther, far / 2);
    EXPECT_GT(farther, 0);
    data = GrassData::Read(threeCells, "three");
}

TEST_F(Grass, IsDrawnAndMakesWayForThePlayer) {
    // Copied because the meshes are exchanged. Both kinds get a plain white blade, large enough to
    // cover the point that is looked at; black there means that no grass is drawn.
    auto thick = std::make_shared<GrassData>(*data);
    auto mesh = std::make_shared<Mesh>(Model::Read("blade size 1 1 1 color #ffffff", "blade")->mesh);
    thick->meshes = {mesh, mesh};
    GpuInstancingGrass grass;
    grass.Init(thick);
    Look({0, 1, -15});
    const auto drawn = [&](Vector3 player) {
        // The player's place reaches the grass through a value shared by all shaders. At x = 5.7
        // the player is 0.3 from the tufts at x = 6 and they make way; at 100 they stay. It is
        // removed at the end so that other tests find no player.
        ShaderValues::ForAll().Set("_ObstacleParams", Vector4(player, 0));
        for (int i = 0; i < 8; ++i) {
            VisibilityGroup::CheckAll();
            Clock::Advance(0.03);
            grass.Render({60}, true, true, false);
        }
        Draw();
        return SeenAt(Vector3(6, 0.35f, 0));
    };
    EXPECT_NE(drawn({100, 0, 100}), "black");
    EXPECT_EQ(drawn({5.7f, 0, 0}), "black");
    ShaderValues::ForAll().Remove("_ObstacleParams");
}

}  // namespace
