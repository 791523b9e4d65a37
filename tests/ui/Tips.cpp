/*
 * Plays touches, keys and wheel turns against the tip windows and checks where a tip lies, what it
 * says and what makes it go. A test puts touchable nodes beneath the windows, lets a TipOperate or
 * a direct call to UITips show a tip, and reads the result from the window's own nodes. Positions
 * are counted from the middle of the screen, for the nodes as well as for the finger. While a
 * tapped holder's tip is open, UITipsBackGround masks the screen, yet the touch that closes the
 * tip must still reach what lies beneath.
 */
#include "data/rows/ItemsRows.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/TouchArea.h"
#include "ui/Shown.h"
#include "ui/dialog/UIHint.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"
#include "ui/tips/UITipsBackGround.h"
#include "ui/tips/UITreasureBoxTips.h"

namespace {

struct Tips : ShownWindows {
    // Runs before the base's destructor unloads the windows, so the mask can still be switched off
    // here.
    ~Tips() override {
        for (const auto& node : made)
            if (node) node->Destroy();
        UITipsBackGround::UpdateTipMaskObj(false, nullptr);
    }

    /// Something to touch, placed from the middle of the screen.
    Object& Node(Vector2 at, Vector2 size = {50, 50}) {
        Object* node = Object::Create("node", Interface::Root());
        // The first sibling lies beneath the others, so the windows, the tips and their mask are
        // all above the node.
        node->SetSiblingIndex(0);
        node->Add<TouchArea>();
        node->GetOrAdd<UIRect>()->SetSize(size);
        node->Rect()->SetAnchoredPosition(at);
        made.push_back(node);
        return *node;
    }
    // Only stores the tip's data; a tap on the node shows it.
    TipOperate& Holder(Vector2 at, const std::string& title) {
        auto* tip = Node(at).Add<TipOperate>();
        tip->UpdateTipData(TipType::Text, title, "");
        return *tip;
    }
    static void Point(Vector2 at, bool pressed) {
        // Half the root's size turns a place counted from the middle into one counted from the
        // corner. The frame after it takes the input in, so each call is one step of a gesture.
        Input::PlayPointer(0, Interface::Root()->Rect()->Size() / 2.0f + at, pressed);
        Run(1);
    }
    static void Tap(Vector2 at) {
        Point(at, true);
        Point(at, false);
    }
    static Rect Panel() {
        return UIManager::GetUI<UITips>()->object->Find("BaseObjTransform")->Rect()->ScreenRect();
    }
    static bool IsMasked() {
        return UIManager::GetUI<UITipsBackGround>()->object->Find("TipMaskObj")->IsShown();
    }

    // A test may destroy a node itself; its Ref is empty then, and the destructor skips it.
    std::vector<Ref<Object>> made;
};

TEST_F(Tips, AreAsWideAsTheirLongestText) {
    // The six Chinese characters take 18 bytes in UTF-8 but come out narrower than ten letters, so
    // the width can't go by bytes.
    const std::pair<std::string, float> cases[] = {
        {"four", 100}, {"five5", 160}, {"農地上的小麥", 160}, {"eight888", 200}, {"ten letter", 252}};
    for (const auto& [text, width] : cases) {
        UITips::ShowTip(TipType::Text, &Node({0, 0}), text, "");
        const Object* title = UIManager::GetUI<UITips>()->object->FindDeep("Title");
        EXPECT_EQ(title->Rect()->Size().x, width) << text;
    }
}

TEST_F(Tips, LieAboveTheirTargetWithinTheScreen) {
    const Vector2 screen = Interface::Root()->Rect()->Size(), half = screen / 2.0f;
    const auto show = [&](Vector2 at) {
        UITips::ShowTip(TipType::Text, &Node(at), "A title", "and a content");
        return Panel();
    };
    Rect panel = show({100, 0});
    EXPECT_NEAR(panel.x + panel.width / 2, half.x + 100, 0.01);
    // 25 is half the height of the target and 10 the gap above it.
    EXPECT_NEAR(panel.y, half.y + 25 + 10, 0.01);
    // The target's middle is 40 from the right edge, too near for a centred panel, which is pushed
    // left until it ends at the edge. The next case is the same on the left.
    panel = show({half.x - 40, 0});
    EXPECT_NEAR(panel.x + panel.width, screen.x, 0.01);
    EXPECT_NEAR(show({40 - half.x, 0}).x, 0, 0.01);
    // Above the target 60 - 25 - 10 = 25 are left, too few for the panel, so it is pushed down
    // until its top meets the screen's.
    panel = show({0, half.y - 60});
    EXPECT_NEAR(panel.y + panel.height, screen.y, 0.01);
}

TEST_F(Tips, AreMovedOnceAndOnlyTheirOwnHolderRefreshesThem) {
    TipOperate& holder = Holder({0, 0}, "one");
    TipOperate& other = Holder({100, 0}, "other");
    // The offset is used up by the next showing: the second tap finds the panel 30 and 5 back at
    // its usual place.
    holder.UpdateTipOffset({30, 5, 0});
    Tap({0, 0});
    const Rect moved = Panel();
    UITips::CloseTip();
    Run(6);
    Tap({0, 0});
    EXPECT_NEAR(Panel().x, moved.x - 30, 0.01);
    EXPECT_NEAR(Panel().y, moved.y - 5, 0.01);
    // New data alone doesn't change a tip that is open. The other holder's refresh leaves it too,
    // since the tip isn't that holder's; only the call on the holder that opened it brings the new
    // title.
    holder.UpdateTipData(TipType::Text, "two", "");
    other.UpdateTipDataForLoop();
    EXPECT_EQ(TextsOf<UITips>(), Texts{"one"});
    holder.UpdateTipDataForLoop();
    EXPECT_EQ(TextsOf<UITips>(), Texts{"two"});
    holder.object->Destroy();
    Run(2);
    EXPECT_FALSE(UITips::Instance()->GetNowShowTipObject());
}

TEST_F(Tips, ATouchElsewhereClosesThemAndStillActs) {
    Holder({0, 0}, "one");
    Holder({100, 0}, "two");
    int clicks = 0;
    auto* button = Node({200, 0}).Add<Button>();
    button->click.Add({this, [&] { ++clicks; }});
    Object& popUp = Node({0, 200});

    Tap({0, 0});
    EXPECT_TRUE(IsMasked());
    Tap({100, 0});
    EXPECT_EQ(TextsOf<UITips>(), Texts{"two"});
    EXPECT_TRUE(IsMasked());
    // Pressing already closes the tip, while the click comes with the release. So the same touch
    // must be passed on to the button at both steps, and the mask must be gone after it.
    Point({200, 0}, true);
    EXPECT_FALSE(UIManager::IsShow<UITips>());
    Point({200, 0}, false);
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(IsMasked());
    Tap({200, 0});
    EXPECT_EQ(clicks, 2) << "a quick second tap is for the button, too";

    Tap({0, 0});
    // The mask can be given a further object, which is then hidden together with the tip by the
    // next touch or back key.
    UITipsBackGround::UpdateTipMaskObj(true, &popUp);
    Tap({-300, -300});  // nothing lies there
    EXPECT_FALSE(UIManager::IsShow<UITips>() || IsMasked() || popUp.IsShown());
    EXPECT_EQ(clicks, 2);
}

TEST_F(Tips, TheBackKeyClosesThemBeforeItLeavesTheGame) {
    const auto pressBack = [] {
        Input::PlayKey("escape", true);
        Run(1);
        Input::PlayKey("escape", false);
        Run(1);
    };
    // Each press takes away one thing: first the tip, then the pop-up. Only the third finds
    // neither and brings up the question.
    Object& popUp = Node({0, 200});
    Holder({0, 0}, "one");
    Tap({0, 0});
    pressBack();
    UITipsBackGround::UpdateTipMaskObj(true, &popUp);
    pressBack();
    EXPECT_FALSE(UIManager::IsShow<UITips>() || popUp.IsShown());
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
    pressBack();
    EXPECT_TRUE(UIManager::IsShow<UIHint>());
}

TEST_F(Tips, AListUnderThemCanBePulled) {
    Holder({0, 0}, "one");
    Object& list = Node({300, 0}, {100, 100});
    auto* content = Object::Create("content", &list)->GetOrAdd<UIRect>();
    // The content is 400 high in a view of 100, so there is something to scroll.
    content->SetSize({100, 400});
    list.Add<ScrollView>();
    Run(1);
    Tap({0, 0});
    const float before = content->ScreenRect().y;
    // The press closes the tip, and the same finger must then pull the list in the two steps of 20
    // that follow.
    Point({300, 0}, true);
    Point({300, 20}, true);
    Point({300, 40}, true);
    Point({300, 40}, false);
    EXPECT_FALSE(UIManager::IsShow<UITips>() || IsMasked());
    EXPECT_NE(content->ScreenRect().y, before);

    Tap({0, 0});
    const float pulled = content->ScreenRect().y;
    // Pointer -1 only hovers over the list, without a press, so that the wheel has something
    // beneath it to turn.
    Input::PlayPointer(-1, Interface::Root()->Rect()->Size() / 2.0f + Vector2(300, 0), false);
    Input::PlayWheel({0, -1});
    Run(1);
    EXPECT_FALSE(UIManager::IsShow<UITips>() || IsMasked());
    EXPECT_NE(content->ScreenRect().y, pulled) << "by the wheel, too";

    Tap({0, 0});
    Point({-300, 0}, true);
    Point({-300, 60}, true);  // nothing there can be pulled
    EXPECT_FALSE(UIManager::IsShow<UITips>() || IsMasked());
    Point({-300, 60}, false);
}

/// Like the world beneath the windows: whoever is let go before the end doesn't turn.
struct Turned : Component, TakesPointerDown, TakesPointerUp, TakesDrag {
    void PointerDown(PointerEvent&) override { isHeld = true; }
    void PointerUp(PointerEvent&) override { isHeld = false; }
    // Adds 1 while held and 0 otherwise, so a release sent too early shows as missing turns.
    void Drag(PointerEvent&) override { turns += isHeld; }
    bool isHeld = false;
    int turns = 0;
};

TEST_F(Tips, ADragBeneathThemGoesOn) {
    Holder({0, 0}, "one");
    auto* world = Node({300, 0}, {200, 200}).Add<Turned>();
    Tap({0, 0});
    for (const float moved : {0, 20, 40, 60})
        Point({300 + moved, 0}, true);
    // The first of the four points is the press; the moves to 20, 40 and 60 count one each.
    EXPECT_EQ(world->turns, 3);
    Point({360, 0}, false);
    EXPECT_FALSE(world->isHeld || IsMasked());
}

TEST_F(Tips, SayWhatThereIsToKnow) {
    Object* target = &Node({0, 0});
    // A plain function pointer takes only lambdas without captures, so the target is handed on as
    // an argument.
    const auto texts = [](void (*show)(Object*), Object* target) {
        show(target);
        return TextsOf<UITips>();
    };
    // The title is left out, and a count that is given adds a line of its own, even when it is 0.
    EXPECT_EQ(texts([](Object* at) { UITips::ShowTip(TipType::Text_OnlyContent, at, "a", "b", 0); }, target),
              (Texts{"b", "Owned: 0"}));
    EXPECT_EQ(texts([](Object* at) { UITips::ShowTip(TipType::Text_OnlyTitle, at, "a", "b"); }, target),
              Texts{"a"});
    EXPECT_EQ(texts([](Object* at) { UITips::ShowTip(TipType::Text_ItemPKey, at, 15001001); }, target),
              (Texts{"Wheat seeds", "They grow anywhere."}));
    EXPECT_EQ(texts([](Object* at) { UITips::ShowTipReward(TipType::Reward, at, 1, ""); }, target),
              (Texts{"Coins", "200", "Berry pie", "1"}));
    // With the new row, reward 1 is 20 coins and nothing else; the text passed along follows as
    // the last line.
    SetTable<RewardList>("Pkey,RewardType01,RewardId01,RewardItemQuant01\n1,3,0,20\n");
    EXPECT_EQ(texts([](Object* at) { UITips::ShowTipReward(TipType::Reward, at, 1, "soon"); }, target),
              (Texts{"Coins", "20", "soon"}));
}

TEST_F(Tips, TreasureBoxesShowTheirDrops) {
    SetTable<Itemlist>(
        "Pkey,ItemName,TransformType,Variable01\n"
        "1,1701001,8,1\n2,1701002,8,2\n3,1705003,1,1\n4,1705003,8,9\n");
    // Box 1 names drop group 1 twice and group 3, which has no drops: the two drops of group 1 are
    // listed once, with 4 and 6.
    SetTable<TreasureboxList>(
        "Pkey,TreasueboxType,TreasureboxGroup,DropGroup01,DropGroup02,DropGroup03,TreasureBoxTips\n"
        "1,2,1,1,1,3,1715002\n2,3,2,1,0,0,1715002\n");
    SetTable<DropList>(
        "Pkey,DropGroupId,DropItemId,DropCount\n1,1,15000002,4\n2,2,15000002,5\n3,1,15000003,6\n");
    const auto open = [](std::int32_t item) {
        // A window that is shown already doesn't take new arguments, so it is closed before each
        // open.
        UIManager::CloseUI<UITreasureBoxTips>();
        UIManager::OpenUI<UITreasureBoxTips>(item);
        Run();
        return TextsOf<UITreasureBoxTips>();
    };
    EXPECT_EQ(open(15000001),
              (Texts{"Wheat seeds", "Something nice is in it.", "Carrot seeds", "4", "Berry pie", "6"}));
    // Each fails in its own way: a box of type 3, an item of another TransformType, a box 9 that
    // isn't in the table, and an item without a row.
    for (const std::int32_t other : {15000002, 15000003, 15000004, 15000005})
        EXPECT_EQ(open(other), Texts()) << other;
}

}  // namespace
