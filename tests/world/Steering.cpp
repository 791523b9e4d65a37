// The camera and the joystick, with one finger and several.

#include "engine/core/Scene.h"
#include "engine/motion/CutScene.h"
#include "engine/ui/UIRect.h"
#include "session/UISessionOver.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIHint.h"
#include "world/ControlTest.h"
#include "world/scenes/BasicControlSignal.h"

namespace {

using enum controlType;
using testing::ElementsAre;
using testing::IsEmpty;
using touched::told;

// A drag across the whole picture turns by speedRotate degrees: 320 of 1280 pixels give 90 * 320 /
// 1280 = 22.5. Up and down counts against the height of 720 instead. The pitch is held between
// minRotateX and maxRotateX, and as Euler angles come back as 0 to 360, a negative one is expected
// as 360 plus its value.
TEST_F(WorldControl, OneFingerTurnsTheCamera) {
    touch->speedRotate = 90;
    const auto look = [&] { return Rotation::ToEuler(rig->transform.LocalRotation()); };
    DragTo(0, {640, 360}, {960, 360});
    EXPECT_NEAR(look().y, 22.5f, 0.01f);
    Press(0, {960, 0});  // half the picture down
    EXPECT_NEAR(look().x, touch->maxRotateX, 0.01f);
    Press(0, {960, 720});
    EXPECT_NEAR(look().x, 360 + touch->minRotateX, 0.01f);
    Lift(0, {960, 720});

    // A quick finger turns it as far as a slow one.
    const float before = look().y;
    Press(0, {600, 360});
    // The finger goes 330 pixels in one step, but 22.5 degrees are only 320 of them: ten don't
    // turn the camera.
    Press(0, {930, 360});
    Lift(0, {930, 360});
    EXPECT_NEAR(look().y, before + 22.5f, 0.01f);

    // From there on, 350 degrees are 10 upwards.
    DragTo(0, {640, 360}, {640, 344});
    EXPECT_NEAR(look().x, 360 + touch->minRotateX + 2, 0.01f);
    Lift(0, {640, 344});
    touch->speedRotate = 0;
    const Vector3 still = look();
    DragTo(0, {640, 360}, {960, 500});
    ExpectNear(look(), still);
    Lift(0, {960, 500});

    // Softly: each motion of the finger brings it nearer.
    touch->speedRotate = 90;
    touch->_smoothTime = 0.2f;
    // 640 of 1280 pixels ask for 45 degrees. What is left of them has to shrink with each step and
    // may be overshot by half a degree at most.
    float left = 45;
    DragTo(0, {600, 360}, {1240, 360});
    for (int i = 1; i <= 50; ++i) {
        const float now = still.y + 45 - look().y;
        EXPECT_LT(now, left);
        EXPECT_GE(now, -0.5f);
        left = now;
        // The y goes to and fro by a pixel so that each press is a motion.
        Press(0, {1240, 360 + i % 2});
    }
    EXPECT_LT(left, 1);
    EXPECT_NEAR(look().z, 0, 0.01f);
}

TEST_F(WorldControl, WhoeverStandsWhereNobodyCanKeepsTheirHeight) {
    Scene& village = Scene::Create("Village");
    village.MakeActive();
    auto* ground = Object::Create("ground")->Add<World>();
    // IsLoadHeightData also waits for the land blocks; there are none here, so their counter is
    // put to 0 by hand.
    ground->SetLoadDomainHeightDataCounter(0);
    do
        RunFrame();
    while (Assets::IsBusy());
    ASSERT_TRUE(World::IsLoadHeightData());
    for (const bool free : {false, true}) {
        // With no as the answer ResetData leaves the player at 7, with yes it puts the player on
        // the ground. The rig goes along in both cases.
        isFree = [=](Vector3, Vector3) { return free; };
        player->SetPosition({3, 7, 0});
        touch->ResetData();
        ExpectNear(player->position(), {3, free ? World::GetHeightByPosition({3, 7, 0}) : 7, 0});
        ExpectNear(rig->transform.Position(), player->position());
    }
    village.Unload();
}

TEST_F(WorldControl, TwoFingersZoomFromWhereTheyMeet) {
    touch->speedScale = 1;
    DragTo(0, {500, 360}, {564, 360});  // turns at first
    DragTo(1, {900, 360}, {920, 360});
    EXPECT_EQ(touch->PointerState(), zoom);
    EXPECT_NEAR(camera()->zoom(), 0.5f, 0.02f) << "no jump";
    // The fingers were 356 pixels apart when the zoom began, and it counts from there: 482 pixels
    // lower it, 36 raise it.
    Press(1, {1046, 360});
    EXPECT_LT(camera()->zoom(), 0.42f);
    Press(1, {600, 360});
    EXPECT_GT(camera()->zoom(), 0.6f);
    const float left = camera()->zoom();
    DragTo(2, {700, 600}, {800, 600});
    EXPECT_EQ(camera()->zoom(), left) << "a third finger doesn't count";
    Lift(0, {564, 360});
    EXPECT_EQ(touch->PointerState(), release);
    Press(1, {1200, 360});
    EXPECT_EQ(camera()->zoom(), left) << "one finger alone doesn't zoom";
}

TEST_F(WorldControl, TheJoystickLeadsWhileAnotherFingerTurnsTheCamera) {
    const Vector2 center{220, 190};
    // The camera hasn't turned yet, so up on the stick leads along z.
    DragTo(0, center, center + Vector2(0, 60));
    RunSeconds(1);
    const Vector3 ahead = player->position();
    EXPECT_GT(ahead.z, 3);
    EXPECT_NEAR(ahead.x, 0, 0.01f);

    touch->speedRotate = 90;
    DragTo(1, {640, 360}, {1280 - 1, 360});
    // The finger on the stick isn't counted with the one on the world, as two there would mean
    // zoom.
    EXPECT_EQ(touch->PointerState(), drag);
    const float yaw = camera()->direction();
    EXPECT_NEAR(yaw, 45, 1);
    RunSeconds(1);
    const Vector3 way = player->position() - ahead;
    EXPECT_GT(way.x, 2) << "up is where the camera looks now";

    // Neither finger disturbs the other when it is lifted, or put down again.
    Lift(0, center);
    Press(0, center);
    Lift(0, center);
    EXPECT_EQ(touch->PointerState(), drag);
    // Back where it started, the finger gives direction 0 only if its start was kept while the
    // other one came and went.
    Press(1, {640, 360});
    EXPECT_NEAR(camera()->direction(), 0, 0.1f);
    Lift(1, {640, 360});
    const Vector3 stands = player->position();
    RunSeconds(1);
    ExpectNear(player->position(), stands);

    // Nor when it rested on the joystick before the other one came.
    Press(0, center);
    DragTo(1, {640, 360}, {960, 360});
    Press(0, center + Vector2(0, 60));
    EXPECT_EQ(touch->PointerState(), drag);
    Lift(0, center);
    EXPECT_EQ(touch->PointerState(), drag);
}

TEST_F(WorldControl, AStepByStickEndsTheWalkThatATapBegan) {
    const Vector2 center{220, 190};
    bool hasArrived = false;
    // The goal lies the way the stick will push, so the player comes near it in either case. The
    // walk has to be dropped for good: after the stick is let go it neither goes on nor calls
    // back.
    PlayerEntity::WalkTo({0, 0, 8}, 1, {player.Get(), [&] { hasArrived = true; }});
    RunSeconds(0.5f);
    DragTo(0, center, center + Vector2(0, 60));
    RunSeconds(1);
    Lift(0, center + Vector2(0, 60));
    const Vector3 stands = player->position();
    EXPECT_GT(stands.z, 6);
    RunSeconds(2);
    ExpectNear(player->position(), stands);
    EXPECT_FALSE(hasArrived) << "whoever passes somebody has nothing to say to them";
}

TEST_F(WorldControl, TheJoystickIsOverWhenAWindowOpens) {
    const Vector2 center{220, 190};
    DragTo(0, center, center + Vector2(60, 0));
    RunSeconds(0.5f);
    EXPECT_TRUE(player->IsMoving());
    UIManager::OpenUI("UIFriend");
    // The window isn't there at once after OpenUI, so frames run until it shows.
    while (!UIManager::IsShow(UIManager::HashOf("UIFriend")))
        RunFrame();
    RunSeconds(1);
    EXPECT_FALSE(player->IsMoving());
    UIManager::CloseUI(UIManager::HashOf("UIFriend"));
    // This finger was down all the while the window came and went. Its old drag must not be taken
    // up again, even though it moves.
    Press(0, center + Vector2(90, 0));
    RunSeconds(0.5f);
    EXPECT_FALSE(player->IsMoving()) << "the finger has to begin anew";
    const UIRect& knob = *stick->object->FindDeep("StickTopImg")->Rect();
    EXPECT_EQ(knob.AnchoredPosition(), Vector2(36, 36)) << "the knob is at rest";
    Lift(0, center);

    // A tap there is one on the world behind.
    Put<PointClickEnum::NPC>("villager", 5)
        ->transform.SetPosition(UIBasicControlCamera::main()->ScreenToRay(center).At(5));
    // The villager stands on the ray through the middle of the stick, so a tap that the stick lets
    // pass hits it.
    Tap(center);
    EXPECT_THAT(told, ElementsAre("villager down", "villager click"));

    // A second finger there is nobody's, and the first one's tap ends.
    RunSeconds(0.6f);
    Press(0, center);
    // This press adds nothing to what is told: the second down and click both belong to finger 0.
    // Once that one is lifted the state is release, though this finger is still down.
    Press(1, center + Vector2(0, 50));
    Lift(0, center);
    EXPECT_EQ(touch->PointerState(), release);
    Lift(1, center);
    EXPECT_THAT(told, ElementsAre("villager down", "villager click", "villager down", "villager click"));
}

TEST_F(WorldControl, NobodyRunsOnBehindAQuestion) {
    const std::pair<const char*, void (*)()> questions[] = {
        {"UIHint", [] { UIHint::ShowHint(HintType::Yes, "", "Really?"); }},
        {"UIConfirmBox", [] { UIConfirmBox::Show_YesNo({}, "Really?"); }},
        {"UISessionOver", [] { UISessionOver::Ask(SessionEnd::Lost, "Really?", {}); }},
    };
    const Vector2 center{220, 190};
    for (const auto& [window, ask] : questions) {
        // Loaded beforehand and waited for, so that it is the question itself that shows the
        // window while the stick is held.
        UIManager::instance()->Load(window, false);
        while (!UIManager::GetUI(UIManager::HashOf(window)))
            RunFrame();
        DragTo(0, center, center + Vector2(60, 0));
        RunSeconds(0.5f);
        EXPECT_TRUE(player->IsMoving()) << window;
        ask();
        RunSeconds(1);
        EXPECT_FALSE(player->IsMoving()) << window;
        Lift(0, center);
        UIManager::CloseUI(UIManager::HashOf(window));
    }
    UISessionOver::Forget();
}

TEST_F(WorldControl, TheCameraComesBackFromCloseUps) {
    Object* eye = UIBasicControlCamera::main()->object;
    const Vector3 home = eye->transform.LocalPosition();
    // Unlocking a camera that isn't locked changes nothing.
    camera()->Unlock(0);
    ExpectNear(eye->transform.LocalPosition(), home);

    camera()->Lock({0, 1, -3}, {1, 0, 0, 0}, 0.2f);
    RunSeconds(0.1f);
    EXPECT_GT(glm::distance(eye->transform.LocalPosition(), home), 0.5f);
    RunSeconds(0.2f);
    ExpectNear(eye->transform.LocalPosition(), {0, 1, -3});
    rig->transform.SetRotation(Rotation::FromEuler({0, 90, 0}));
    // The rig is turned by now, so a place in the world differs from the same numbers below the
    // rig.
    camera()->LockToGlobal({10, 1, 0}, Rotation::FromEuler({0, 90, 0}), 0);
    ExpectNear(eye->transform.Position(), {10, 1, 0});

    // On its way back another window unlocks it, then it is locked again, and still knows the way.
    camera()->Unlock(1);
    RunSeconds(0.5f);
    camera()->Unlock(0);
    EXPECT_GT(glm::distance(eye->transform.LocalPosition(), home), 0.5f);
    // This lock begins in mid-flight. If it took the present place as the one to return to, the
    // next Unlock would lead there and not home.
    camera()->Lock({0, 1, -3}, {1, 0, 0, 0}, 0);
    camera()->Unlock(0);
    ExpectNear(eye->transform.LocalPosition(), home);

    // From one building straight to the next
    camera()->Lock({0, 9, 0}, {1, 0, 0, 0}, 0);
    UIBasicControlCamera::_SkipKeepPos = true;
    // The flag holds for one Lock, which clears it. The Unlock further down still ends at home and
    // not at the first building's (0, 9, 0).
    camera()->Lock({0, 8, 0}, {1, 0, 0, 0}, 0);
    EXPECT_FALSE(UIBasicControlCamera::_SkipKeepPos);
    // What it follows waits for its own motion.
    player->SetPosition({4, 0, 0});
    camera()->Unlock(0.2f);
    // The player is at x = 4 at once, but the rig stays at 0 while the eye is on its way back.
    RunFrame();
    ExpectNear(rig->transform.Position(), {0, 0, 0});
    RunSeconds(0.5f);
    ExpectNear(rig->transform.Position(), {4, 0, 0});
    ExpectNear(eye->transform.LocalPosition(), home);
}

TEST_F(WorldControl, AFilmThatEndsWithTheVillageGivesTheCameraBack) {
    Object* eye = UIBasicControlCamera::main()->object;
    const Vector3 home = eye->transform.LocalPosition();
    Scene& village = Scene::Create("Village");
    village.MakeActive();
    // Made while the village is the active scene, so the film goes when that is unloaded. The eye
    // was made before and stays.
    Object* film = Object::Create("Film");
    Object::Create("Bone", film);
    film->Add<CutScene>()->script = std::make_shared<CutSceneScript>(CutSceneScript{60, {}});
    film->Add<BasicControlSignal>();
    ASSERT_TRUE(SignalController::Play("Film"));
    film->Get<BasicControlSignal>()->AttachCamera("Bone");
    EXPECT_TRUE(camera()->isLock());

    PlayerEntity::SetMainPlayer(nullptr);
    village.Unload();
    RunFrame();
    EXPECT_FALSE(camera()->isLock());
    ExpectNear(eye->transform.LocalPosition(), home);
}

TEST_F(WorldControl, AnotherZoomPathGivesTheFirstOneBack) {
    Object* eye = UIBasicControlCamera::main()->object;
    const Vector3 home = eye->transform.LocalPosition();
    rig->transform.SetRotation(Rotation::FromEuler({10, 30, 0}));
    EXPECT_TRUE(camera()->PushAniState("BigMapZoom"));
    ExpectNear(eye->transform.LocalPosition(), home);
    // The zoom ends at 1, so 7 is cut down to that; on this path it lifts the eye above 20.
    camera()->SetZoom(7);
    EXPECT_EQ(camera()->zoom(), 1);
    EXPECT_GT(eye->transform.LocalPosition().y, 20);
    rig->transform.SetRotation({1, 0, 0, 0});
    // Popping drops the rotation set in between and brings back the yaw of 30 from before the
    // push, but not the pitch of 10. Nothing is left for a second pop.
    EXPECT_TRUE(camera()->PopAniState());
    ExpectNear(eye->transform.LocalPosition(), home);
    ExpectNear(Rotation::ToEuler(rig->transform.Rotation()), {0, 30, 0});
    EXPECT_FALSE(camera()->PopAniState());
}

}  // namespace
