/*
 * Builds small trees of rectangles under the interface's root and compares the places, sizes,
 * paint order and hits that come out. Places are on the screen with y going up, so a column that
 * starts at the top begins at the largest y. Anchors, sizes and transforms take effect at once,
 * while rows, columns, grids and content sizes are worked out by Interface::Layout() or
 * LayoutNow(), which must run before they are read. Letters note their object's name in a shared
 * list when painted. The tests share one root, which is emptied after each of them.
 */
#include <gtest/gtest.h>

#include "engine/assets/Template.h"
#include "engine/core/Log.h"
#include "engine/core/time/Steps.h"
#include "engine/render/Screen.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/ContentSize.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LineLayout.h"
#include "engine/ui/layout/Mask.h"
#include "engine/ui/layout/TouchArea.h"
#include "engine/ui/layout/UICanvas.h"

// The test library finds this by the type of its argument, which is why it stands outside the
// anonymous namespace. Failed comparisons then print the four numbers instead of raw bytes.
void PrintTo(const Rect& rect, std::ostream* out) {
    *out << "[" << rect.x << ", " << rect.y << ", " << rect.width << ", " << rect.height << "]";
}

namespace {

std::vector<std::string> painted;

/// A text of so many letters, 10 wide and 20 high, that may be broken anywhere.
struct Letters : Graphic {
    int count = 0;

    void Write(int letters) {
        count = letters;
        ContentChanged();
    }
    void Paint(Painter&) override { painted.push_back(object->Name()); }
    // A width of zero or less means no limit, so all stands in one line. At least one letter per
    // line keeps the division below from being by zero. With 25 letters and a width of 100, ten
    // fit in a line, which gives 100 by 60; no letters give 0 by 0.
    Vector2 PreferredSize(float width) const override {
        const int inLine = width > 0 ? std::max(static_cast<int>(width) / 10, 1) : std::max(count, 1);
        return {10 * std::min(count, inLine), 20 * ((count + inLine - 1) / inLine)};
    }
};

class LayoutTest : public testing::Test {
protected:
    LayoutTest() { Interface::Layout(); }
    ~LayoutTest() override {
        Interface::Root()->DestroyChildren();
        Steps::DestroyDoomed();
    }

    static UIRect& Make(std::string name, Object* parent = Interface::Root()) {
        return *Object::Create(std::move(name), parent)->Add<UIRect>();
    }
    static UIRect& Make(std::string name, Object* parent, Vector2 size) {
        UIRect& rect = Make(std::move(name), parent);
        rect.SetSize(size);
        return rect;
    }
    static Letters& Write(UIRect& rect, int letters) {
        auto* text = rect.object->Add<Letters>();
        text->Write(letters);
        return *text;
    }
    static std::vector<std::string> NamesAt(Vector2 point) {
        std::vector<std::string> names;
        for (const Object* object : Interface::ObjectsAt(point))
            names.push_back(object->Name());
        return names;
    }
    // Use it only after a change, as a still interface is not painted again and the list would
    // stay empty. It does no layout itself.
    static std::vector<std::string> Painted() {
        painted.clear();
        Interface::Paint();
        return painted;
    }
    using Names = std::vector<std::string>;
};

TEST_F(LayoutTest, ARectangleStandsWhereItsAnchorsSayAtOnce) {
    const Vector2 screen = Screen::Size();
    UIRect& window = Make("window", Interface::Root(), {400, 300});
    EXPECT_EQ(window.ScreenRect(), (Rect{screen.x / 2 - 200, screen.y / 2 - 150, 400, 300}));

    UIRect& bar = Make("bar", window.object);
    bar.SetAnchors({0, 1}, {1, 1});
    bar.SetPivot({0.5f, 1});
    // Offsets are measured from the lower left and the upper right anchor, here the two ends of
    // the window's top edge: 400 - 10 - 10 = 380 wide and 50 - 10 = 40 high.
    bar.SetOffsets({10, -50}, {-10, -10});
    EXPECT_EQ(bar.Size(), Vector2(380, 40));
    UIRect& corner = Make("corner", bar.object, {20, 20});
    corner.SetAnchors({1, 0}, {1, 0});
    corner.SetPivot({1, 0});
    EXPECT_EQ(corner.ScreenRect(), (Rect{screen.x / 2 + 170, screen.y / 2 + 100, 20, 20}));

    window.SetPivot({0, 0});
    window.SetAnchors({0, 0}, {0, 0});
    window.SetSize({600, 200});
    EXPECT_EQ(bar.ScreenRect(), (Rect{10, 150, 580, 40})) << "follows its parent at once";
    EXPECT_EQ(corner.ScreenRect(), (Rect{570, 150, 20, 20}));

    Object* copy = window.object->Clone(Interface::Root());
    EXPECT_EQ(copy->Find("bar/corner")->Rect()->ScreenRect(), corner.ScreenRect());
    copy->Find("bar")->SetParent(Interface::Root(), Object::Keep::World);
    EXPECT_EQ(Interface::Root()->Find("bar")->Rect()->ScreenRect().y, 150);
    // Keep::World holds the place, while the size delta stays (-20, 40). The bar is still
    // stretched between its anchors, now over another parent, so its width is not compared.
    EXPECT_EQ(Interface::Root()->Find("bar")->Rect()->SizeDelta(), bar.SizeDelta());
}

TEST_F(LayoutTest, ATransformMovedByOthersMovesTheRectangle) {
    UIRect& icon = Make("icon", Interface::Root(), {50, 100});
    icon.object->transform.SetPosition({100, 200, 0});
    EXPECT_EQ(icon.ScreenRect(), (Rect{75, 150, 50, 100}));
    EXPECT_EQ(icon.AnchoredPosition(), Vector2(100, 200) - Screen::Size() / 2.0f);
    icon.SetSize({50, 50});
    EXPECT_EQ(icon.ScreenRect(), (Rect{75, 175, 50, 50}));

    icon.object->transform.SetLocalScale({2, 2, 1});
    icon.object->transform.SetLocalRotation(Rotation::FromEuler({0, 0, 90}));
    EXPECT_TRUE(icon.ContainsScreenPoint({51, 200}));
    // Taken back by the turn and the scale, the 40 above the middle become 20 along the icon's own
    // x.
    EXPECT_NEAR(icon.ScreenToLocal({100, 240}).x, 20, 0.001f) << "its right side is up now";
    icon.object->transform.SetLocalRotation(Rotation::FromEuler({0, 90, 0}));
    EXPECT_FALSE(icon.ContainsScreenPoint({100, 200})) << "edge-on";
}

TEST_F(LayoutTest, RowsAndColumnsPlaceWhatTheyHold) {
    UIRect& window = Make("window", Interface::Root(), {400, 300});
    window.SetAnchors({0, 0}, {0, 0});
    window.SetPivot({0, 0});
    auto* column = window.object->Add<ColumnLayout>();
    column->SetGap(10);
    column->SetPadding({20, 20, 20, 20});
    column->SetAlignment({0, 1});

    UIRect& title = Make("title", window.object);
    Letters& text = Write(title, 50);
    UIRect& row = Make("row", window.object);
    row.object->Add<RowLayout>()->SetGap(5);
    UIRect& name = Make("name", row.object);
    name.SetGrow(1);
    UIRect& hidden = Make("hidden", row.object, {70, 30});
    hidden.object->SetActive(false);
    UIRect& button = Make("button", row.object, {100, 40});
    UIRect& close = Make("close", window.object, {30, 30});
    close.SetFree(true);

    Interface::Layout();
    // The text wants 500, but the padding leaves 400 - 40 = 360. That is 36 letters in a line and
    // so two lines, with their top at 300 - 20 = 280.
    EXPECT_EQ(title.ScreenRect(), (Rect{20, 240, 360, 40})) << "wrapped in the width that there is";
    EXPECT_EQ(button.ScreenRect().x, 280);
    // The growing name takes what is left of the row: 360 - 100 - 5 = 255. The hidden rectangle
    // takes neither room nor a gap.
    EXPECT_EQ(name.Size().x, 255);
    EXPECT_EQ(close.ScreenRect(), (Rect{185, 135, 30, 30}));

    hidden.object->SetActive(true);
    text.Write(10);
    Interface::Layout();
    EXPECT_EQ(title.ScreenRect(), (Rect{20, 260, 100, 20}));
    // Shown, the third rectangle takes its 70 and a second gap: 360 - 100 - 70 - 10 = 180.
    EXPECT_EQ(name.Size().x, 180);
    EXPECT_EQ(hidden.ScreenRect().x, 205);
    EXPECT_EQ(row.ScreenRect().y + row.Size().y, 250) << "moves up with the shorter title";

    hidden.object->Destroy();
    button.object->SetSiblingIndex(0);
    Interface::Layout();
    EXPECT_EQ(button.ScreenRect().x, 20);
    EXPECT_EQ(name.ScreenRect().x, 125);

    column->SetOn(false);
    const Rect before = row.ScreenRect();
    title.SetSize({10, 200});
    Interface::Layout();
    EXPECT_EQ(row.ScreenRect(), before) << "switched off, it leaves all in place";
}

TEST_F(LayoutTest, GridsFillTheirColumns) {
    UIRect& window = Make("window", Interface::Root(), {250, 300});
    window.SetAnchors({0, 0}, {0, 0});
    window.SetPivot({0, 0});
    auto* grid = window.object->Add<GridLayout>();
    grid->SetCell({50, 40});
    grid->SetGap({10, 5});
    grid->SetAlignment({0, 1});
    for (int i = 0; i < 5; ++i)
        Make("cell", window.object);
    Interface::Layout();
    const auto place = [&](int index) { return window.object->Child(index)->Rect()->ScreenRect(); };
    // Four cells and three gaps need 230 of the 250, while a fifth column would need 290.
    EXPECT_EQ(place(3), (Rect{180, 260, 50, 40})) << "as many as the width holds";
    EXPECT_EQ(place(4), (Rect{0, 215, 50, 40}));
    grid->SetColumns(2);
    window.object->Add<ContentSize>();
    Interface::Layout();
    // Five cells in two columns make three rows: 2 * 50 + 10 = 110 wide and 3 * 40 + 2 * 5 = 130
    // high.
    EXPECT_EQ(window.Size(), Vector2(110, 130));
    EXPECT_EQ(place(4), (Rect{0, 0, 50, 40}));
}

TEST_F(LayoutTest, SizesFollowTheContentFromTheInnermostOut) {
    UIRect& bubble = Make("bubble");
    bubble.object->Add<ContentSize>();
    bubble.object->Add<ColumnLayout>()->SetPadding({5, 5, 5, 5});
    UIRect& line = Make("line", bubble.object, {100, 0});
    line.object->Add<ContentSize>()->SetAxes(false, true);
    Letters& text = Write(line, 25);
    Interface::LayoutNow(*bubble.object);
    EXPECT_EQ(bubble.Size(), Vector2(110, 70)) << "three lines of ten letters";

    // A listener changes what has been laid out: that is laid out in the same step.
    UIRect& tail = Make("tail");
    std::vector<Vector2> told;
    // With 31 letters the line is 80 high and the bubble 90. The listener then shortens the text,
    // which brings the second call with 70. The check on the count ends this: at 25 letters
    // nothing is written any more.
    bubble.sizeChanged.Add({&tail, [&] {
                                told.push_back(bubble.Size());
                                tail.SetSize(bubble.Size());
                                if (text.count > 25) text.Write(25);
                            }});
    Interface::Layout();
    EXPECT_TRUE(told.empty());
    text.Write(31);
    Interface::Layout();
    EXPECT_EQ(told, (std::vector<Vector2>{{110, 90}, {110, 70}}));
    EXPECT_EQ(tail.Size(), Vector2(110, 70));
}

TEST_F(LayoutTest, WhatChangedWhileHiddenIsLaidOutOnceShown) {
    UIRect& window = Make("window");
    UIRect& page = Make("page", window.object, {200, 200});
    page.object->Add<ColumnLayout>();
    Letters& text = Write(Make("text", page.object), 3);
    Interface::Layout();
    page.object->SetActive(false);
    Interface::Layout();
    // Each change is followed by a layout while the page is hidden, and the last one must still be
    // found once the page is shown.
    text.Write(5);
    Interface::Layout();
    text.Write(7);
    Interface::Layout();
    page.object->SetActive(true);
    Interface::Layout();
    EXPECT_EQ(text.object->Rect()->Size(), Vector2(70, 20));

    page.object->Add<ContentSize>();
    Write(Make("more", page.object), 3);
    Interface::Layout();
    page.object->SetActive(false);
    for (const bool shown : {false, true}) {
        // A child that is switched off itself is left out of the sum, while the page being hidden
        // makes no difference: one line of 20, then two.
        page.object->Child(1)->SetActive(shown);
        Interface::LayoutNow(*page.object);
        EXPECT_EQ(page.Size(), Vector2(70, shown ? 40 : 20)) << "its size can be read while it is hidden";
    }
}

TEST_F(LayoutTest, FilesSayPlacesInAFewWords) {
    // The window stands at the bottom left, so places on the screen are also places within it.
    // Children with an anchor or a margin are placed by that and left out of the column; "row",
    // "cells" and "over" are stacked from y = 280 down.
    const auto window = Template::Read(R"({ "interface": true, "box": [400, 300], "anchor": "bottom left",
        "column": 10, "padding": 20, "content": "top",
        "nodes": [
            { "name": "back", "anchor": "fill" },
            { "name": "head", "margin": [10, 0, 15, 0], "anchor": "fill top", "box": [0, 40] },
            { "name": "frame", "margin": 5 },
            { "name": "badge", "anchor": "top right", "at": [-5, -5], "box": [30, 30] },
            { "name": "row", "row": 6, "nodes": [
                { "name": "rest", "grow": 1, "box": [0, 20] },
                { "name": "icon", "box": [50, 50] } ] },
            { "name": "cells", "grid": { "columns": 2, "cell": [40, 30], "gap": [4, 2] }, "nodes": [{}, {}, {}] },
            { "name": "over", "order": 3, "pivot": [0, 1], "column": 0, "padding": 3, "fit": "height",
              "box": [60, 0], "nodes": [{ "box": [10, 10] }] }
        ] })",
                                       "window")
                            ->Make(Interface::Root());
    Interface::Layout();
    // The head's margins count first from the left and third from the right: 400 - 10 - 15 = 375.
    // In the row, "rest" gets 360 - 50 - 6 = 304 and is centred beside the icon at 230 + 15. The
    // cells are 2 * 40 + 4 = 84 wide and centred at 200 - 42 = 158. "over" is as high as its child
    // with the padding, 10 + 6, and its own pivot does not shift it.
    const std::pair<const char*, Rect> places[] = {
        {"back", {0, 0, 400, 300}},       {"head", {10, 260, 375, 40}},  {"frame", {5, 5, 390, 290}},
        {"badge", {365, 265, 30, 30}},    {"row", {20, 230, 360, 50}},   {"row/rest", {20, 245, 304, 20}},
        {"row/icon", {330, 230, 50, 50}}, {"cells", {158, 158, 84, 62}}, {"over", {170, 132, 60, 16}},
    };
    for (const auto& [name, place] : places)
        EXPECT_EQ(window->Find(name)->Rect()->ScreenRect(), place) << name;
    EXPECT_EQ(window->Find("cells")->Child(2)->Rect()->ScreenRect(), (Rect{158, 158, 40, 30}));
    EXPECT_EQ(window->Find("over")->Get<UICanvas>()->Order(), 3);
}

TEST_F(LayoutTest, ALayoutThatNeverSettlesIsReportedAndLeft) {
    UIRect& restless = Make("restless", Interface::Root(), {10, 10});
    // Each growth is a new change of size, so this would go on forever unless Layout() gives up by
    // itself.
    restless.sizeChanged.Add({&restless, [&] { restless.SetSize(restless.Size() + Vector2(1)); }});
    std::vector<std::string> lines;
    auto before =
        Log::SetHandler([&](Log::Level, std::string_view text, const Object*) { lines.emplace_back(text); });
    Interface::Layout();
    Interface::Layout();
    // Put back before the ASSERT, which leaves the test when it fails, because the handler writes
    // into a local variable of this test.
    Log::SetHandler(before);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("restless"), std::string::npos);
}

TEST_F(LayoutTest, WhatLiesOnTopIsPaintedLastAndHitFirst) {
    UIRect& low = Make("low", Interface::Root(), {200, 200});
    Write(low, 1);
    Write(Make("low child", low.object), 1);
    UIRect& high = Make("high", Interface::Root(), {200, 200});
    // A touch area is hit but not painted, and the untouchable child is painted but not hit, so
    // the two orders below hold different names.
    high.object->Add<TouchArea>();
    Write(Make("high child", high.object), 1).touchable = false;
    const Vector2 middle = Screen::Size() / 2.0f;
    EXPECT_EQ(Painted(), (Names{"low", "low child", "high child"}));
    EXPECT_EQ(NamesAt(middle), (Names{"high", "low child", "low"}));

    // The canvas lifts "low" and its child over "high", though "high" comes later among the root's
    // children.
    auto* canvas = low.object->Add<UICanvas>();
    canvas->SetOrder(5);
    EXPECT_EQ(Painted(), (Names{"high child", "low", "low child"}));
    EXPECT_EQ(NamesAt(middle), (Names{"low child", "low", "high"}));
    low.object->Child(0)->Add<UICanvas>()->SetOrder(-1);
    EXPECT_EQ(Painted(), (Names{"low child", "high child", "low"})) << "a canvas within another";
    canvas->SetOn(false);
    EXPECT_EQ(NamesAt(middle), (Names{"high"})) << "hidden whole";
    canvas->SetOn(true);
    high.object->Get<TouchArea>()->Destroy();
    EXPECT_EQ(NamesAt(middle), (Names{"low", "low child"}));
    high.object->Add<TouchArea>();
    low.object->Destroy();
    EXPECT_EQ(NamesAt(middle), (Names{"high"})) << "gone from the call that destroys it on";
}

TEST_F(LayoutTest, MasksCutWhatIsTouched) {
    UIRect& view = Make("view", Interface::Root(), {100, 100});
    view.object->Add<Mask>();
    UIRect& inner = Make("inner", view.object, {50, 300});
    inner.object->Add<Mask>();
    UIRect& content = Make("content", inner.object, {300, 300});
    Write(content, 1);
    const Vector2 middle = Screen::Size() / 2.0f;
    EXPECT_EQ(NamesAt(middle), (Names{"content"}));
    // 30 to the side is beyond the inner mask's half width of 25 but within the outer one's 50. 60
    // upwards is the other way round: within 150 but beyond 50.
    EXPECT_EQ(NamesAt(middle + Vector2(30, 0)), Names{}) << "outside of the inner mask";
    EXPECT_EQ(NamesAt(middle + Vector2(0, 60)), Names{}) << "outside of the outer mask";
    EXPECT_EQ(content.object->GetAbove<Mask>()->object, inner.object);
    inner.SetAnchoredPosition({200, 0});
    EXPECT_EQ(Painted(), Names{}) << "nothing is left of it";
}

TEST_F(LayoutTest, AStillInterfaceIsNotPaintedAgain) {
    UIRect& window = Make("window");
    window.object->Add<RowLayout>();
    Letters& text = Write(Make("text", window.object), 5);
    // The first layout and paint use up whatever was pending, so only the change is counted. The
    // second round after it would add to the count if one change led to more than one paint.
    const auto paintsAfter = [](const std::function<void()>& change) {
        Interface::Layout();
        Interface::Paint();
        const int before = Interface::PaintCount();
        change();
        Interface::Layout();
        Interface::Paint();
        Interface::Layout();
        Interface::Paint();
        return Interface::PaintCount() - before;
    };
    EXPECT_EQ(paintsAfter([] {}), 0);
    EXPECT_EQ(paintsAfter([&] { text.Write(6); }), 1);
    EXPECT_EQ(paintsAfter([&] { window.object->transform.SetLocalScale({2, 2, 2}); }), 1);
    EXPECT_EQ(paintsAfter([&] { window.SetAnchoredPosition({5, 5}); }), 1);
    EXPECT_EQ(paintsAfter([&] { text.SetOn(false); }), 1);
    text.SetOn(true);
    EXPECT_EQ(paintsAfter([&] { text.Destroy(); }), 1) << "seen no more from that call on";
    EXPECT_EQ(paintsAfter([&] { window.object->Destroy(); }), 1);
}

}  // namespace
