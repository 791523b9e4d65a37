#include "data/rows/ItemsRows.h"
#include "engine/assets/Template.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/physics/Colliders.h"
#include "engine/render/Camera.h"
#include "engine/system/Settings.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/TouchArea.h"
#include "events/SocialEvents.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/PointClick_Nature.h"
#include "farm/gathering/VillageCollects.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/UIManager.h"
#include "ui/confirm/IconItem.h"
#include "ui/confirm/UIConfirmBox.h"
#include "world/EntitiesTest.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/PointClick_Ground.h"
#include "world/control/PointClick_Places.h"
#include "world/control/UIBasicControl.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/control/UIJoyStickTouch.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using enum controlType;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> told;

/// Tells what it is asked, and takes taps.
template <PointClickEnum layer>
struct Thing : IObjectPointCLick {
    Thing() : IObjectPointCLick(layer) {}
    bool OnObjectClick() override { return Tell("click"); }
    bool OnObjectLongPress() override { return Tell("long"); }
    bool OnObjectPointerDown() override { return Tell("down"); }
    bool Tell(const std::string& what) const {
        told.push_back(object->Name() + " " + what);
        return true;
    }
};

/// The player on flat ground, seen by the play camera, under the village's lowest window.
class Control : public EntitiesTest {
protected:
    Control() {
        told.clear();
        PlayerData::Reset();
        PlayerData::Of<PlayerProfile>().data.PlayerId = 1;
        rig = Make("scenes/PlayCamera");
        ground = Object::Create("ground", world->object);
        ground->transform.SetPosition({-200, 0, -200});
        ground->SetLayer(Layers::Find("Terrain"));
        ground->Add<TerrainCollider>()->SetGround({400, 400}, 2, {0, 0, 0, 0});
        ground->Add<PointClick_Terrain>();
        player = entities->AddEntity<PlayerEntity>(1, "");
        player->fightAttribute.moveSpeed = 5;
        PlayerEntity::SetMainPlayer(player);
        UIManager::OpenUI<UIBasicControl>();
        while (!hud() || Assets::IsBusy())
            RunFrame();
        RunSeconds(1);
        hud()->SetEntity(player);
        camera()->SetZoom(0.5f);
        touch = hud()->touchControl;
        stick = hud()->touchMove;
        TakeLog();
    }
    ~Control() override {
        for (const int id : {0, 1, 2})
            Input::PlayPointer(id, {0, 0}, false);
        RunFrame();
        UIManager::instance()->UnloadOther();
        PlayerEntity::SetMainPlayer(nullptr);
        rig->Destroy();
        Settings::DeleteAll();
        PlayerData::Reset();
        RunFrame();
    }

    static Object* Make(const std::string& address) { return Assets::LoadNow<Template>(address)->Make(); }
    static UIBasicControl* hud() { return UIBasicControl::Instance(); }
    static UIBasicControlCamera* camera() { return UIBasicControlCamera::instance(); }
    static Vector2 OnScreen(Vector3 place) {
        return Vector2(UIBasicControlCamera::main()->WorldToScreen(place));
    }

    /// Fingers by their number.
    static void Press(int id, Vector2 place) {
        Input::PlayPointer(id, place, true);
        RunFrame();
    }
    static void Lift(int id, Vector2 place) {
        Input::PlayPointer(id, place, false);
        RunFrame();
    }
    static void Tap(Vector2 place) {
        Press(0, place);
        Lift(0, place);
    }
    /// It goes down a little before, since a drag begins once the finger has moved.
    static void DragTo(int id, Vector2 from, Vector2 to) {
        Press(id, from - glm::normalize(to - from) * 11.0f);
        Press(id, from);
        Press(id, to);
    }

    /// A box whose front is so far from the camera, in the middle of its picture.
    template <PointClickEnum layer>
    Object* Put(const char* name, float distance) {
        Object* box = Object::Create(name, world->object);
        const Transform& eye = UIBasicControlCamera::main()->object->transform;
        box->transform.SetPosition(eye.Position() + eye.Forward() * (distance + 0.5f));
        box->transform.SetRotation(eye.Rotation());
        box->Add<BoxCollider>()->SetBox({0, 0, 0}, {1, 1, 1});
        box->Add<Thing<layer>>();
        return box;
    }
    static Vector2 Middle() { return {640, 360}; }

    Ref<Object> rig, ground;
    Ref<PlayerEntity> player;
    Ref<ControlByRaycastV3> touch;
    Ref<UIJoyStickTouch> stick;
};

TEST_F(Control, ATapLeadsThereAndADragDoesNot) {
    const Vector3 target{3, 0, 4};
    Tap(OnScreen(target));
    RunSeconds(2);
    ExpectNear(player->position(), target);
    ExpectNear(rig->transform.Position(), target);

    DragTo(0, {700, 300}, {800, 300});
    Lift(0, {800, 300});
    RunSeconds(1);
    ExpectNear(player->position(), target);
}

TEST_F(Control, NearBandsThenKindsThenDistancesDecide) {
    using enum PointClickEnum;
    ground->SetActive(false);
    const auto winner = [&](Object* a, Object* b) {
        const auto* picked = ControlByRaycastV3::clickProcess(Middle(), 150, 10);
        const std::string name = picked ? picked->object->Name() : "";
        a->Destroy();
        b->Destroy();
        return name;
    };
    EXPECT_EQ(winner(Put<Terrain>("ground", 31), Put<Building>("house", 33)), "house");
    EXPECT_EQ(winner(Put<Terrain>("ground", 31), Put<Building>("house", 29)), "house");
    EXPECT_EQ(winner(Put<Terrain>("ground", 9), Put<Building>("house", 11)), "ground");
    EXPECT_EQ(winner(Put<Building>("far", 16), Put<Building>("near", 12)), "near");
    EXPECT_EQ(winner(Put<NPC>("villager", 18), Put<Players>("player", 12)), "villager");
    EXPECT_EQ(winner(Put<NPC>("beyond", 151), Put<NPC>("beyond too", 160)), "");
    EXPECT_EQ(ControlByRaycastV3::clickProcess({1280, 360}, 150, 10), nullptr);

    // Met twice it counts with its near side.
    Object* wide = Put<Building>("wide", 12);
    Object* back = wide->Clone(wide->Parent());
    const auto* own = wide->Get<IObjectPointCLick>();
    back->Destroy();
    wide->Add<BoxCollider>()->SetBox({0, 0, 14}, {1, 1, 1});
    EXPECT_EQ(ControlByRaycastV3::clickProcess(Middle(), 150, 10), own);
    EXPECT_NEAR(own->GetDistance(), 12, 0.01f);
}

TEST_F(Control, WhatTakesATapKeepsThePlayerWhereTheyAre) {
    Put<PointClickEnum::Building>("house behind", 9);
    Put<PointClickEnum::Building>("house", 5);
    Tap(Middle());
    RunSeconds(1);
    EXPECT_THAT(told, ElementsAre("house down", "house click"));
    ExpectNear(player->position(), {0, 0, 0});
}

TEST_F(Control, OnlyGroundAndPlotsShowWhereTheTapWent) {
    using enum PointClickEnum;
    const Object& mark = *world->object->FindDeep("Pointer");
    const auto isMarked = [&](Object* thing) {
        Tap(Middle());
        thing->Destroy();
        const bool isShown = mark.IsShown();
        RunSeconds(2.1f);
        return isShown;
    };
    EXPECT_FALSE(isMarked(Put<FishingWater>("pond", 5)));
    EXPECT_FALSE(isMarked(Put<Totem>("totem", 5)));
    EXPECT_TRUE(isMarked(Put<Farming>("plot", 5)));
    EXPECT_TRUE(isMarked(Put<Terrain>("rock", 5)));
}

TEST_F(Control, ATapGoesToTheInterfaceBehindOrToTheWorld) {
    Put<PointClickEnum::NPC>("villager", 5);
    Object* note = Object::Create("note", hud()->object);
    note->SetSiblingIndex(0);
    note->GetOrAdd<UIRect>()->SetSize({1280, 720});
    note->Add<TouchArea>();
    note->Add<Button>()->click.Add({note, [note] { note->Destroy(); }});
    touch->checkOtherClick = true;
    Tap(Middle());
    EXPECT_TRUE(touch->skip) << "the note took it and has gone";
    EXPECT_THAT(told, ElementsAre("villager down"));

    Press(0, Middle());
    RunSeconds(1);
    EXPECT_EQ(touch->PointerState(), press) << "it may be for the interface again";
    Lift(0, Middle());
    EXPECT_THAT(told, ElementsAre("villager down", "villager click"));
}

TEST_F(Control, ALongPressIsForBuildingsAndNoTap) {
    Object* house = Put<PointClickEnum::Building>("house", 5);
    Press(0, Middle());
    RunSeconds(0.4f);
    EXPECT_EQ(touch->PointerState(), press);
    RunSeconds(0.4f);
    EXPECT_EQ(touch->PointerState(), release);
    Lift(0, Middle());
    EXPECT_THAT(told, ElementsAre("house down", "house long"));

    // The camera looks closely at something: nobody presses the village.
    camera()->Lock({0, 2, -5}, {1, 0, 0, 0}, 0);
    Press(0, Middle());
    RunSeconds(1);
    EXPECT_EQ(touch->PointerState(), press);
    camera()->Unlock(0);
    // Nor does a finger that was lifted while the window was hidden.
    hud()->object->SetActive(false);
    Lift(0, Middle());
    hud()->object->SetActive(true);
    RunSeconds(1);
    EXPECT_EQ(touch->PointerState(), release);

    house->Destroy();
    told.clear();
    Press(0, Middle());
    RunSeconds(1);
    EXPECT_EQ(touch->PointerState(), longPress);
    Lift(0, Middle());
    RunSeconds(1);
    ExpectNear(player->position(), {0, 0, 0});
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(Control, ABuildingMovesOnlyWhenThePressBeganThere) {
    Object* house = Object::Create("house", world->object);
    auto* click = house->Add<PointClick_Building>();
    EXPECT_TRUE(click->OnObjectLongPress()) << "that ends the press";
    EXPECT_FALSE(click->OnObjectPointerDown()) << "there is no building";
    EXPECT_EQ(Layers::NameOf(house->Layer()), "ObjectClick");
}

TEST_F(Control, OneFingerTurnsTheCamera) {
    touch->speedRotate = 90;
    const auto look = [&] { return Rotation::ToEuler(rig->transform.LocalRotation()); };
    DragTo(0, {640, 360}, {960, 360});
    EXPECT_NEAR(look().y, 22.5f, 0.01f);
    Press(0, {960, 0});  // half the picture down
    EXPECT_NEAR(look().x, touch->maxRotateX, 0.01f);
    Press(0, {960, 720});
    EXPECT_NEAR(look().x, 360 + touch->minRotateX, 0.01f);
    Lift(0, {960, 720});

    // From there on, 350 degrees are 10 upwards.
    DragTo(0, {640, 360}, {640, 344});
    EXPECT_NEAR(look().x, 360 + touch->minRotateX + 2, 0.01f);
    Lift(0, {640, 344});
    touch->speedRotate = 0;
    const Vector3 before = look();
    DragTo(0, {640, 360}, {960, 500});
    ExpectNear(look(), before);
    Lift(0, {960, 500});

    // Softly: each motion of the finger brings it nearer.
    touch->speedRotate = 90;
    touch->_smoothTime = 0.2f;
    float left = 45;
    DragTo(0, {600, 360}, {1240, 360});
    for (int i = 1; i <= 50; ++i) {
        const float now = before.y + 45 - look().y;
        EXPECT_LT(now, left);
        EXPECT_GE(now, -0.5f);
        left = now;
        Press(0, {1240, 360 + i % 2});
    }
    EXPECT_LT(left, 1);
    EXPECT_NEAR(look().z, 0, 0.01f);
}

TEST_F(Control, WhoeverStandsWhereNobodyCanKeepsTheirHeight) {
    Scene& village = Scene::Create("Village");
    village.MakeActive();
    auto* ground = Object::Create("ground")->Add<World>();
    ground->SetLoadDomainHeightDataCounter(0);
    do
        RunFrame();
    while (Assets::IsBusy());
    ASSERT_TRUE(World::IsLoadHeightData());
    for (const bool free : {false, true}) {
        isFree = [=](Vector3, Vector3) { return free; };
        player->SetPosition({3, 7, 0});
        touch->ResetData();
        ExpectNear(player->position(), {3, free ? World::GetHeightByPosition({3, 7, 0}) : 7, 0});
        ExpectNear(rig->transform.Position(), player->position());
    }
    village.Unload();
}

TEST_F(Control, TwoFingersZoomFromWhereTheyMeet) {
    touch->speedScale = 1;
    DragTo(0, {500, 360}, {564, 360});  // turns at first
    DragTo(1, {900, 360}, {920, 360});
    EXPECT_EQ(touch->PointerState(), zoom);
    EXPECT_NEAR(camera()->zoom(), 0.5f, 0.02f) << "no jump";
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

TEST_F(Control, TheJoystickLeadsWhileAnotherFingerTurnsTheCamera) {
    const Vector2 center{220, 190};
    DragTo(0, center, center + Vector2(0, 60));
    RunSeconds(1);
    const Vector3 ahead = player->position();
    EXPECT_GT(ahead.z, 3);
    EXPECT_NEAR(ahead.x, 0, 0.01f);

    touch->speedRotate = 90;
    DragTo(1, {640, 360}, {1280 - 1, 360});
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

TEST_F(Control, AStepByStickEndsTheWalkThatATapBegan) {
    const Vector2 center{220, 190};
    bool hasArrived = false;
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

TEST_F(Control, TheJoystickIsOverWhenAWindowOpens) {
    const Vector2 center{220, 190};
    DragTo(0, center, center + Vector2(60, 0));
    RunSeconds(0.5f);
    EXPECT_TRUE(player->IsMoving());
    UIManager::OpenUI("UIFriend");
    RunSeconds(1);
    EXPECT_FALSE(player->IsMoving());
    UIManager::CloseUI(UIManager::HashOf("UIFriend"));
    Press(0, center + Vector2(90, 0));
    RunSeconds(0.5f);
    EXPECT_FALSE(player->IsMoving()) << "the finger has to begin anew";
    const UIRect& knob = *stick->object->FindDeep("StickTopImg")->Rect();
    EXPECT_EQ(knob.AnchoredPosition(), Vector2(36, 36)) << "the knob is at rest";
    Lift(0, center);

    // A tap there is one on the world behind.
    Put<PointClickEnum::NPC>("villager", 5)
        ->transform.SetPosition(UIBasicControlCamera::main()->ScreenToRay(center).At(5));
    Tap(center);
    EXPECT_THAT(told, ElementsAre("villager down", "villager click"));

    // A second finger there is nobody's, and the first one's tap ends.
    Press(0, center);
    Press(1, center + Vector2(0, 50));
    Lift(0, center);
    EXPECT_EQ(touch->PointerState(), release);
    Lift(1, center);
    EXPECT_THAT(told, ElementsAre("villager down", "villager click", "villager down", "villager click"));
}

TEST_F(Control, TheCameraComesBackFromCloseUps) {
    Object* eye = UIBasicControlCamera::main()->object;
    const Vector3 home = eye->transform.LocalPosition();
    camera()->Unlock(0);
    ExpectNear(eye->transform.LocalPosition(), home);

    EXPECT_GT(eye->Get<Camera>()->dissolve, 0);
    camera()->Lock({0, 1, -3}, {1, 0, 0, 0}, 0.2f);
    EXPECT_EQ(eye->Get<Camera>()->dissolve, 0) << "what it looks at is near";
    RunSeconds(0.1f);
    EXPECT_GT(glm::distance(eye->transform.LocalPosition(), home), 0.5f);
    RunSeconds(0.2f);
    ExpectNear(eye->transform.LocalPosition(), {0, 1, -3});
    rig->transform.SetRotation(Rotation::FromEuler({0, 90, 0}));
    camera()->LockToGlobal({10, 1, 0}, Rotation::FromEuler({0, 90, 0}), 0);
    ExpectNear(eye->transform.Position(), {10, 1, 0});

    // On its way back another window unlocks it, then it is locked again, and still knows the way.
    camera()->Unlock(1);
    RunSeconds(0.5f);
    camera()->Unlock(0);
    EXPECT_GT(glm::distance(eye->transform.LocalPosition(), home), 0.5f);
    camera()->Lock({0, 1, -3}, {1, 0, 0, 0}, 0);
    camera()->Unlock(0);
    ExpectNear(eye->transform.LocalPosition(), home);

    // From one building straight to the next
    camera()->Lock({0, 9, 0}, {1, 0, 0, 0}, 0);
    UIBasicControlCamera::_SkipKeepPos = true;
    camera()->Lock({0, 8, 0}, {1, 0, 0, 0}, 0);
    EXPECT_FALSE(UIBasicControlCamera::_SkipKeepPos);
    // What it follows waits for its own motion.
    player->SetPosition({4, 0, 0});
    camera()->Unlock(0.2f);
    RunFrame();
    ExpectNear(rig->transform.Position(), {0, 0, 0});
    RunSeconds(0.5f);
    ExpectNear(rig->transform.Position(), {4, 0, 0});
    ExpectNear(eye->transform.LocalPosition(), home);
}

TEST_F(Control, AnotherZoomPathGivesTheFirstOneBack) {
    Object* eye = UIBasicControlCamera::main()->object;
    const Vector3 home = eye->transform.LocalPosition();
    rig->transform.SetRotation(Rotation::FromEuler({10, 30, 0}));
    EXPECT_TRUE(camera()->PushAniState("BigMapZoom"));
    ExpectNear(eye->transform.LocalPosition(), home);
    camera()->SetZoom(7);
    EXPECT_EQ(camera()->zoom(), 1);
    EXPECT_GT(eye->transform.LocalPosition().y, 20);
    rig->transform.SetRotation({1, 0, 0, 0});
    EXPECT_TRUE(camera()->PopAniState());
    ExpectNear(eye->transform.LocalPosition(), home);
    ExpectNear(Rotation::ToEuler(rig->transform.Rotation()), {0, 30, 0});
    EXPECT_FALSE(camera()->PopAniState());
}

TEST_F(Control, TheCardIsThatOfThePlayerWhoWasTapped) {
    const auto found = [](std::uint32_t player, std::string name, bool isFriend = false) {
        OnSearchMeishi event;
        event.Meishi.MeishiBase.PlayerId = player;
        event.Meishi.MeishiBase.RoleName = std::move(name);
        event.Meishi.IsFriend = isFriend;
        ZOREvent::Raise(event);
    };
    const Object& card = *hud()->object->FindDeep("TargetInfo");
    ZOREvent::Raise(RequestShowProfile{1});  // the player's own
    found(1, "Mia");
    EXPECT_FALSE(card.IsShown());

    ZOREvent::Raise(RequestShowProfile{7});
    EXPECT_EQ(sent.back().message, 9603);
    found(8, "Somebody who was searched for elsewhere");
    EXPECT_FALSE(card.IsShown());
    found(7, "Anna", true);
    EXPECT_TRUE(card.IsShown());
    EXPECT_FALSE(card.FindDeep("SendBtn")->IsShown());
    EXPECT_TRUE(card.FindDeep("BlackListBtn")->IsShown());
    ZOREvent::Raise(OnInfoBlackUpdate{});
    EXPECT_FALSE(card.FindDeep("BlackListBtn")->IsShown());

    Press(0, Middle());
    EXPECT_FALSE(card.IsShown());
    found(7, "Anna");
    EXPECT_FALSE(card.IsShown());
}

TEST_F(Control, APlaceToGatherSaysWhatItHas) {
    UIManager::instance()->LoadBaseUI();
    RunSeconds(5);
    const auto found = [&] {
        hud()->object->FindDeep("CollectionTip")->GetBelow<Button>(true)->click();
        RunSeconds(0.5f);
        std::ptrdiff_t icons = 0;
        if (UIManager::IsShow<UIConfirmBox>())
            icons = std::ranges::count_if(
                UIManager::GetUI<UIConfirmBox>()->object->GetAllBelow<ConfirmBoxUI::IconItem>(),
                [](const auto* icon) { return icon->object->IsShown(); });
        UIConfirmBox::CloseAllPage();
        return icons;
    };
    auto* bush = entities->AddEntity<CollectEntity>(5, "");
    bush->GuidePoint = {2, 0, 0};
    bush->CollectData.emplace().ToolDrop00 = 1;
    auto* click = bush->object->Add<PointClick_Nature>();
    EXPECT_TRUE(click->OnObjectClick());
    EXPECT_EQ(found(), 0) << "nothing is left there";
    bush->PKeyCollectPoint = 7;
    PlayerData::Of<VillageCollects>().AddVillageDomainCollectData({0, {{{7, {1}}}}, 1});
    bush->SetCollect(true);
    EXPECT_TRUE(click->OnObjectClick());
    EXPECT_GT(found(), 0);
    RunSeconds(1);
    ExpectNear(player->position(), {2, 0, 0});

    constexpr std::string_view columns = "Pkey,DropGroupId,DropItemId,DropCount,DropWeight\n";
    SetTable<DropList>(fmt::format("{}1,1,15004001,3,70\n2,1,15004001,4,30\n", columns));
    EXPECT_EQ(found(), 1) << "wood is wood";
    SetTable<DropList>(fmt::format("{}1,1,15001001,5,0\n", columns));
    EXPECT_EQ(found(), 0) << "nothing of it ever comes";
    Tap(Middle());
    EXPECT_EQ(found(), 0);
}

TEST_F(Control, FollowsTheSettings) {
    const float ofFile = touch->speedRotate;
    hud()->ResetSpeedRotate();
    EXPECT_EQ(touch->speedRotate, ofFile);
    for (const auto& [chosen, speed] : {std::pair(0, 60), {1, 100}, {2, 160}, {5, 100}}) {
        Settings::SetInt("camera_rotate", chosen);
        Settings::SetInt("camera_scale", chosen);
        hud()->ResetSpeedRotate();
        hud()->ResetSpeedScale();
        EXPECT_EQ(touch->speedRotate, speed);
        EXPECT_FLOAT_EQ(touch->speedScale * 100, speed);
    }
    Settings::SetInt("ctrl_move", 0);
    hud()->ResetTouchMove();
    EXPECT_FALSE(stick->object->IsShown());
}

}  // namespace
