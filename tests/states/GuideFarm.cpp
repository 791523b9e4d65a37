// Greta's farm by the sea, where nothing comes from the server.

#include "data/rows/SystemRows.h"
#include "engine/system/Settings.h"
#include "hud/guidefarm/UIGuideFarm_T1.h"
#include "quests/talk/UIInteract.h"
#include "states/StateGuideFarm.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/control/UIJoyStickTouch.h"
#include "world/control/taps/IObjectPointCLick.h"
#include "world/creatures/NpcEntity.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// Visits the farm directly through its state and checks where the player stands, whom he meets and
// where the camera looks. Visit changes the state and runs a single frame, so a test that needs
// the finished place waits until the cover is gone. The first test comes from home and returns
// there; the last reads what the visit leaves in CacheLoginData.
class GuideFarm : public VillageTest {
protected:
    static void Visit() {
        StateManager::ChangeState<StateGuideFarm>();
        RunFrame();
    }
    static Vector3 Place() { return PlayerEntity::mainPlayer()->position(); }
};

TEST_F(GuideFarm, LeavesThePlayersPlaceAtHomeAlone) {
    Begin();
    Arrive();
    const Vector3 atHome = Place();
    Visit();
    ASSERT_TRUE(Until([] { return !IsCovered(); }));
    ASSERT_TRUE(StateGuideFarm::instance());
    EXPECT_EQ(Place(), Vector3(0, World::GetHeightByPosition({0, 0, 0}), 0));
    // The walk takes him well away from the start, so a place carried home from the farm would
    // show in the comparison at the end.
    EXPECT_TRUE(PlayerEntity::WalkTo({0, 0, 12}, 0));
    EXPECT_TRUE(Until([] { return Place().z > 11; }));

    Settings::SetInt("ctrl_move", 0);
    UIPlaceControl::Current()->ResetTouchMove();
    EXPECT_FALSE(UIGuideFarm_T1::Instance()->touchMove->object->IsShownItself());

    Begin();
    Arrive();
    EXPECT_EQ(Place(), atHome);
    EXPECT_FALSE(StateGuideFarm::instance());
}

TEST_F(GuideFarm, GretaIsAtHomeAndTalks) {
    Visit();
    ASSERT_TRUE(Until([] { return !IsCovered(); }));
    Ref<NpcEntity> greta;
    // The last one visited is kept. Without any, greta stays null and the check below fails before
    // the wait can use it.
    Inhabitants::Each<NpcEntity>([&](NpcEntity& one) { greta = &one; });
    ASSERT_TRUE(greta && Until([&] { return greta->objectPointCLick != nullptr; }));
    greta->objectPointCLick->OnObjectClick();
    EXPECT_TRUE(Until([] {
        const auto* talk = UIManager::GetUI<UIInteract>();
        return talk && talk->object->GetBelow<UIInteractSelectionItem>();
    })) << "what there is to talk about stands beside her greeting";
}

TEST_F(GuideFarm, BeginsWhereItsSceneSays) {
    struct Case {
        const char* row;
        Vector3 place;
        float direction, zoom;
    };
    // AppearPoint counts with two numbers, x and z, and Camera with three: 4;5 becomes (4, 0, 5),
    // and 90;30;0 becomes direction 90 and zoom 0.3, a hundredth of 30. The second row has three
    // and two, so everything must be zero, also what the first row has set.
    const Case cases[] = {
        {"3,scenes/Seaside,4;5,90;30;0", {4, 0, 5}, 90, 0.3f},
        {"3,scenes/Seaside,4;5;6,90;30", {0, 0, 0}, 0, 0},
    };
    for (const Case& one : cases) {
        SetTable<SceneList>(std::string("Pkey,Scenepath,AppearPoint,Camera\n") + one.row + "\n");
        Visit();
        EXPECT_EQ(CacheLoginData::playerPos, one.place) << one.row;
        EXPECT_EQ(CacheLoginData::playerDir, one.direction);
        EXPECT_EQ(CacheLoginData::cameraZoom, one.zoom);
    }
    // Only row 1 is left, while the cases above describe the farm in row 3.
    SetTable<SceneList>("Pkey,Scenepath\n1,scenes/Village\n");
    Visit();
    RunFrame();
    EXPECT_TRUE(IsState("StateBasicControl")) << "there is no such place";
}

}  // namespace
