/*
 * Plays fingers and the wheel against everything that can be pulled: items dragged onto a field,
 * entries lifted out of a list, pages that turn, and backgrounds that close a pop-up. Places are
 * counted from the middle of the screen. Pull leaves its finger down, so a Point with false has to
 * follow for the release. What happens is written to told, while parents, places and sizes show
 * where things are in between. Many tests use a second finger, since only the one that began a
 * drag may move or end it.
 */
#include "engine/input/Handlers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/SocialEvents.h"
#include "ui/Touched.h"
#include "ui/lists/FlipPageFunc.h"
#include "ui/touch/FloatDragEvent.h"
#include "ui/touch/InteractionEvent.h"
#include "ui/touch/UIDragItem.h"
#include "ui/touch/UIDragManager.h"
#include "ui/touch/UIDropZone.h"

namespace {

using Texts = std::vector<std::string>;

struct Drags : TouchTest {
    Drags() {
        field = &Node({200, 0}, {80, 80});
        Object* place = Object::Create("tools", top);
        place->SetSiblingIndex(0);
        place->GetOrAdd<UIRect>();
        manager = place->Add<UIDragManager>();
        // The items stand at -200 and -100 and are 60 wide, so 40 lie between them.
        for (int i : {0, 1}) {
            items[i] = Node({-200.0f + 100 * i, 0}, {60, 60}, place).Add<UIDragItem>();
            items[i]->IDX = i;
        }
        const auto say = [this](const char* what) {
            return DragEvent(this, [this, what](int index) { Say(what + std::to_string(index)); });
        };
        // The second callback is left empty; the others write the item's index after their word.
        manager->Init(say("begin "), {}, {this, &Drags::Drop}, say("tap "));
        Run(1);
    }
    // There are three endings: over the field, over anything else, and without an event when the
    // release was never heard.
    void Drop(int index, PointerEvent* event, Object* target) {
        Say("drop " + std::to_string(index) + (target == field ? " on the field" : !event ? " lost" : ""));
    }

    Ref<Object> field;
    Ref<UIDragManager> manager;
    std::array<Ref<UIDragItem>, 2> items;
};

TEST_F(Drags, TellWhatWasDraggedWhere) {
    Tap({-200, 0});
    Pull({-200, 0}, {200, 0});
    Point({200, 0}, false);
    EXPECT_EQ(told, (Texts{"tap 0", "begin 0", "drop 0 on the field"}));
    EXPECT_EQ(manager->object->ChildCount(), 2) << "the copy is gone";
}

TEST_F(Drags, FollowTheFingerThatBeganThem) {
    Pull({-200, 0}, {0, 100});
    const Object& zone = *manager->DropZone().object;
    // The copy is the last child of the drop zone.
    const Object& copy = *zone.Child(zone.ChildCount() - 1);
    const auto place = [&] { return copy.Rect()->ScreenRect().Center(); };
    const Vector2 before = place();
    Point({300, -200}, true, 1);  // holds the joystick
    Point({320, -180}, true, 1);
    EXPECT_EQ(place(), before);
    Point({320, -180}, false, 1);
    // A second finger on the item being dragged neither moves the copy nor begins anew, and its
    // release doesn't drop anything.
    Pull({-200, 0}, {-100, 50}, 2);  // wants the same once more
    EXPECT_EQ(place(), before);
    Point({-100, 50}, false, 2);
    EXPECT_EQ(told, Texts{"begin 0"});
    // The first finger never left, so its drag simply goes on.
    Point({200, 0}, true);
    Point({200, 0}, false);
    EXPECT_EQ(told, (Texts{"begin 0", "drop 0 on the field"}));
}

TEST_F(Drags, BeginAtOnceUnderAFastFinger) {
    // Given directly and without a frame, so the press and the first move arrive together. Here
    // half the screen has to be added by hand.
    Input::PlayPointer(0, Interface::Root()->Rect()->Size() / 2.0f + Vector2(-200, 0), true);
    Point({0, 100}, true);  // in the same frame
    Point({200, 0}, false);
    EXPECT_EQ(told, (Texts{"begin 0", "drop 0 on the field"}));
}

TEST_F(Drags, ACopyIsAsLargeAsItsItem) {
    items[0]->object->Rect()->SetSize({90, 90});
    Object& filling = *Object::Create("filling", items[0]->object);
    filling.Add<TouchArea>();
    // Its size comes from its parent alone. The copy hangs below the drop zone instead and still
    // has to be 90 by 90.
    filling.GetOrAdd<UIRect>()->FillParent();
    auto* item = filling.Add<UIDragItem>();
    Run(1);
    Pull({-200, 0}, {0, 100});
    const Object& zone = *manager->DropZone().object;
    const Object* copy = zone.Child(zone.ChildCount() - 1);
    EXPECT_EQ(copy->Rect()->Size(), Vector2(90, 90)) << item->IDX;
}

TEST_F(Drags, NeedToBeHeldForAsLongAsTheItemSays) {
    items[0]->waitStartTime = 0.5f;
    Pull({-200, 0}, {200, 0});
    Point({200, 0}, false);
    // The finger went too early to drag and too far to tap, so nothing is told.
    EXPECT_EQ(told, Texts());
    Pull({-200, 0}, {-180, 10});  // an unsteady finger still taps
    Point({-180, 10}, false);
    EXPECT_EQ(std::exchange(told, {}), Texts{"tap 0"});
    Point({-200, 0}, true);
    // Six frames are longer than the half second asked for, so now the pull counts.
    Run(6);
    Point({-100, 50}, true);
    Point({-100, 50}, false);
    EXPECT_EQ(told, (Texts{"begin 0", "drop 0"}));
}

TEST_F(Drags, GoOneAtATimeAndNeverStay) {
    Pull({-200, 0}, {0, 100});
    // Without the first drag this would begin one with item 1.
    Point({-100, 0}, true, 1);  // another finger on the other item
    Run(1);
    Point({-100, 80}, true, 1);
    Point({-100, 80}, false, 1);
    EXPECT_EQ(told, Texts{"begin 0"});
    items[0]->object->SetActive(false);  // it never hears of the release
    Point({-100, 80}, true, 1);          // and the other finger rests somewhere
    Point({200, 0}, false);
    // The manager needs a frame to notice that the item has gone; it then ends the drag without an
    // event.
    Run(1);
    EXPECT_EQ(told, (Texts{"begin 0", "drop 0 lost"}));
    // Lifts the finger, which would otherwise stay down after the test.
    Point({-100, 80}, false, 1);
}

struct FloatingEntries : TouchTest {
    FloatingEntries() {
        Object& list = Make(
            R"({"interface": true, "scroll": "vertical", "box": [200, 200], "nodes": [{"column": 0, "nodes": [
                {"box": [200, 100], "image": ""}, {"box": [200, 100], "image": ""}, {"box": [200, 100], "image": ""}]}]})");
        Run(2);
        content = list.Child(0);
        // The list shows 200 of its 300. From its middle the first entry reaches from 100 to 0 and
        // this one from 0 to -100, which is why the tests touch it at -50.
        entry = content->Child(1);
        drag = entry->Add<FloatDragEvent>();
        drag->_OnBeginDrag = {this, [this] { Say("floats"); }};
        drag->_OnClick = {this, [this] { Say("click"); }};
        // A drag that ends without a release has no event.
        drag->_OnEndDrag = {this, [this](PointerEvent* event) { Say(event ? "back" : "back unseen"); }};
    }
    Ref<Object> content, entry;
    Ref<FloatDragEvent> drag;
};

TEST_F(FloatingEntries, LeaveTheirListInOneDirectionOnly) {
    // The way is measured from the touch: {60, 60}, just halfway between up and right, still
    // counts as up, while {60, 10} is too flat and leaves the list to scroll.
    const struct {
        DirectionType direction;
        Vector2 to;
        bool floats;
    } cases[] = {{DirectionType::UP, {10, 60}, true},    {DirectionType::UP, {60, 60}, true},
                 {DirectionType::UP, {60, 10}, false},   {DirectionType::UP, {0, -60}, false},
                 {DirectionType::DOWN, {0, -60}, true},  {DirectionType::RIGHT, {60, 10}, true},
                 {DirectionType::LEFT, {60, 10}, false}, {DirectionType::NONE, {0, 60}, false}};
    for (const auto& one : cases) {
        drag->_DirectionType = one.direction;
        told.clear();
        Point({0, -50}, true);
        Point(Vector2(0, -50) + one.to, true);
        // While it floats the entry hangs elsewhere; after the release it has to be back as the
        // second child.
        EXPECT_EQ(entry->Parent() != content, one.floats) << one.to.x << " " << one.to.y;
        Point(Vector2(0, -50) + one.to, false);
        EXPECT_EQ(told, one.floats ? Texts({"floats", "back"}) : Texts());
        EXPECT_EQ(entry->Parent(), content);
        EXPECT_EQ(entry->SiblingIndex(), 1);
        // A pull that didn't lift the entry has scrolled the list. It comes to rest and is put
        // back to its start, so that -50 meets the same entry again.
        Run(20);
        content->Parent()->Get<ScrollView>()->SetPlace({0, 1});
    }
    Tap({0, -50});
    EXPECT_EQ(told, Texts{"click"});

    // Two entries of 100 just fill the 200. Now a pull sideways lifts an entry meant for up, but
    // one without a direction still stays.
    content->Child(2)->Destroy();  // all that is left can be seen
    Run(2);
    for (const DirectionType direction : {DirectionType::UP, DirectionType::NONE}) {
        drag->_DirectionType = direction;
        Point({0, -50}, true);
        Point({60, -50}, true);
        EXPECT_EQ(entry->Parent() != content, direction == DirectionType::UP) << "there is nothing to scroll";
        Point({60, -50}, false);
    }
}

TEST_F(FloatingEntries, ThatWereHiddenReturnWhenTheyAreShown) {
    Point({0, -50}, true);
    Point({0, 30}, true);
    entry->SetActive(false);
    Point({0, 30}, false);
    // The release doesn't reach a hidden entry, so it stays outside until it is shown.
    EXPECT_NE(entry->Parent(), content);
    entry->SetActive(true);
    EXPECT_EQ(entry->Parent(), content);
    EXPECT_EQ(told, (Texts{"floats", "back unseen"}));

    Pull({0, -50}, {0, 30});
    // The list dies while its entry is away. On release there is nowhere to return to, and the
    // entry is destroyed, too.
    content->Destroy();
    Point({0, 30}, false);
    EXPECT_FALSE(entry) << "it has no place any more";
}

TEST_F(FloatingEntries, FollowTheFingerThatPulledThem) {
    const auto place = [&] { return entry->Rect()->ScreenRect().Center(); };
    Pull({0, -50}, {0, 30});
    const Vector2 before = place();
    // The second finger touches the entry where it floats; its pull and its release are both
    // ignored.
    Pull({0, 30}, {50, 90}, 1);
    EXPECT_EQ(place(), before);
    Point({50, 90}, false, 1);
    EXPECT_EQ(told, Texts{"floats"});
    Point({0, 30}, false);
    EXPECT_EQ(entry->Parent(), content);
    EXPECT_EQ(told, (Texts{"floats", "back"}));

    told.clear();
    Pull({0, -50}, {0, 30});
    // When the first finger lets go, this one is still down and moves on by 60, far enough to lift
    // an entry. It didn't begin the pull, so nothing more is told.
    Point({0, 30}, true, 1);  // holds it, too, and longer
    Point({0, 30}, false);
    Point({0, 90}, true, 1);
    Point({0, 90}, false, 1);
    EXPECT_EQ(told, (Texts{"floats", "back"}));
}

TEST_F(FloatingEntries, KeepTheirSizeAndPushNobodyAside) {
    Object& panel = Make(R"({"interface": true, "box": [400, 400], "column": 10, "nodes": [
        {"scroll": "vertical", "box": [200, 200], "nodes": [{"column": 0, "nodes": [
            {"box": [200, 100], "nodes": [{"name": "card", "anchor": "fill", "image": ""}]},
            {"box": [200, 100]}, {"box": [200, 100]}]}]},
        {"name": "below", "box": [200, 50]}]})");
    Run(2);
    Object& card = *panel.FindDeep("card");
    card.Add<FloatDragEvent>()->_DirectionType = DirectionType::RIGHT;
    // Turns a place on the screen into one from its middle, as Pull wants it.
    const Vector2 at = card.Rect()->ScreenRect().Center() - Interface::Root()->Rect()->Size() / 2.0f;
    const float below = panel.FindDeep("below")->Rect()->ScreenRect().y;
    const Vector2 place = card.Rect()->ScreenRect().Center();
    Pull(at, at + Vector2(60, 0));
    // The card now hangs on a panel that lines up its children, and its anchors fill the parent.
    // Even so it must not push "below" down, nor grow to the panel's 400 by 400.
    EXPECT_EQ(card.Parent(), &panel);
    EXPECT_EQ(card.Rect()->Size(), Vector2(200, 100));
    EXPECT_EQ(panel.FindDeep("below")->Rect()->ScreenRect().y, below);
    Point(at + Vector2(60, 0), false);
    EXPECT_EQ(card.Rect()->Size(), Vector2(200, 100));
    EXPECT_EQ(card.Rect()->ScreenRect().Center(), place);
}

struct Pages : TouchTest {
    Pages() {
        pages = Make(R"({"interface": true, "scroll": "horizontal", "box": [200, 100],
            "components": {"FlipPageFunc": {"item": "row/page", "moveSpeed": 2}}, "nodes": [{"name": "row", "row": 0, "nodes": [
                {"name": "page", "box": [200, 100], "image": ""}, {"box": [200, 100], "image": ""}, {"box": [200, 100], "image": ""}]}]})")
                    .Get<FlipPageFunc>();
        // The pages only say which one is to be shown or hidden; this does it.
        pages->OnPageSetActiveCallback = {
            this, [this](int page, bool active) { Row().Child(page)->SetActive(active); }};
        Run(2);
        pages->Init();
    }
    Object& Row() const { return *pages->object->Child(0); }
    // Three pages of 200 in a window of 200 lie at 0, 0.5 and 1.
    float Place() const { return pages->object->Get<ScrollView>()->Place().x; }
    /// Where a pull of so many pixels ends.
    std::pair<int, float> Pulled(float by) {
        Pull({0, 0}, {by, 0});
        Point({by, 0}, false);
        // Time for the page to slide to its place, so the result is where it rests.
        Run(20);
        return {pages->CurIndex(), Place()};
    }
    Ref<FlipPageFunc> pages;
};

TEST_F(Pages, TurnAfterAQuarter) {
    using Page = std::pair<int, float>;
    pages->SetPage(1);
    EXPECT_EQ(Page(pages->CurIndex(), Place()), Page(1, 0.5f));
    // A page is 200 wide, so the quarter is 50: 60 turns it and 40 slides back. At the last page a
    // further pull changes nothing.
    EXPECT_EQ(Pulled(-60), Page(2, 1));
    EXPECT_EQ(Pulled(-60), Page(2, 1));
    EXPECT_EQ(Pulled(60), Page(1, 0.5f));
    EXPECT_EQ(Pulled(40), Page(1, 0.5f));
    // Each finger moves by only 20. If the second one's places were taken for the first's, it
    // would be a pull from 80 to -60, enough to turn.
    Pull({80, 0}, {60, 0});
    Pull({-80, 0}, {-60, 0}, 1);
    Point({60, 0}, false);
    Run(20);
    EXPECT_EQ(Page(pages->CurIndex(), Place()), Page(1, 0.5f)) << "a second finger doesn't count";
    Point({-60, 0}, false, 1);

    Pull({0, 0}, {60, 0});
    Input::PlayPointer(0, Interface::Root()->Rect()->Size() / 2.0f + Vector2(60, 0), false);
    // The frame of the release lasts one millisecond. The 60 pulled before it still turn page 1
    // back to 0.
    Frame::Run(0.001, false);
    Run(20);
    EXPECT_EQ(Place(), 0) << "however short the frame was in which the finger left";

    // A pointer that isn't pressed has to be over the pages for the wheel to reach them.
    Input::PlayPointer(-1, Interface::Root()->Rect()->Size() / 2.0f, false);
    for (const auto& [notch, page] : {std::pair(-1, Page(1, 0.5f)), {-1, {2, 1}}, {1, {1, 0.5f}}}) {
        Input::PlayWheel({0, static_cast<float>(notch)});
        Run(1);
        // The second notch comes while the page is still moving and must not turn another.
        Input::PlayWheel({0, static_cast<float>(notch)});
        Run(20);
        EXPECT_EQ(Page(pages->CurIndex(), Place()), page);
    }

    pages->SetPage(2);
    // A hidden page can't stay the current one: from 2 it goes to 1, and when that is hidden as
    // well, to 0.
    pages->SetPageActive(2, false);
    Run(20);
    EXPECT_EQ(pages->CurIndex(), 1);
    pages->SetPageActive(1, false);
    Run(20);
    EXPECT_EQ(Page(pages->CurIndex(), Place()), Page(0, 0));
}

/// What a background of a friends' list does.
struct Background : InteractionEvent {
    // Looks for what lies beneath the touch and hands the press on to it. Only when nothing is
    // there is the flag for closing set, so a tap on a button below leaves the pop-up open.
    void DownEvent(PointerEvent& event) override {
        nextEventObj = GetNextEventObj(event);
        _closeBGFlag = !nextEventObj;
        Handlers::RunNearest(nextEventObj.Get(), &TakesPointerDown::PointerDown, event);
    }
    void Mask(Object* mask) { MaskObj = mask; }
};

TEST_F(TouchTest, ABackgroundPassesTouchesOnAndClosesThePopUp) {
    auto* button = Node({0, 0}, {50, 50}).Add<Button>();
    button->click.Add({this, [this] { Say("clicked"); }});
    Object& mask = Node({0, 0}, {400, 400});
    auto* background = mask.Add<Background>();
    background->Mask(&mask);
    ZOREvent::Register<OnCloseInteraction>(this, [this](const auto&) { Say("closed"); });
    Tap({0, 0});
    EXPECT_TRUE(mask.IsShown());
    // The button reaches only 25 from the middle, so nothing lies beneath this touch.
    Tap({100, 100});
    EXPECT_FALSE(mask.IsShown());
    background->ShowMask(true);
    // The finger is still down: a pull hides the mask without waiting for the release.
    Pull({100, 100}, {0, 100});
    EXPECT_FALSE(mask.IsShown());
    background->ShowMask(true);
    Input::PlayPointer(-1, Interface::Root()->Rect()->Size() / 2.0f, false);
    Input::PlayWheel({0, 1});
    Run(1);
    EXPECT_FALSE(mask.IsShown()) << "what the pop-up belongs to moves away";
    // The mask was hidden three times, but only two of these raised the event.
    EXPECT_EQ(told, (Texts{"clicked", "closed", "closed"}));
}

/// As the background of tips over that of the buttons for a member.
TEST_F(TouchTest, ABackgroundBeneathAnotherPassesTouchesOn) {
    Node({0, 0}, {50, 50}).Add<Button>()->click.Add({this, [this] { Say("clicked"); }});
    Object* popUp = Object::Create("popUp", top);
    popUp->GetOrAdd<UIRect>();
    popUp->Add<Background>()->Mask(&Node({0, 0}, {400, 400}, popUp));
    // Made last and so on top. The touch has to pass through this background and then through the
    // one of the pop-up to reach the button, and it has to click once.
    Object& tips = Node({0, 0}, {400, 400});
    tips.Add<Background>()->Mask(&tips);
    Tap({0, 0});
    EXPECT_EQ(told, Texts{"clicked"});
}

TEST_F(Drags, GoOnBeneathABackgroundThatHides) {
    Object& mask = Node({0, 0}, {900, 600});
    mask.Add<Background>()->Mask(&mask);
    // The mask covers both the items and the field. It takes the touch first and is hidden by the
    // pull, yet the drag beneath it must go on and not end as lost.
    Pull({-200, 0}, {200, 0});
    EXPECT_FALSE(mask.IsShown());
    EXPECT_EQ(told, Texts{"begin 0"});
    Point({200, 0}, false);
    EXPECT_EQ(told, (Texts{"begin 0", "drop 0 on the field"}));
}

}  // namespace
