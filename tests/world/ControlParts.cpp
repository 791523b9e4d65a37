#include <gtest/gtest.h>

#include "data/LoadedTables.h"
#include "engine/core/time/Steps.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/TouchArea.h"
#include "events/QuestEvents.h"
#include "world/control/UITouchMove.h"
#include "world/hud/MapManager.h"
#include "world/hud/MapMarks.h"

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
        top->Destroy();
        Steps::DestroyDoomed();
    }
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
    Begin(1, 200, 100);
    EXPECT_EQ(Move(1, 240, 105), Vector2(40, 0));
    Begin(2, 0, 0);
    EXPECT_EQ(Move(2, 500, 500), Vector2(40, 0)) << "a third one doesn't count";
    EXPECT_EQ(Move(0, 120, 100), Vector2(20, 0));
    End(0);
    EXPECT_TRUE(area->HasFreeSlot());
    EXPECT_EQ(Move(1, 0, 0), Vector2(0, 0));
}

TEST_F(TouchMoves, TapsGoThroughWhereSomethingLiesBehind) {
    const Vector2 middle = area->object->Rect()->ScreenRect().Center();
    auto tap = At(0, middle.x, middle.y);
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

// Maps

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_NEAR(glm::distance(a, b), 0, 0.01f) << a.x << " " << a.y << " " << a.z;
}

TEST(Maps, MarksLieWhereThingsAre) {
    using namespace MapManager;
    const Vector3 player{10, 5, 20};
    const std::pair<Vector3, Vector3> marks[] = {
        {{0, 9, 74.9f}, {0, 74.9f, 0}}, {{0, 0, 100}, {0, 75, 0}},
        {{100, 0, 0}, {75, 0, 0}},      {{-70.71f, 0, -70.71f}, {-53.03f, -53.03f, 0}},
        {{0, 0, 0}, {0, 0, 0}},
    };
    for (const auto& [away, mark] : marks)
        ExpectNear(ObjectPosToMiniMap(player, player + away, 1), mark);
    ExpectNear(PlayerPosToMiniMap(player, 2), {-20, -40, 0});

    ExpectNear(ObjectPosToMap(player, 1.5f, 4), {60, 120, 0});
    ExpectNear(ClickPosToMovePos({60, 120, 0}, 1.5f, 4), {10, 0, 20});
    ExpectNear(DestinationChange({30, 40, 0}, 1, 2), {60, 80, 0});
    ExpectNear(Rotation::ToEuler(PlayerRotationInMap(90)), {0, 0, 270});
}

class MapMarks : public LoadedTables {};

TEST_F(MapMarks, AVillagerIsMarkedWhileThereIsAQuest) {
    Object* object = Object::Create("mark", Interface::Root());
    MiniMapNpcQuestData mark(object->Add<UIMapIcon>(), {1, eNPCQuestState::AcceptMainQuest, {1, 0, 2}});
    EXPECT_TRUE(object->IsShown());
    mark.UpdateParameter({1, eNPCQuestState::None, {3, 0, 4}});
    EXPECT_FALSE(object->IsShown());
    ExpectNear(mark.Position, {3, 0, 4});
    mark.UpdateParameter({1, eNPCQuestState::TalkOther, {3, 0, 4}});
    EXPECT_TRUE(object->IsShown());
    object->Destroy();
    mark.UpdateParameter({1, eNPCQuestState::None, {5, 0, 6}});
}

}  // namespace
