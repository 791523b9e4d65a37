/*
 * Checks which objects are there as the player moves. The fixture hangs a target below a world
 * object, and roots in the same world show, hide or load their children by where that target
 * stands. They take turns, so that the work is spread over frames; Go therefore moves the target
 * and runs enough frames for the turns, after which a test reads the names of the shown children.
 * The region scale and `_DisableAll` are static and outlast a test, so they have to be put back.
 */
#include <numeric>

#include "data/LoadFileManager.h"
#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/render/Model.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "world/streaming/DynamicDomainObjectRoot.h"
#include "world/streaming/HeightOnly.h"
#include "world/streaming/RendererDistancePrefab.h"

namespace {

struct Streaming : Content {
    Streaming() {
        LoadFileManager::set_IsDownloadFinish(true);
        // One test leaves this at 4, so it is set anew for each.
        DynamicObjectTarget::SetRegionScale(1);
        target = Object::Create("target", world)->Add<DynamicObjectTarget>();
        // Things appear within 10 of the target along both axes and go beyond 10 + 5. In between
        // they stay as they were.
        target->SetSize(10, 5);
        target->SetFocus();
    }
    ~Streaming() override {
        world->Destroy();
        RunFrame();
    }

    /// Something two units wide.
    Object* Box(const char* name, Vector3 place, Object* parent) {
        Object* box = Object::Create(name, parent);
        box->transform.SetPosition(place);
        box->Add<ModelRenderer>()->SetModel(Model::Read("box size 2 1 2", "box"));
        return box;
    }
    /// The player goes there, and all have had their turns.
    void Go(float x) {
        target->object->transform.SetPosition({x, 0, 0});
        for (int i = 0; i < 60; ++i)
            RunFrame();
    }
    static std::string ShownBelow(const Object& root) {
        std::string shown;
        for (const Object* child : root.Children())
            if (child->IsShown()) shown += child->Name() + " ";
        return shown;
    }

    Object* world = Object::Create("world");
    DynamicObjectTarget* target = nullptr;
};

TEST_F(Streaming, SmallThingsAreThereOnlyNearThePlayer) {
    Object* root = Object::Create("root", world);
    Box("edge", {11, 0, 0}, root);  // touches the inner square
    Box("between", {13, 0, 0}, root);
    Box("beside", {0, 0, 30}, root);
    Object::Create("empty", root)->transform.SetPosition({40, 0, 0});  // where it stands counts
    root->Add<DynamicDomainObjectRoot>();
    Go(0);
    EXPECT_EQ(ShownBelow(*root), "edge between ") << "what was there between the squares stays";
    // The squares now end at x = 6 and x = 11. The edge box, from 10 to 12, still touches the
    // outer one; the box from 12 to 14 doesn't and goes.
    Go(-4);
    EXPECT_EQ(ShownBelow(*root), "edge ");
    // Now they end at 10.5 and 15.5. The box from 12 to 14 is within the outer square only, which
    // keeps things but doesn't bring them.
    Go(0.5f);
    EXPECT_EQ(ShownBelow(*root), "edge ") << "and doesn't come back there";
    Go(38);
    EXPECT_EQ(ShownBelow(*root), "empty ");
    // Four times 10 reaches from x = -2 to 78 around 38, and to 40 along z, past the box at 30.
    DynamicObjectTarget::SetRegionScale(4);
    Go(38);
    EXPECT_EQ(ShownBelow(*root), "edge between beside empty ");
}

TEST_F(Streaming, WhatIsTallStaysLonger) {
    Object* root = Object::Create("root", world);
    Box("mill", {25, 0, 0}, root);
    // The mill begins at x = 24, outside the plain 10 and 15, so it is the addition for height
    // that shows it. The last Go(0) tells that the inner square grows too, since a hidden thing
    // comes back only there.
    root->Add<DynamicDomainObjectRoot>()->_FartherByHeight = 20;
    Go(0);
    EXPECT_EQ(ShownBelow(*root), "mill ");
    Go(-30);
    EXPECT_EQ(ShownBelow(*root), "");
    Go(0);
    EXPECT_EQ(ShownBelow(*root), "mill ");
}

TEST_F(Streaming, OthersAreLoadedAndGoAgain) {
    Write("Gnome.json", R"({ "name": "gnome" })");
    Write("Roots.json", R"({ "components": { "DynamicObjectRoot": { "_prefabArray": [
        { "x1": 1, "y1": 0, "x2": 2, "y2": 1, "address": "Gnome" },
        { "x1": 1, "y1": 0, "x2": 2, "y2": 1, "address": "" },
        { "x1": 1, "y1": 0, "x2": 2, "y2": 1, "address": "Missing" },
        { "x1": 50, "y1": 0, "x2": 52, "y2": 1, "address": "Gnome" } ] } } })");
    Object* root = Assets::LoadNow<Template>("Roots")->Make(world);
    Go(0);
    EXPECT_EQ(ShownBelow(*root), "gnome ");
    TakeErrors();  // of the missing one
    Go(100);
    // Loaded things are removed, not just hidden: no child is left.
    EXPECT_EQ(root->ChildCount(), 0);
    // Only the last entry, from 50 to 52, is near now; the others are some 48 units away.
    Go(50);
    EXPECT_EQ(ShownBelow(*root), "gnome ");
}

TEST_F(Streaming, ANewFocusGivesAllTheirTurnsBeforeItMoves) {
    Go(0);
    for (int i = 0; i < 5; ++i)
        DynamicObjectTarget::CheckUpdateTime();  // as of those who lived in another scene
    target->object->Destroy();
    Object* root = Object::Create("root", world);
    Box("beside", {0, 0, 30}, root);
    root->Add<DynamicDomainObjectRoot>();
    target = Object::Create("target", world)->Add<DynamicObjectTarget>();
    target->SetFocus();
    target->SetSize(10, 5);
    // The target stays where it is, so these frames alone have to give the box the turn that hides
    // it.
    for (int i = 0; i < 30; ++i)
        RunFrame();
    EXPECT_EQ(ShownBelow(*root), "");
}

TEST_F(Streaming, TurnsAreSpreadOverHalfASecond) {
    Go(0);
    std::vector<StreamingTurn> turns(10);
    for (StreamingTurn& turn : turns) {
        turn.Join();
        while (!turn.Comes())
            RunFrame();
    }
    for (int i = 0; i < 30; ++i)
        RunFrame();
    target->object->transform.SetPosition({3, 0, 0});
    std::vector<int> came;
    for (int frame = 0; frame < 30; ++frame) {
        RunFrame();
        int now = 0;
        // All ten are asked in each frame, but one at most may be told yes.
        for (StreamingTurn& turn : turns)
            now += turn.Comes();
        came.push_back(now);
    }
    EXPECT_EQ(came[0], 1) << "the first at once";
    EXPECT_LE(*std::ranges::max_element(came), 1);
    EXPECT_EQ(std::accumulate(came.begin(), came.end(), 0), 10);
}

TEST_F(Streaming, SomeThingsAreThereOnlyWhileHeightsAreTaken) {
    Object* root = Object::Create("root", world);
    Object::Create("sheet", root)->Add<HeightOnly>();
    Write("Tree.json", R"({ "name": "tree", "components": { "HeightOnly": { "_invert": true } } })");
    Assets::LoadNow<Template>("Tree")->Make(root);
    RunFrame();
    EXPECT_EQ(ShownBelow(*root), "tree ");
    // Begin and End act at once, with no frame in between. `_invert` turns the rule round for the
    // tree.
    HeightOnly::Begin(*root);
    EXPECT_EQ(ShownBelow(*root), "sheet ");
    HeightOnly::End();
    EXPECT_EQ(ShownBelow(*root), "tree ");
}

TEST_F(Streaming, ThingsGrowWhenTheyAreShown) {
    for (const auto& [time, height] :
         std::vector<std::pair<float, float>>{{0, 0.01f}, {0.4f, 1.12f}, {0.7f, 0.9352f}, {1, 1}})
        EXPECT_NEAR(RendererDistancePrefab::HeightAt(time), height, 0.001f) << time;

    Object* box = Box("box", {0, 0, 0}, world);
    Object* far = Box("far", {0, 0, 0}, world);
    // This part lies 12 units from the middle of its parent, which is why the parent isn't made to
    // grow.
    Box("part", {12, 0, 0}, far);
    box->transform.SetLocalScale({1, 2, 1});
    const auto height = [&] { return box->transform.LocalScale().y; };
    RendererDistancePrefab::Setup(*box, true);
    RendererDistancePrefab::Setup(*far, false);
    EXPECT_EQ(height(), 2) << "there at once the first time";
    RunFrame();
    EXPECT_EQ(far->transform.LocalScale().y, 1) << "it would seem to slide";
    box->SetActive(false);
    box->SetActive(true);
    // A tenth of its own height scale of 2. That scale is remembered, so the box grows back to 2
    // and not to 1.
    EXPECT_FLOAT_EQ(height(), 0.2f);
    for (int i = 0; i < 6; ++i)
        RunFrame();
    EXPECT_EQ(height(), 2);
    RendererDistancePrefab::_DisableAll = true;
    box->SetActive(false);
    box->SetActive(true);
    EXPECT_EQ(height(), 2) << "a cut-scene plays";
    // The checks above are EXPECT and don't leave the test early, so this line is reached even
    // when one fails.
    RendererDistancePrefab::_DisableAll = false;
}

}  // namespace
