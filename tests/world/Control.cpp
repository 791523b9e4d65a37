// What a tap, a drag and a long press do in the world.

#include "data/rows/ItemsRows.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/TouchArea.h"
#include "events/SocialEvents.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/PointClick_Nature.h"
#include "farm/gathering/VillageCollects.h"
#include "social/friends/PlayerFriends.h"
#include "ui/confirm/IconItem.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/window/UIBackEvent.h"
#include "world/ControlTest.h"
#include "world/control/FreeSight.h"
#include "world/control/taps/PointClick_Places.h"

namespace {

using enum controlType;
using testing::ElementsAre;
using testing::IsEmpty;
using touched::told;

TEST_F(WorldControl, ATapLeadsThereAndADragDoesNot) {
    const Vector3 target{3, 0, 4};
    Tap(OnScreen(target));
    // The target is 5 units away, as 3 and 4 are the short sides; two seconds are enough for the
    // walk.
    RunSeconds(2);
    ExpectNear(player->position(), target);
    ExpectNear(rig->transform.Position(), target);

    // 100 pixels sideways make this a drag. The player must still stand at the target of the first
    // tap afterwards.
    DragTo(0, {700, 300}, {800, 300});
    Lift(0, {800, 300});
    RunSeconds(1);
    ExpectNear(player->position(), target);
}

TEST_F(WorldControl, ATapOnATreeMeansTheTreeNotTheGroundBehind) {
    // Must be the same place as in the template text below.
    const Vector3 tree{2, 0, 4};
    Template::Read(R"({ "model": "models/Fir", "position": [2, 0, 4] })", "fir")->Make(world->object);
    // The model arrives over several frames. A tap before that would go through to the ground.
    do
        RunFrame();
    while (Assets::IsBusy());
    // Two units above the foot of the tree, the line of sight reaches the ground well behind it.
    // Were the tree ignored, the player would end up there and not within 1 of it.
    Tap(OnScreen(tree + Vector3(0, 2, 0)));
    RunSeconds(3);
    EXPECT_LT(glm::distance(player->position(), tree), 1);
}

TEST_F(WorldControl, ATapPassesTheTreeThatWouldHideThePlayer) {
    // The line from the camera to a point one unit above the player's feet, which is what a tree
    // has to block.
    const Ray sight =
        UIBasicControlCamera::main()->ScreenToRay(OnScreen(player->position() + Vector3(0, 1, 0)));
    Object* tree = Template::Read(R"({ "model": "models/Fir" })", "fir")->Make(world->object);
    const auto isMet = [&](float aside) {
        // Puts the point two units above the foot of the tree onto that line, 5 from the camera.
        // With an aside of 2 the tree stands next to the line instead.
        const Vector3 place = sight.At(5) + Vector3(aside, -2, 0);
        tree->transform.SetPosition(place);
        do
            RunFrame();
        while (Assets::IsBusy());
        RunSeconds(0.5f);
        // Aims at the tree itself and not at the player, so the answer tells whether a tap there
        // would still meet the tree.
        const Vector2 point = OnScreen(place + Vector3(0, 2, 0));
        return FreeSight::HitScenery(UIBasicControlCamera::main()->ScreenToRay(point), 10).has_value();
    };
    EXPECT_FALSE(isMet(0));
    EXPECT_TRUE(isMet(2)) << "beside the player it stays";
}

TEST_F(WorldControl, WhoWalksPastThePlayerStaysWithAllTheyCarry) {
    const Ray sight =
        UIBasicControlCamera::main()->ScreenToRay(OnScreen(player->position() + Vector3(0, 1, 0)));
    // One unit up, the carter is exactly on the line between the camera and the player.
    BlockEntity* carter = Add(2, sight.At(5) - Vector3(0, 1, 0));
    carter->Load("models/Person");
    // Barrel and hoe hang below the carter's object, so they have to share the carter's fate.
    Object* barrel = Template::Read(R"({ "model": "models/Barrel" })", "barrel")->Make(carter->object);
    barrel->transform.SetLocalPosition({0, 0.5f, 0});
    const Object* hoe = Assets::LoadNow<Template>("Tool/Hoe")->Make(carter->object);
    FinishLoads();
    RunSeconds(0.5f);
    // Scenery in the way goes by itself, as the test before shows. Those who walk stay until
    // KeepInSight has named somebody.
    EXPECT_FALSE(FreeSight::HasGone(*barrel));
    camera()->KeepInSight(player);
    RunSeconds(0.5f);
    EXPECT_TRUE(FreeSight::HasGone(*barrel)) << "they make way for whom one looks at";
    EXPECT_EQ(hoe->GetBelow<ModelRenderer>()->gone, 1) << "it would hang in the air";
    carter->SetPosition(carter->position() + Vector3(0.7f, 0, 0));
    RunSeconds(0.5f);
    EXPECT_TRUE(FreeSight::HasGone(*barrel)) << "also beside the player who is looked at";
}

TEST_F(WorldControl, NearBandsThenKindsThenDistancesDecide) {
    using enum PointClickEnum;
    // The ground of the fixture would take part in each choice otherwise.
    ground->SetActive(false);
    const auto winner = [&](Object* a, Object* b) {
        const auto* picked = ControlByRaycastV3::clickProcess(Middle(), 150, 10);
        // The name is copied before both are destroyed, because picked points into one of them.
        // Each pair thus starts with nothing left over.
        const std::string name = picked ? picked->object->Name() : "";
        a->Destroy();
        b->Destroy();
        return name;
    };
    // The bands are 10 deep and start at multiples of 10. 31 and 33 share a band, so the kind
    // decides and the house wins although it is further away.
    EXPECT_EQ(winner(Put<Terrain>("ground", 31), Put<Building>("house", 33)), "house");
    EXPECT_EQ(winner(Put<Terrain>("ground", 31), Put<Building>("house", 29)), "house");
    // Only 2 apart again, but 9 and 11 lie in different bands, so the nearer one wins whatever its
    // kind.
    EXPECT_EQ(winner(Put<Terrain>("ground", 9), Put<Building>("house", 11)), "ground");
    // Same band and same kind: now the distance itself decides.
    EXPECT_EQ(winner(Put<Building>("far", 16), Put<Building>("near", 12)), "near");
    EXPECT_EQ(winner(Put<NPC>("villager", 18), Put<Players>("player", 12)), "villager");
    // Both are beyond the reach of 150 given to clickProcess.
    EXPECT_EQ(winner(Put<NPC>("beyond", 151), Put<NPC>("beyond too", 160)), "");
    EXPECT_EQ(ControlByRaycastV3::clickProcess({1280, 360}, 150, 10), nullptr);

    // Met twice it counts with its near side.
    Object* wide = Put<Building>("wide", 12);
    Object* back = wide->Clone(wide->Parent());
    const auto* own = wide->Get<IObjectPointCLick>();
    // A copy that is gone must not be picked in place of the original.
    back->Destroy();
    wide->Add<BoxCollider>()->SetBox({0, 0, 14}, {1, 1, 1});
    EXPECT_EQ(ControlByRaycastV3::clickProcess(Middle(), 150, 10), own);
    EXPECT_NEAR(own->GetDistance(), 12, 0.01f);
}

TEST_F(WorldControl, WhatTakesATapKeepsThePlayerWhereTheyAre) {
    // The one further away is made first, so it can't be the order of making that lets the nearer
    // one win. Just one of the two hears of the tap.
    Put<PointClickEnum::Building>("house behind", 9);
    Put<PointClickEnum::Building>("house", 5);
    Tap(Middle());
    RunSeconds(1);
    EXPECT_THAT(told, ElementsAre("house down", "house click"));
    ExpectNear(player->position(), {0, 0, 0});
}

TEST_F(WorldControl, OnlyGroundAndPlotsShowWhereTheTapWent) {
    using enum PointClickEnum;
    const Object& mark = *world->object->FindDeep("Pointer");
    const auto isMarked = [&](Object* thing) {
        Tap(Middle());
        thing->Destroy();
        // Read right after the tap and before the wait. The 2.1 seconds let the mark disappear, or
        // the rock would be judged by the mark of the plot.
        const bool isShown = mark.IsShown();
        RunSeconds(2.1f);
        return isShown;
    };
    EXPECT_FALSE(isMarked(Put<FishingWater>("pond", 5)));
    EXPECT_FALSE(isMarked(Put<Totem>("totem", 5)));
    EXPECT_TRUE(isMarked(Put<Farming>("plot", 5)));
    EXPECT_TRUE(isMarked(Put<Terrain>("rock", 5)));
}

TEST_F(WorldControl, ATapGoesToTheInterfaceBehindOrToTheWorld) {
    Put<PointClickEnum::NPC>("villager", 5);
    Object* note = Object::Create("note", hud()->object);
    // As the first sibling it lies behind the rest of the interface, so the touch area gets the
    // finger first and has to pass it on.
    note->SetSiblingIndex(0);
    note->GetOrAdd<UIRect>()->SetSize({1280, 720});
    note->Add<TouchArea>();
    note->Add<Button>()->click.Add({note, [note] { note->Destroy(); }});
    // Lets a tap on the touch area look for a button behind it. If there is one, the villager
    // hears the finger come down but gets no click.
    touch->checkOtherClick = true;
    Tap(Middle());
    EXPECT_TRUE(touch->skip) << "the note took it and has gone";
    EXPECT_THAT(told, ElementsAre("villager down"));

    Press(0, Middle());
    RunSeconds(1);
    // A second is longer than a long press takes elsewhere, yet the state stays: while the tap may
    // still belong to a button, no long press begins.
    EXPECT_EQ(touch->PointerState(), press) << "it may be for the interface again";
    Lift(0, Middle());
    EXPECT_THAT(told, ElementsAre("villager down", "villager click"));
}

TEST_F(WorldControl, TheWheelZoomsAlsoOverTheStick) {
    for (const Vector2& place :
         {OnScreen(player->position()), stick->object->Rect()->ScreenRect().Center()}) {
        // Read anew in each round, since the first turn of the wheel has already changed the zoom.
        const float before = camera()->zoom();
        // The pointer only hovers here, no finger is down: the wheel has to work without a press,
        // in the open as well as over the stick.
        Input::PlayPointer(-1, place, false);
        Input::PlayWheel({0, 1});
        RunFrame();
        EXPECT_LT(camera()->zoom(), before);
    }
}

TEST_F(WorldControl, ALongPressIsForBuildingsAndNoTap) {
    Object* house = Put<PointClickEnum::Building>("house", 5);
    Press(0, Middle());
    // A long press begins somewhere between 0.4 and 0.8 seconds, so the state is looked at on both
    // sides of that.
    RunSeconds(0.4f);
    EXPECT_EQ(touch->PointerState(), press);
    RunSeconds(0.4f);
    // The house took the long press, which ends it while the finger is still down. That is why
    // lifting it brings no click.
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
    // The touch area is hidden and doesn't hear of this. It must not go on counting once it is
    // shown again, or a long press would come without a finger.
    Lift(0, Middle());
    hud()->object->SetActive(true);
    RunSeconds(1);
    EXPECT_EQ(touch->PointerState(), release);

    house->Destroy();
    told.clear();
    Press(0, Middle());
    RunSeconds(1);
    // With nobody there to take it, the long press lasts until the finger is lifted. Lifting it
    // then is neither a click nor a place to walk to.
    EXPECT_EQ(touch->PointerState(), longPress);
    Lift(0, Middle());
    RunSeconds(1);
    ExpectNear(player->position(), {0, 0, 0});
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(WorldControl, ABuildingMovesOnlyWhenThePressBeganThere) {
    Object* house = Object::Create("house", world->object);
    // The object has the click component but no building to go with it, a case that both answers
    // below must cope with.
    auto* click = house->Add<PointClick_Building>();
    EXPECT_TRUE(click->OnObjectLongPress()) << "that ends the press";
    EXPECT_FALSE(click->OnObjectPointerDown()) << "there is no building";
    EXPECT_EQ(house->Layer(), Layers::Find("ObjectClick"));
}

TEST_F(WorldControl, TheCardIsThatOfThePlayerWhoWasTapped) {
    // Stands in for the answer to a search, which reaches the card as the same event no matter who
    // asked for it.
    const auto found = [](std::uint32_t player, std::string name, bool isFriend = false) {
        OnSearchMeishi event;
        event.Meishi.MeishiBase.PlayerId = player;
        event.Meishi.MeishiBase.RoleName = std::move(name);
        event.Meishi.IsFriend = isFriend;
        ZOREvent::Raise(event);
    };
    const Object& card = *hud()->object->FindDeep("TargetInfo");
    ZOREvent::Raise(RequestShowProfile{1});  // the player's own
    // Asking for one's own profile doesn't make the card wait, so even an answer with the right id
    // leaves it closed.
    found(1, "Mia");
    EXPECT_FALSE(card.IsShown());

    ZOREvent::Raise(RequestShowProfile{7});
    EXPECT_EQ(sent.back().message, 9603);
    // The card waits for 7 now. An answer about another id neither opens it nor ends the waiting,
    // as the next answer shows.
    found(8, "Somebody who was searched for elsewhere");
    EXPECT_FALSE(card.IsShown());
    found(7, "Anna", true);
    EXPECT_TRUE(card.IsShown());
    // A friend needs no invitation, but can still be blocked.
    EXPECT_FALSE(card.FindDeep("SendBtn")->IsShown());
    EXPECT_TRUE(card.FindDeep("BlackListBtn")->IsShown());
    found(7, "Anna");
    EXPECT_TRUE(card.FindDeep("SendBtn")->IsShown());
    // The event names nobody, so the card has to look in the list. 7 isn't in there yet, and the
    // buttons stay.
    ZOREvent::Raise(OnInfoBlackUpdate{});
    EXPECT_TRUE(card.FindDeep("SendBtn")->IsShown()) << "that was somebody else";
    Friends().AddSocialOnlyUID(eMeishiGenericType::UpdateBlack, 7);
    ZOREvent::Raise(OnInfoBlackUpdate{});
    EXPECT_FALSE(card.FindDeep("BlackListBtn")->IsShown());
    EXPECT_FALSE(card.FindDeep("SendBtn")->IsShown()) << "nobody invites whom they have blocked";

    // A finger on the world closes the card and also forgets who was asked for, so a late answer
    // doesn't open it again.
    Press(0, Middle());
    EXPECT_FALSE(card.IsShown());
    found(7, "Anna");
    EXPECT_FALSE(card.IsShown());

    Lift(0, Middle());
    RunSeconds(1);
    Put<PointClickEnum::Players>("Anna", 5);
    Tap(Middle());
    ZOREvent::Raise(RequestShowProfile{7});
    // Unlike the press before, this one meets the player who was asked for, so the card goes on
    // waiting and the answer still opens it.
    Tap(Middle());  // a finger that sees nothing happen
    found(7, "Anna");
    EXPECT_TRUE(card.IsShown());
    Tap(Middle());
    EXPECT_TRUE(card.IsShown());
    UIBackEvent::Invoke();
    EXPECT_FALSE(card.IsShown());
}

TEST_F(WorldControl, APlaceToGatherSaysWhatItHas) {
    UIManager::instance()->LoadBaseUI();
    RunSeconds(5);
    // Opens the box through the tip and counts the icons that are shown. 0 means either no box or
    // an empty one. The box is closed again, so that each call starts without it.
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
    // Where the player has to stand for gathering, and where the walk checked below ends.
    bush->GuidePoint = {2, 0, 0};
    bush->CollectData.emplace().ToolDrop00 = 1;
    auto* click = bush->object->Add<PointClick_Nature>();
    EXPECT_TRUE(click->OnObjectClick());
    EXPECT_EQ(found(), 0) << "nothing is left there";
    // The key has to match the 7 in the data of the village that follows; that entry is what says
    // something is left here.
    bush->PKeyCollectPoint = 7;
    PlayerData::Of<VillageCollects>().AddVillageDomainCollectData({0, {{{7, {1}}}}, 1});
    bush->SetCollect(true);
    EXPECT_TRUE(click->OnObjectClick());
    EXPECT_GT(found(), 0);
    RunSeconds(1);
    ExpectNear(player->position(), {2, 0, 0});

    constexpr std::string_view columns = "Pkey,DropGroupId,DropItemId,DropCount,DropWeight\n";
    // Two rows of group 1, the group that the bush names, have the same item with different
    // counts. They make one icon, not two.
    SetTable<DropList>(fmt::format("{}1,1,15004001,3,70\n2,1,15004001,4,30\n", columns));
    EXPECT_EQ(found(), 1) << "wood is wood";
    // A weight of 0 can't be drawn, so the item isn't promised either.
    SetTable<DropList>(fmt::format("{}1,1,15001001,5,0\n", columns));
    EXPECT_EQ(found(), 0) << "nothing of it ever comes";
    Tap(Middle());
    EXPECT_EQ(found(), 0);
}

TEST_F(WorldControl, FollowsTheSettings) {
    const float ofFile = touch->speedRotate;
    hud()->ResetSpeedRotate();
    // As long as nothing was chosen, the speed from the file stays.
    EXPECT_EQ(touch->speedRotate, ofFile);
    // The choices 0, 1 and 2 stand for 60, 100 and 160. One that doesn't exist, like 5, falls back
    // to 100.
    for (const auto& [chosen, speed] : {std::pair(0, 60), {1, 100}, {2, 160}, {5, 100}}) {
        Settings::SetInt("camera_rotate", chosen);
        Settings::SetInt("camera_scale", chosen);
        hud()->ResetSpeedRotate();
        hud()->ResetSpeedScale();
        EXPECT_EQ(touch->speedRotate, speed);
        // The scale is kept as a hundredth of the same numbers, 0.6 for 60, which a float can't
        // hold exactly; hence the looser comparison.
        EXPECT_FLOAT_EQ(touch->speedScale * 100, speed);
    }
    Settings::SetInt("ctrl_move", 0);
    hud()->ResetTouchMove();
    EXPECT_FALSE(stick->object->IsShown());
}

}  // namespace
