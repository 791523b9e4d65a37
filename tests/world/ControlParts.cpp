/*
 * Checks how touches become moves and how taps on creatures, players and places become walks and
 * answers. The first fixture hands made-up pointer events straight to a UITouchMove that shares
 * its place with a button. The second puts a player and a creature into the test world, calls
 * OnObjectClick on click components and lets time run until the walk should be over. A true result
 * means the tap was taken; what it leads to, such as a greeting, is looked at after the walk.
 */
#include "data/rows/CreaturesRows.h"
#include "engine/core/time/Steps.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/TouchArea.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/PointClick_Nature.h"
#include "farm/plots/FarmlandData.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "world/EntitiesTest.h"
#include "world/control/UITouchMove.h"
#include "world/control/taps/PointClick_Creatures.h"
#include "world/control/taps/PointClick_Places.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// Touches

class TouchMoves : public testing::Test {
protected:
    TouchMoves() : top(Object::Create("top", Interface::Root())) {
        button = Place();
        button->Add<Button>()->click.Add({button, [this] { ++clicks; }});
        area = Place()->Add<UITouchMove>();
    }
    ~TouchMoves() override {
        // No frame runs in this fixture, so doomed objects are cleared by hand before the next
        // test adds its own below the shared interface root.
        top->Destroy();
        Steps::DestroyDoomed();
    }
    // Button and touch area get the same parent and size and no position of their own, so they lie
    // over each other and a tap on one can reach the other.
    Object* Place() {
        Object* object = Object::Create("area", top);
        object->GetOrAdd<UIRect>()->SetSize({100, 100});
        object->Add<TouchArea>();
        return object;
    }
    static PointerEvent At(int id, float x, float y) {
        PointerEvent event;
        event.id = id;
        event.position = {x, y};
        return event;
    }
    void Begin(int id, float x, float y) {
        auto event = At(id, x, y);
        area->BeginDrag(event);
    }
    // touchMove is read after the event, so a finger that doesn't count hands back the value the
    // others left.
    Vector2 Move(int id, float x, float y) {
        auto event = At(id, x, y);
        area->Drag(event);
        return area->touchMove;
    }
    void End(int id) {
        auto event = At(id, 0, 0);
        area->EndDrag(event);
    }

    Ref<Object> top;
    Object* button;
    UITouchMove* area;
    int clicks = 0;
};

TEST_F(TouchMoves, EachAxisWaitsForItsFirstSixteenPixels) {
    Begin(3, 100, 100);
    // From 100, 100 the finger is 10 off in x and 20 in y, so only y has passed 16. An axis once
    // open counts small offsets too: at 110, 105 y gives 5 while x still gives 0.
    EXPECT_EQ(Move(3, 110, 120), Vector2(0, 20));
    EXPECT_EQ(Move(3, 110, 105), Vector2(0, 5));
    EXPECT_EQ(Move(3, 80, 100), Vector2(-20, 0));
    EXPECT_TRUE(area->isDrag);
    End(3);
    EXPECT_EQ(area->touchMove, Vector2(0, 0));
    EXPECT_EQ(Move(3, 200, 200), Vector2(0, 0)) << "it has to begin anew";
}

TEST_F(TouchMoves, TwoFingersCountByTheirDistance) {
    Begin(0, 60, 100);
    Move(0, 100, 100);
    // The fingers are now 100 apart in x. With the second at 240 they are 140 apart, which gives
    // 40, while the 5 in y stay below the threshold. With the first at 120 the distance of 120
    // gives 20.
    Begin(1, 200, 100);
    EXPECT_EQ(Move(1, 240, 105), Vector2(40, 0));
    Begin(2, 0, 0);
    EXPECT_EQ(Move(2, 500, 500), Vector2(40, 0)) << "a third one doesn't count";
    EXPECT_EQ(Move(0, 120, 100), Vector2(20, 0));
    // With one of the pair gone its slot is free again, and the finger left over moves nothing by
    // itself.
    End(0);
    EXPECT_TRUE(area->HasFreeSlot());
    EXPECT_EQ(Move(1, 0, 0), Vector2(0, 0));
}

TEST_F(TouchMoves, TapsGoThroughWhereSomethingLiesBehind) {
    const Vector2 middle = area->object->Rect()->ScreenRect().Center();
    auto tap = At(0, middle.x, middle.y);
    // The tap is passed on only while checkOtherClick is set. skip then tells whether something
    // behind took it: true with the button there, false once the button is inactive.
    area->PointerUp(tap);
    EXPECT_EQ(clicks, 0);
    area->checkOtherClick = true;
    area->PointerUp(tap);
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(area->skip);
    button->SetActive(false);
    area->PointerUp(tap);
    EXPECT_FALSE(area->skip);
}

// What can be tapped

/// A creature with a greeting of its own.
struct Greeter : BlockEntity {
    // The 7 given here has to come back through PlayTalk, which just notes it down, so talk stays
    // 0 until the greeting is spoken.
    std::optional<BiologyList> BiologyListData() const override {
        BiologyList row;
        row.BiologyGreetTalk = 7;
        return row;
    }
    void PlayTalk(std::int32_t dialogGroup, const BiologyList*) override { talk = dialogGroup; }
    std::int32_t talk = 0;
};

/// The player stands at the zero point; whom they may meet is ten steps away and looks back.
class Clickables : public EntitiesTest {
protected:
    Clickables() {
        PlayerData::Reset();
        PlayerData::Of<PlayerProfile>().data.PlayerId = 1;
        player = entities->AddEntity<PlayerEntity>(1, "");
        player->fightAttribute.moveSpeed = 5;
        PlayerEntity::SetMainPlayer(player);
        other = entities->AddEntity<Greeter>(2, "");
        other->SetPosition({0, 0, 10});
        other->SetDirection(180);
        other->fightAttribute.radius = 2;
        // Drops what the set-up logged, so that a test reads its own lines only.
        TakeLog();
    }
    ~Clickables() override {
        PlayerEntity::SetMainPlayer(nullptr);
        PlayerData::Reset();
    }
    /// Below the creature, as in its model.
    template <class Click>
    Click* AddBelow(Object* object) {
        // The frame lets the new component start before a test taps it.
        auto* click = Object::Create("body", object)->Add<Click>();
        RunFrame();
        return click;
    }

    Ref<PlayerEntity> player;
    Ref<Greeter> other;
};

TEST_F(Clickables, AVillagerTalksOnceThePlayerStandsBefore) {
    auto* villager = AddBelow<PointClick_NPC>(other->object);
    EXPECT_EQ(other->objectPointCLick, villager) << "its button does the same";
    villager->offset = {1, 0, 0};
    EXPECT_TRUE(villager->OnObjectClick());
    // Ten steps at five a second: after one second the player is still on the way, after two the
    // greeting has been spoken.
    RunSeconds(1);
    EXPECT_EQ(other->talk, 0);
    RunSeconds(1);
    EXPECT_EQ(other->talk, 7);
    EXPECT_TRUE(other->CheckInRange()) << "its bubble is seen from there";

    villager->type = PointClickNPC_ClickType::OpenUIEvent;
    EXPECT_FALSE(villager->OnObjectClick()) << "there are no events";
    villager->type = PointClickNPC_ClickType::Talk;
    other->SetShow(false);
    EXPECT_FALSE(villager->OnObjectClick());
}

TEST_F(Clickables, AnAnimalIsMetOnlyInTheOwnVillage) {
    auto* animal = AddBelow<PointClick_Animal>(other->object);
    PlayerData::Of<PlayerProfile>().village.VillageId = 5;
    // The profile says village 5 and the login 6, so the animal refuses; with 5 in both the walk
    // begins. It ends at z 8, the creature's 10 less its radius of 2, after about 1.6 of the 3
    // seconds.
    CacheLoginData::set_village_id(6);
    EXPECT_FALSE(animal->OnObjectClick());
    CacheLoginData::set_village_id(5);
    EXPECT_TRUE(animal->OnObjectClick());
    RunSeconds(3);
    EXPECT_NEAR(player->position().z, 8, 0.3f);
}

TEST_F(Clickables, WhoeverMissesTheirCreatureLetsThePlayerPass) {
    EXPECT_FALSE(AddBelow<PointClick_NPC>(world->object)->OnObjectClick());
    EXPECT_FALSE(AddBelow<PointClick_Animal>(world->object)->OnObjectClick());
    EXPECT_FALSE(AddBelow<PointClick_Players>(world->object)->OnObjectClick());
    EXPECT_FALSE(AddBelow<PointClick_Avatar>(world->object)->OnObjectClick());
    // Other lines are sorted out, so only those of the click components are compared.
    // PointClick_Avatar reports under the name PointClick_Players, hence the last line twice.
    std::vector<std::string> errors = TakeLog();
    std::erase_if(errors, [](const std::string& line) { return !line.starts_with("PointClick_"); });
    EXPECT_EQ(errors,
              (std::vector<std::string>{
                  "PointClick_NPC : miss BioEntity", "PointClick_Animal : miss AnimalEntity",
                  "PointClick_Players : miss PlayerEntity", "PointClick_Players : miss PlayerEntity"}));
}

TEST_F(Clickables, PlayersShowWhoTheyAreAndThoseToChooseAreChosen) {
    EXPECT_FALSE(player->object->Add<PointClick_Players>()->OnObjectClick());
    auto* stranger = entities->AddEntity<PlayerEntity>(3, "");
    auto* click = stranger->object->GetOrAdd<PointClick_Players>();
    auto* choice = stranger->object->Add<PointClick_Avatar>();
    RunFrame();
    EXPECT_TRUE(click->OnObjectClick());

    Ref<PlayerEntity> chosen;
    // The request has to be sent within the click itself, as no frame runs before chosen is
    // compared.
    ZOREvent::Register<RequestSelectPlayer>(
        this, [&](const RequestSelectPlayer& request) { chosen = request.Character; });
    EXPECT_TRUE(choice->OnObjectClick());
    EXPECT_EQ(chosen, stranger);
}

TEST_F(Clickables, PlacesAreWalkedTo) {
    Object* place = Object::Create("place", world->object);
    place->transform.SetPosition({0, 0, 5});
    // The first click ends at z 4, one step short of the place at 5; the second leads on to the
    // place itself.
    EXPECT_TRUE(place->Add<PointClick_StreetSigh>()->OnObjectClick());
    RunSeconds(2);
    EXPECT_NEAR(player->position().z, 4, 0.3f);
    EXPECT_TRUE(place->Add<PointClick_Nature>()->OnObjectClick());
    RunSeconds(1);
    EXPECT_NEAR(player->position().z, 5, 0.21f);
}

TEST_F(Clickables, WhoIsBusyStays) {
    int arrived = 0;
    const Callback<void()> count(this, [&] { ++arrived; });
    auto& farm = PlayerData::Of<FarmlandData>();
    Domain& field = *Object::Create("field", world->object)->Add<Domain>();
    farm.PushOneFarm(field, 0, 0, FarmActiveType::reap, nullptr, 0);
    // Taking the queued farm work out as the next makes the player busy, and WalkTo refuses until
    // ReleaceFarmActNode lets go of it. The refused walk must not call count, so arrived is 1
    // after both calls.
    farm.PopNextPreFarm(field);
    EXPECT_FALSE(PlayerEntity::WalkTo({0, 0, 5}, 1, count));
    RunSeconds(1);
    EXPECT_EQ(player->position(), Vector3(0));
    farm.ReleaceFarmActNode();
    EXPECT_TRUE(PlayerEntity::WalkTo({0, 0, 5}, 1, count));
    EXPECT_FALSE(player->IsBusy()) << "a walk can lead elsewhere";
    RunSeconds(2);
    EXPECT_EQ(arrived, 1);
    // Without a main player there is nobody to send, so WalkTo answers false.
    PlayerEntity::SetMainPlayer(nullptr);
    EXPECT_FALSE(PlayerEntity::WalkTo({0, 0, 0}, 1));
}

}  // namespace
