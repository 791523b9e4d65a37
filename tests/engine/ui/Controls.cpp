/*
 * Builds buttons, toggles, sliders, dropdowns and scroll views from window files and works them
 * with a played pointer. Make reads the nodes, hangs them below the interface root and runs a
 * frame; Point and Click then set the pointer and run a frame for each change. Handlers write what
 * they are told into lists, so the tests can check the order and number of notices as well as the
 * values. The scrolling fixture builds on the first one and measures where entries stand on the
 * screen. Input and the interface root are shared, so the destructor lets go of the pointer and
 * removes the window.
 */
#include <numeric>

#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/assets/Template.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/TouchArea.h"

namespace {

/// A window as the game writes them.
struct VolumeWindow : Component {
    // The two handlers note the volume with opposite signs, so one list shows which of them was
    // called.
    void HandleVolume(int volume) { volumes.push_back(volume); }
    void ClickPreset(int volume) { volumes.push_back(-volume); }
    // Makes the methods known by their names, which is how a window file refers to them in
    // "change", "click" or "chosen".
    void Bind(Binder& bind) override { BIND_HANDLERS(bind, HandleVolume, ClickPreset); }
    std::vector<int> volumes;
};
COMPONENT(VolumeWindow);

/// Controls are made from window files, as the game makes them, and used with the pointer.
class Controls : public testing::Test {
protected:
    Controls() { Clock::Advance(1); }  // no quick second tap on what the test before had there
    ~Controls() override {
        // The pointer is released first, as a test that failed midway may still hold it down. The
        // frame at the end lets the release and the destruction take effect before the next test.
        Input::PlayPointer(0, {0, 0}, false);
        if (top) top->Destroy();
        Frame::Run(0, false);
    }

    // Wraps the nodes in an object called "top" and returns its first child, so each text should
    // describe one node. The frame gives the layout a chance to place it, without which its
    // rectangle on the screen couldn't be used.
    Object* Make(std::string_view nodes) {
        top = Template::Read(R"({"name": "top", "interface": true, "nodes": [)" + std::string(nodes) + "]}",
                             "Test")
                  ->Make(Interface::Root());
        Frame::Run(0.1, false);
        return top->Child(0);
    }
    static Vector2 MiddleOf(Object& object) { return object.Rect()->ScreenRect().Center(); }
    // Each call is one frame of 0.1 seconds, so the distance between two calls also sets the speed
    // of a drag.
    static void Point(Vector2 place, bool pressed) {
        Input::PlayPointer(0, place, pressed);
        Frame::Run(0.1, false);
    }
    static void Click(Object& object) {
        // Measured once before the press, since a control may change its size while it is held.
        // Press and release then hit the same place.
        const Vector2 place = MiddleOf(object);
        Point(place, true);
        Point(place, false);
    }

    Ref<Object> top;
    std::vector<std::string> told;
};

TEST_F(Controls, FilesNameTheHandlers) {
    auto* window = Make(R"({"window": "VolumeWindow", "row": 10, "nodes": [
        {"slider": [0, 10], "whole": true, "change": "HandleVolume"},
        {"button": "Loud", "click": "ClickPreset 9"} ]})")
                       ->Get<VolumeWindow>();
    // Setting the value in code tells the handler too, not just dragging. The button's
    // "ClickPreset 9" carries its argument in the file and arrives as -9.
    window->object->Child(0)->Get<Slider>()->SetValue(6);
    Click(*window->object->Child(1));
    EXPECT_EQ(window->volumes, (std::vector<int>{6, -9}));
}

TEST_F(Controls, AButtonTellsItsClicksWhileItIsUsable) {
    Object* object = Make(R"({"name": "ok", "button": "OK"})");
    auto* button = object->Get<Button>();
    int clicks = 0;
    button->click.Add({object, [&] { ++clicks; }});
    const Color plain = object->Get<Graphic>()->GetColor();

    Point(MiddleOf(*object), true);
    EXPECT_NE(object->Get<Graphic>()->GetColor(), plain);
    // A copy made during the press must not take over the pressed look: its scale is 1 from the
    // start.
    Object* unpressed = object->Clone(top);
    EXPECT_FLOAT_EQ(unpressed->transform.LocalScale().x, 1);
    unpressed->Destroy();
    Point(MiddleOf(*object), false);
    EXPECT_EQ(object->Get<Graphic>()->GetColor(), plain);
    EXPECT_FLOAT_EQ(object->transform.LocalScale().x, 1);
    // The press and the release together make one click.
    EXPECT_EQ(clicks, 1);

    button->SetUsable(false);
    Click(*object);
    EXPECT_EQ(clicks, 1);
    // The copy is made while the button is unusable. It still has to know its plain colour, and
    // not take the one it was copied with for its own.
    Object* copy = object->Clone(top);
    copy->Get<Button>()->SetUsable(true);
    EXPECT_EQ(copy->Get<Graphic>()->GetColor(), plain);
}

TEST_F(Controls, OfAToggleGroupOneIsOn) {
    Object* group = Make(R"({"toggles": false, "column": 4, "nodes": [
        {"name": "a", "toggle": "A", "value": true}, {"name": "b", "toggle": "B"} ]})");
    auto *a = group->Child(0)->Get<Toggle>(), *b = group->Child(1)->Get<Toggle>();
    for (Toggle* toggle : {a, b})
        toggle->change.Add(
            {toggle, [=, this](bool on) { told.push_back(toggle->object->Name() + (on ? "+" : "-")); }});

    Click(*b->object);
    // The toggle that goes off tells it before the one that comes on, so a listener never hears of
    // two being on.
    EXPECT_EQ(told, (std::vector<std::string>{"a-", "b+"}));
    EXPECT_TRUE(b->tick->IsShownItself());
    EXPECT_FALSE(a->tick->IsShownItself());

    told.clear();
    Click(*b->object);  // one has to stay on
    // Quietly still means that the group keeps its rule: B goes off when A comes on, but neither
    // tells it.
    a->SetValueQuietly(true);
    EXPECT_TRUE(told.empty());
    EXPECT_TRUE(a->Value());
    EXPECT_FALSE(b->Value());

    // With this set, a click on the toggle that is on switches it off and leaves the group with
    // none.
    group->Get<ToggleGroup>()->allOff = true;
    Click(*a->object);
    EXPECT_EQ(told, (std::vector<std::string>{"a-"}));
    EXPECT_EQ(group->Get<ToggleGroup>()->On(), nullptr);
}

TEST_F(Controls, TabsTellTheirPageOnceForEachChange) {
    auto* window =
        Make(R"({"window": "VolumeWindow", "toggles": true, "chosen": "HandleVolume", "row": 4, "nodes": [
        {"toggle": "A", "value": true}, {"toggle": "B"}, {"toggle": "C"},
        {"toggles": false, "nodes": [{"toggle": "of another group"}]} ]})")
            ->Get<VolumeWindow>();
    // The toggle in the inner group belongs to that group alone, so three are found here and not
    // four.
    const auto tabs = window->object->Get<ToggleGroup>()->Toggles();
    ASSERT_EQ(tabs.size(), 3u);
    Click(*tabs[1]->object);
    // The group may be all off, so the second click switches B off and the page told is -1.
    Click(*tabs[1]->object);
    Click(*window->object->Child(3)->Child(0));
    // Neither the click in the inner group nor the quiet change may reach the handler, which
    // leaves just the two notices of B.
    tabs[0]->SetValueQuietly(true);
    EXPECT_EQ(std::exchange(window->volumes, {}), (std::vector<int>{1, -1}));

    // B isn't ready yet and leads on to C.
    tabs[1]->change.Add({window, [&](bool on) {
                             if (on) tabs[2]->SetValue(true);
                         }});
    Click(*tabs[1]->object);
    // B leads on to C within the same click. The handler hears of the page where this ends, 2, and
    // not of 1 in between.
    EXPECT_EQ(window->volumes, (std::vector<int>{2}));
}

TEST_F(Controls, ASliderFollowsThePointerInItsSteps) {
    auto* slider = Make(R"({"slider": [0, 10], "whole": true, "value": 3, "box": [200, 40]})")->Get<Slider>();
    slider->change.Add({slider, [this](float value) { told.push_back(std::to_string(int(value))); }});
    const Rect area = slider->object->Rect()->ScreenRect();
    // Turns a share of the slider's width into a point at its middle height. A share of 3 lies far
    // beyond the right end.
    const auto at = [&](float share) { return Vector2(area.x + area.width * share, area.Center().y); };
    EXPECT_EQ(slider->Value(), 3);

    Point(at(0.52f), true);
    Point(at(0.53f), true);  // the same step
    Point(at(0.88f), true);
    Point(at(3), true);
    Point(at(3), false);
    // The value is rounded to whole steps: 0.52 of 10 gives 5, 0.53 gives 5 again and tells
    // nothing, 0.88 gives 9, and beyond the end it stays at 10. Letting go adds no notice.
    EXPECT_EQ(told, (std::vector<std::string>{"5", "9", "10"}));

    slider->SetRange(0, 4);
    // The 10 no longer fits the new range and becomes 4, but nobody is told, as the person didn't
    // choose it.
    EXPECT_EQ(slider->Value(), 4);
    EXPECT_EQ(told.size(), 3u);
}

TEST_F(Controls, ADropdownTellsEveryChoice) {
    auto* dropdown = Make(R"({"dropdown": ["Red", "Green", "Blue"]})")->Get<Dropdown>();
    dropdown->opening.Add({dropdown, [this] { told.push_back("opening"); }});
    dropdown->closed.Add({dropdown, [this] { told.push_back("closed"); }});
    dropdown->change.Add({dropdown, [this](int value) { told.push_back(std::to_string(value)); }});
    const auto choose = [&](std::size_t entry) {
        Click(*dropdown->object);
        ASSERT_TRUE(dropdown->IsOpen());
        // The open list hangs somewhere below the interface root and not in the dropdown, so it is
        // looked up by its name.
        auto* view = Interface::Root()->FindDeep("(dropdown list)")->GetBelow<ScrollView>();
        Click(*view->Content()->object->Child(static_cast<int>(entry)));
        EXPECT_FALSE(dropdown->IsOpen());
    };
    choose(1);
    EXPECT_EQ(dropdown->label->GetText(), "Green");
    choose(1);
    // The list has closed before the choice is told, and choosing the same entry again is told
    // again.
    EXPECT_EQ(told, (std::vector<std::string>{"opening", "closed", "1", "opening", "closed", "1"}));

    told.clear();
    dropdown->SetEntries({"One"});
    // Entry 1 no longer exists in the shorter list, so the value goes back to 0. Changing the
    // entries in code tells nothing.
    EXPECT_EQ(dropdown->Value(), 0);
    dropdown->ClearEntries();
    dropdown->AddEntry("Two");
    EXPECT_TRUE(told.empty());
    EXPECT_EQ(dropdown->label->GetText(), "Two");

    Click(*dropdown->object);
    Point({1, 1}, true);
    Point({1, 1}, false);
    EXPECT_FALSE(dropdown->IsOpen()) << "a press beside the list closes it";
}

/// Ten entries of 50 in a view of 200.
class Scrolling : public Controls {
protected:
    // The ten entries make 500 of content in a view of 200, so 300 can be scrolled. A frame lays
    // them out before the view is put at the top, and the listener is added after that, so the
    // notices start at 0.
    Scrolling() {
        view =
            Make(R"({"scroll": "vertical", "box": [100, 200], "nodes": [{"column": 0}]})")->Get<ScrollView>();
        for (int i = 0; i < 10; ++i)
            Add(i);
        Frame::Run(0.1, false);
        view->SetPlaceQuietly({0, 1});
        view->change.Add({view, [this] { ++notices; }});
    }
    // Appends an entry at the end. The caller sees its place on the screen after the next frame.
    Object* Add(int number) {
        Object* entry = Object::Create(std::to_string(number), view->Content()->object);
        entry->GetOrAdd<UIRect>()->SetSize({100, 50});
        entry->Add<TouchArea>();
        return entry;
    }
    float TopOf(std::string_view entry) const {
        const Rect area = view->Content()->object->Find(entry)->Rect()->ScreenRect();
        // Screen y grows upwards and a rectangle starts at its lower edge, so the top is y plus
        // the height.
        return area.y + area.height;
    }
    float ViewTop() const {
        const Rect area = view->object->Rect()->ScreenRect();
        return area.y + area.height;
    }
    void Settle() {
        // 60 frames of 0.05 seconds make 3 seconds, enough for gliding and springing back to end.
        for (int i = 0; i < 60; ++i)
            Frame::Run(0.05, false);
    }

    Ref<ScrollView> view;
    int notices = 0;
};

TEST_F(Scrolling, ThePlaceRunsFromTheTopToTheBottomAndBeyondWhilePulled) {
    EXPECT_FLOAT_EQ(view->Place().y, 1);
    EXPECT_FLOAT_EQ(TopOf("0"), ViewTop());
    view->SetPlace({0, 0});
    Frame::Run(0.1, false);
    EXPECT_EQ(notices, 1);
    // At the bottom the 300 that don't fit are above the view. Those are the entries 0 to 5, so
    // entry 6 stands at the top edge.
    EXPECT_FLOAT_EQ(TopOf("6"), ViewTop());

    const Vector2 middle = MiddleOf(*view->object);
    Point(middle, true);
    Point(middle + Vector2(0, 20), true);
    Point(middle + Vector2(0, 90), true);
    EXPECT_LT(view->Place().y, 0);
    // From the second point to the third the pointer moves 90 - 20 = 70. Beyond the end an elastic
    // view gives way by less than that, and once let go it springs back to 0.
    EXPECT_LT(TopOf("6") - ViewTop(), 70) << "it follows less than the pointer";
    Point(middle + Vector2(0, 90), false);
    Settle();
    EXPECT_NEAR(view->Place().y, 0, 0.001);

    // A pointer that hovers without pressing tells the wheel which view it is over.
    Input::PlayPointer(-1, middle, false);
    Input::PlayWheel({0, 1});  // away from the person: up
    Frame::Run(0.1, false);
    EXPECT_GT(view->Place().y, 0.1f);

    view->elastic = false;
    view->SetPlace({0, 1});
    Point(middle, true);
    Point(middle - Vector2(0, 90), true);
    // Without elasticity the view stops at its edge: pulling down by 90 at the top changes
    // nothing.
    EXPECT_FLOAT_EQ(view->Place().y, 1);
    Point(middle, false);

    // A view that is switched off ignores a pull that would otherwise have scrolled it away from
    // the top.
    view->SetOn(false);
    Point(middle, true);
    Point(middle + Vector2(0, 90), true);
    Point(middle + Vector2(0, 90), false);
    EXPECT_FLOAT_EQ(view->Place().y, 1);
}

TEST_F(Scrolling, AThrownContentGlidesOn) {
    const Vector2 middle = MiddleOf(*view->object);
    Point(middle, true);
    Point(middle + Vector2(0, 20), true);
    Point(middle + Vector2(0, 60), true);
    const float before = TopOf("0");
    // The last step before this went 40 in 0.1 seconds. Let go at that speed, the content keeps
    // moving without the pointer.
    Point(middle + Vector2(0, 60), false);
    Frame::Run(0.1, false);
    EXPECT_GT(TopOf("0"), before + 5);
    Settle();
    const float rest = TopOf("0");
    Settle();
    // The second wait shows that the gliding really ends and doesn't just become slow.
    EXPECT_FLOAT_EQ(TopOf("0"), rest);
}

/// Four pages beside each other.
TEST_F(Scrolling, TheWheelTurnsPagesToo) {
    view =
        Make(R"({"scroll": "horizontal", "box": [500, 100], "nodes": [{"box": [2000, 100], "image": ""}]})")
            ->Get<ScrollView>();
    int page = 0;
    // 2000 of content in a view of 500 makes four pages. The view works out the next page from the
    // current one and its own position, and the test keeps the number.
    view->letGo.Add({view, [&] { page = view->PageAfterPull(page, 4); }});
    view->SetPlace({0, 0});
    Input::PlayPointer(-1, MiddleOf(*view->object), false);
    const auto turn = [&](std::initializer_list<float> notches) {
        for (const float notch : notches) {
            Input::PlayWheel({0, notch});
            Frame::Run(0.1, false);
        }
        // Taken before the view comes to rest, so the pair shows both the page during the turning
        // and the one after it.
        const int before = page;
        Settle();
        // Four pages have three gaps, so they lie at 0, 1/3, 2/3 and 1. The view is put exactly
        // there as the starting point of the next turn.
        view->SetPlace({static_cast<float>(page) / 3, 0});
        return std::pair(before, page);
    };
    EXPECT_EQ(turn({-1}), std::pair(0, 1));
    // Eight quick notches count as one pull: the page is still 1 while they come, then jumps to 3,
    // the last one.
    EXPECT_EQ(turn({-1, -1, -1, -1, -1, -1, -1, -1}), std::pair(1, 3)) << "not before it rests";
    EXPECT_EQ(turn({1}), std::pair(3, 2));
}

TEST_F(Scrolling, ItFollowsTheFirstFingerAlone) {
    const Vector2 middle = MiddleOf(*view->object);
    // A second finger, 20 to the side of the first. Its presses and moves must not shift the
    // content.
    const auto pointOther = [&](float up, bool pressed) {
        Input::PlayPointer(1, middle + Vector2(20, up), pressed);
        Frame::Run(0.1, false);
    };
    Point(middle, true);
    Point(middle + Vector2(0, 20), true);
    const float before = TopOf("0");
    pointOther(-60, true);
    pointOther(-80, true);
    EXPECT_FLOAT_EQ(TopOf("0"), before);
    Point(middle + Vector2(0, 30), true);
    // The first finger went from 20 to 30, and the content follows by exactly that, whatever the
    // other finger did meanwhile.
    EXPECT_FLOAT_EQ(TopOf("0"), before + 10);
    // Lifting the second finger must not end the first one's drag either.
    pointOther(-80, false);
    Point(middle + Vector2(0, 40), true);
    EXPECT_FLOAT_EQ(TopOf("0"), before + 20);
    Point(middle + Vector2(0, 40), false);
}

TEST_F(Scrolling, WhatIsSeenStaysWhileEntriesComeAtEitherEnd) {
    view->SetPlace({0, 0.5f});
    Frame::Run(0.1, false);
    // Entry 4 is in sight at the middle place, and its name stays the same whatever is added
    // around it.
    const float before = TopOf("4");
    const auto grow = [&] {
        // Two entries of 50 in front push the rest down by 100, and the one at the end changes the
        // length. KeepSeen has to make up for both, or entry 4 would jump.
        view->KeepSeen([&] {
            Add(20)->SetSiblingIndex(0);
            Add(21)->SetSiblingIndex(0);
            Add(22);
        });
        Frame::Run(0.1, false);
    };
    grow();
    EXPECT_FLOAT_EQ(TopOf("4"), before);

    // The same in the middle of a drag: it goes on from there.
    const Vector2 middle = MiddleOf(*view->object);
    Point(middle, true);
    Point(middle + Vector2(0, 15), true);
    Point(middle + Vector2(0, 25), true);
    const float pulled = TopOf("4");
    grow();
    EXPECT_FLOAT_EQ(TopOf("4"), pulled);
    Point(middle + Vector2(0, 35), true);
    // The drag must count from the corrected position: the pointer moves from 25 to 35, and the
    // entry moves by 10 and not by the added height as well.
    EXPECT_FLOAT_EQ(TopOf("4"), pulled + 10);
    Point(middle + Vector2(0, 35), false);
}

}  // namespace
