/*
 * Checks which object gets a press, click, drag or hover, in what order, and how window events and
 * keys become input. Small components report what they receive to one shared string through Tell.
 * Point() clears that string, lays out the interface, plays one pointer state and updates the
 * input, so its result holds just what that state caused. The clock is moved by hand, because the
 * time between taps decides who gets a click. Input is shared by all tests, so the fixture lifts
 * its pointers at the end.
 */
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/core/time/Clock.h"
#include "engine/core/time/Steps.h"
#include "engine/input/Handlers.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"

namespace {

/// What the objects were told, such as "child.down"; a star marks the dragging flag.
std::string told;

// Entries are parted by spaces, so a test compares the order as well as the receivers, as in
// "child.up* child.end*".
void Tell(const Component& to, std::string_view what, const PointerEvent& event) {
    if (!told.empty()) told += ' ';
    told += to.object->Name() + "." + std::string(what) + (event.dragging ? "*" : "");
}

struct Plate : Graphic {
    void Paint(Painter&) override {}
};
struct TakesPresses : Component, TakesPointerDown, TakesPointerUp {
    void PointerDown(PointerEvent& event) override { Tell(*this, "down", event); }
    void PointerUp(PointerEvent& event) override { Tell(*this, "up", event); }
};
struct TakesClicks : Component, TakesClick {
    void Click(PointerEvent& event) override { Tell(*this, "click", event); }
};
struct TakesDrags : Component, TakesBeginDrag, TakesDrag, TakesEndDrag {
    void BeginDrag(PointerEvent& event) override {
        Tell(*this, "begin", event);
        // Changed during the begin event, the target gets the drags that follow, starting with the
        // one in the same update. If handOver is empty, the target stays as it was.
        if (handOver) event.dragTarget = handOver;
    }
    void Drag(PointerEvent& event) override { Tell(*this, "drag", event); }
    void EndDrag(PointerEvent& event) override { Tell(*this, "end", event); }
    Ref<Object> handOver;
};
struct TakesHover : Component, TakesPointerEnter, TakesPointerExit {
    void PointerEnter(PointerEvent& event) override { Tell(*this, "enter", event); }
    void PointerExit(PointerEvent& event) override { Tell(*this, "exit", event); }
};

/// A parent of 400 by 400 pixels in the picture's lower left corner, and a child in it from 100 to 200.
class Pointers : public testing::Test {
protected:
    // Both reach from their corner by their size: the parent from 0 to 400, the child from 100 to
    // 200. So 150 lies on both, 50 and 350 on the parent only, and 500 on neither.
    Pointers() : parent(Place("parent", Interface::Root(), 0, 400)), child(Place("child", parent, 100, 100)) {
        told.clear();
    }
    // Releases both fingers and the mouse outside the parent while the objects still exist, so no
    // press or hover is left for the next test. A test may have destroyed the parent, hence the
    // check. No frames are run here, so what is doomed is destroyed by hand.
    ~Pointers() override {
        Point(0, {700, 700}, false);
        Point(1, {700, 700}, false);
        Point(-1, {700, 700}, false);
        if (parent) parent->Destroy();
        Steps::DestroyDoomed();
    }

    static Object* Place(const char* name, Object* above, float corner, float size) {
        Object* object = Object::Create(name, above);
        auto* rect = object->GetOrAdd<UIRect>();
        // With anchors and pivot at zero, the position is the offset of the lower left corner from
        // the parent's.
        rect->SetAnchors({0, 0}, {0, 0});
        rect->SetPivot({0, 0});
        rect->SetAnchoredPosition({corner, corner});
        rect->SetSize({size, size});
        object->Add<Plate>();
        return object;
    }
    /// p: presses, c: clicks, d: drags, h: enter and exit.
    static void Add(Object& object, std::string_view kinds) {
        for (const char kind : kinds) {
            if (kind == 'p') object.Add<TakesPresses>();
            if (kind == 'c') object.Add<TakesClicks>();
            if (kind == 'd') object.Add<TakesDrags>();
            if (kind == 'h') object.Add<TakesHover>();
        }
    }
    static std::string Point(int id, Vector2 place, bool pressed) {
        told.clear();
        // Objects may have been placed or shown since the last call, so their rectangles must be
        // up to date before the pointer is matched against them.
        Interface::Layout();
        Input::PlayPointer(id, place, pressed);
        Input::Update();
        return told;
    }

    // The order matters: members are initialised as they are declared, and child is placed inside
    // parent.
    Ref<Object> parent, child;
};

TEST_F(Pointers, EachEventGoesToWhoeverTakesItInTheRightOrder) {
    struct Case {
        const char* title;
        const char *parentTakes, *childTakes;
        // Each number serves as both x and y. From 150 to 155 the pointer moves about 7 pixels,
        // which is still a click; from 110 to 150 it moves about 57, which begins a drag if
        // somebody takes it.
        std::vector<float> places;  // pressed at the first, released at the last
        const char* told;
    };
    const Case cases[] = {
        {"a click", "pc", "pc", {150, 150}, "child.down child.up child.click"},
        {"released beside it", "pc", "pc", {150, 250}, "child.down child.up"},
        {"each kind finds its own taker", "p", "c", {150, 150}, "parent.down parent.up child.click"},
        {"a small movement is a click", "d", "pc", {150, 155, 155}, "child.down child.up child.click"},
        {"without a drag taker it stays a click",
         "",
         "pc",
         {110, 190, 190},
         "child.down child.up child.click"},
        {"its own drag ends in a click",
         "",
         "pcd",
         {110, 150, 190, 190},
         "child.down child.begin* child.drag* child.drag* child.up* child.click* child.end*"},
        {"the parent takes the drag",
         "d",
         "pc",
         {110, 150, 190, 190},
         "child.down parent.begin* child.up* parent.drag* parent.drag* parent.end*"},
        {"another's drag is no click", "d", "c", {110, 150, 150}, "parent.begin* parent.drag* parent.end*"},
        {"a drag that leaves everything",
         "",
         "pd",
         {150, 600, 600},
         "child.down child.begin* child.drag* child.up* child.end*"},
        {"nothing there", "pcd", "pcd", {500, 150, 150}, ""},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.title);
        Clock::Advance(1);  // no quick second tap
        // Each case gets a fresh pair on top of the fixture's parent, which has no takers itself.
        // For "the parent takes the drag", 110 gives child.down, the first 150 gives parent.begin*
        // child.up* parent.drag*, 190 gives another drag, and the release gives parent.end*.
        Object* outer = Place("parent", parent, 0, 400);
        Object* inner = Place("child", outer, 100, 100);
        Add(*outer, one.parentTakes);
        Add(*inner, one.childTakes);
        std::string all;
        for (std::size_t i = 0; i < one.places.size(); ++i) {
            const std::string now = Point(0, {one.places[i], one.places[i]}, i + 1 < one.places.size());
            // Adds a space only between two texts that aren't empty, since some states tell nobody
            // anything.
            all += (all.empty() || now.empty() ? "" : " ") + now;
        }
        EXPECT_EQ(all, one.told);
        outer->Destroy();
    }
}

TEST_F(Pointers, HiddenAndDestroyedObjectsGetNothing) {
    Add(*child, "pcd");
    Point(0, {150, 150}, true);
    child->SetActive(false);
    // Moving 40 pixels would begin a drag, but the pressed object is hidden. It doesn't get an up
    // either, and the parent beneath doesn't step in.
    EXPECT_EQ(Point(0, {150, 190}, true), "");
    EXPECT_EQ(Point(0, {150, 190}, false), "");

    child->SetActive(true);
    Point(0, {110, 110}, true);
    EXPECT_EQ(Point(0, {150, 150}, true), "child.begin* child.drag*");
    // Gone in the middle of its drag, so no up or end follows.
    child->Destroy();
    EXPECT_EQ(Point(0, {150, 190}, true), "");
    EXPECT_EQ(Point(0, {150, 190}, false), "");
}

TEST_F(Pointers, ADragCanBeHandedOver) {
    Add(*parent, "d");
    Add(*child, "pd");
    child->Get<TakesDrags>()->handOver = parent;
    Point(0, {110, 110}, true);
    // Once the drag belongs to another object, the child's press is over and can't become a click.
    // From here the parent alone is told, including the end.
    EXPECT_EQ(Point(0, {150, 150}, true), "child.begin* child.up* parent.drag*");
    EXPECT_EQ(Point(0, {180, 180}, true), "parent.drag*");
    EXPECT_EQ(Point(0, {180, 180}, false), "parent.end*");
}

TEST_F(Pointers, QuickTapsAreAllForTheSameOne) {
    Add(*parent, "c");
    Add(*child, "c");
    // The time passes before the tap. A second starts a new series, while 0.1 makes the tap belong
    // to the one before.
    const auto tap = [](double after = 0.1) {
        Clock::Advance(after);
        Point(0, {150, 150}, true);
        return Point(0, {150, 150}, false);
    };
    EXPECT_EQ(tap(1), "child.click");
    EXPECT_EQ(tap(), "child.click");
    child->SetActive(false);
    // The parent lies under this place now, but a quick tap still means the child, so nobody is
    // clicked.
    EXPECT_EQ(tap(), "");
    EXPECT_EQ(tap(), "");
    EXPECT_EQ(tap(1), "parent.click");
    // Ends the series, so the next quick tap is lost, and after a second taps count again.
    Input::EndTaps();
    EXPECT_EQ(tap(), "");
    EXPECT_EQ(tap(1), "parent.click");

    Point(0, {150, 150}, true);
    Input::EndTaps();
    EXPECT_EQ(Point(0, {150, 150}, false), "") << "the answer came while the finger was down";
    EXPECT_EQ(tap(1), "parent.click");
    // Concerns only taps on the given object or below it. The last click went to the parent, so
    // child leaves it alone, while the root includes it.
    Input::EndTaps(child);
    EXPECT_EQ(tap(), "parent.click") << "what they click lies elsewhere";
    Input::EndTaps(Interface::Root());
    EXPECT_EQ(tap(), "");

    child->SetActive(true);
    EXPECT_EQ(tap(1), "child.click");
    child->Destroy();
    EXPECT_EQ(tap(), "");
}

TEST_F(Pointers, AnotherFingersTapIsntOvertaken) {
    Add(*parent, "c");
    Add(*child, "c");
    Clock::Advance(1);
    Point(0, {150, 150}, true);
    Point(1, {350, 350}, true);
    // Takes the click from the finger that went down last. The one that was already down on the
    // child keeps its own.
    Input::EndTaps();
    EXPECT_EQ(Point(1, {350, 350}, false), "");
    EXPECT_EQ(Point(0, {150, 150}, false), "child.click");
}

TEST_F(Pointers, WhoeverScrollsBetweenTwoTapsMeansWhatIsThereThen) {
    Add(*parent, "c");
    Add(*child, "c");
    const auto click = [] {
        Point(-1, {150, 150}, true);
        return Point(-1, {150, 150}, false);
    };
    Clock::Advance(1);
    EXPECT_EQ(click(), "child.click");
    child->SetActive(false);
    // No time passes between the clicks, so without the wheel the second would still be meant for
    // the hidden child and come to nothing.
    Input::PlayWheel({0, 1});
    EXPECT_EQ(click(), "parent.click");
}

TEST_F(Pointers, WhatComesUpByItselfTakesNoClickFromAFingerThatWasOnItsWay) {
    Add(*parent, "c");
    Add(*child, "c");
    const auto tap = [](Vector2 place) {
        Point(0, place, true);
        return Point(0, place, false);
    };
    Clock::Advance(1);
    // Tells the input that the child has just appeared. A tap on it 0.2 seconds later is
    // swallowed, but one beside it isn't.
    Input::CameUp(child);
    Clock::Advance(0.2);
    EXPECT_EQ(tap({150, 150}), "");
    EXPECT_EQ(tap({350, 350}), "parent.click") << "it lies beside";
    Clock::Advance(0.2);
    // 0.4 seconds after it appeared the child can be clicked. The tap on the parent in between has
    // ended the earlier series.
    EXPECT_EQ(tap({150, 150}), "child.click");
    // No time has passed since the last tap, so that tap counts as the cause and the next one
    // isn't swallowed.
    Input::CameUp(child);
    EXPECT_EQ(tap({150, 150}), "child.click") << "a tap has brought it";

    Clock::Advance(1);
    Input::CameUp(child);
    Clock::Advance(0.2);
    EXPECT_EQ(tap({150, 150}), "");
    Clock::Advance(0.2);
    // Again 0.4 seconds after it appeared, but this time no tap elsewhere came between, so it
    // shares the fate of the swallowed one. After a pause of 0.6 it is a new tap.
    EXPECT_EQ(tap({150, 150}), "") << "the second of two quick taps";
    Clock::Advance(0.6);
    EXPECT_EQ(tap({150, 150}), "child.click");
}

TEST_F(Pointers, EnterAndExit) {
    Add(*parent, "h");
    Add(*child, "h");
    EXPECT_EQ(Point(-1, {50, 50}, false), "parent.enter");
    // Only the nearest taker is hovered: moving onto the child leaves the parent, though the
    // pointer is still inside it.
    EXPECT_EQ(Point(-1, {150, 150}, false), "parent.exit child.enter");
    EXPECT_EQ(Point(-1, {160, 150}, false), "");
    EXPECT_EQ(Point(-1, {600, 150}, false), "child.exit");
    // A finger enters when it goes down and exits when it lifts, even without moving. The mouse
    // hovers without being pressed.
    EXPECT_EQ(Point(0, {150, 150}, true), "child.enter");
    EXPECT_EQ(Point(0, {150, 150}, false), "child.exit");
}

TEST_F(Pointers, TwoFingersDontMix) {
    Add(*parent, "pd");
    Add(*child, "pd");
    EXPECT_EQ(Point(0, {50, 50}, true), "parent.down");
    EXPECT_EQ(Point(1, {150, 150}, true), "child.down");
    EXPECT_EQ(Point(1, {180, 180}, true), "child.begin* child.drag*");
    ASSERT_EQ(Input::Touches().size(), 2u);
    // The movement since the last update, for each finger by itself: the first has rested, and the
    // second went from 150 to 180.
    EXPECT_EQ(Input::Touches()[0].delta, Vector2(0, 0));
    EXPECT_EQ(Input::Touches()[1].delta, Vector2(30, 30));
    // No star, as the drag belongs to the other finger.
    EXPECT_EQ(Point(0, {50, 50}, false), "parent.up");
    EXPECT_TRUE(Input::IsPressed());
    EXPECT_EQ(Point(1, {180, 180}, false), "child.up* child.end*");
    EXPECT_FALSE(Input::IsPressed());
}

TEST_F(Pointers, OneHandlerRunsOnTheNearestObjectThatHasIt) {
    Add(*parent, "c");
    PointerEvent event;
    EXPECT_EQ(Handlers::RunNearest(child.Get(), &TakesClick::Click, event), parent.Get());
    EXPECT_EQ(told, "parent.click");
    // Gives back the object whose handler ran, or null when nobody on the way up has one. A
    // component that is switched off counts as not having it.
    EXPECT_EQ(Handlers::RunNearest(child.Get(), &TakesDrag::Drag, event), nullptr);
    parent->Get<TakesClicks>()->SetOn(false);
    EXPECT_EQ(Handlers::RunNearest(child.Get(), &TakesClick::Click, event), nullptr);
}

TEST(WindowEvents, CountFromTheTopAndBecomePicturePlaces) {
    // The queue that SDL_PushEvent fills needs this subsystem, which is closed again at the end.
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
    const Vector2 size = Screen::Size();
    SDL_Event event{};
    event.type = SDL_FINGERDOWN;
    // SDL_Event is a union, so this writes over the type set above and has to repeat it.
    event.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 77, .x = 0.25f, .y = 0.125f};
    SDL_PushEvent(&event);
    Input::Update();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].id, 0);
    // SDL gives finger places as parts of the window from 0 to 1, with y from the top. Counted
    // from the bottom, 0.125 becomes 0.875, which is then scaled by the screen's size.
    EXPECT_EQ(Input::Touches()[0].position, Vector2(0.25f, 0.875f) * size);

    // The mouse that the window system makes up for a touch isn't another pointer.
    event = {};
    event.type = SDL_MOUSEBUTTONUP;
    // Carries no place, so taking it for a real mouse would move the pointer to a corner and lift
    // the press.
    event.button = {.type = SDL_MOUSEBUTTONUP, .which = SDL_TOUCH_MOUSEID, .button = SDL_BUTTON_LEFT};
    SDL_PushEvent(&event);
    Input::Update();
    EXPECT_EQ(Input::PointerPosition(), Vector2(0.25f, 0.875f) * size);
    EXPECT_TRUE(Input::IsPressed());

    event = {};
    event.type = SDL_FINGERUP;
    event.tfinger = {.type = SDL_FINGERUP, .fingerId = 77, .x = 0.25f, .y = 0.125f};
    SDL_PushEvent(&event);
    Input::Update();
    EXPECT_FALSE(Input::IsPressed());
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST(Keys, GoDownOnceAndStayDownUntilLetGo) {
    Input::PlayKey("escape", true);
    Input::Update();
    EXPECT_TRUE(Input::BackWentDown());
    Input::PlayKey("escape", true);  // repeats while it is held
    Input::Update();
    // Back goes down only in the update in which the key changes from up to down. A repeat leaves
    // it held and reports nothing new.
    EXPECT_FALSE(Input::BackWentDown());
    EXPECT_TRUE(Input::KeyIsDown("escape"));
    Input::PlayKey("escape", false);
    Input::Update();
    EXPECT_FALSE(Input::KeyIsDown("escape"));
}

}  // namespace
