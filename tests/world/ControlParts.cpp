#include <gtest/gtest.h>

#include "engine/core/time/Steps.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/TouchArea.h"
#include "world/control/UITouchMove.h"

namespace {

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

}  // namespace
