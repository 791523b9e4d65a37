/*
 * Tests lists that reuse their entries by moving the content and checking which indices were
 * filled, in what order, and where they stand. The lists of fixed size report each filled index to
 * the fixture, and reading these notes empties them, so a check covers what happened since the one
 * before. The lists of free heights borrow their items through static delegates, which are set
 * before Init and taken away after Clear. A change of position takes effect when frames are run,
 * so such checks come after Run.
 */
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/UICanvas.h"
#include "ui/Touched.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "ui/lists/UIFreeInfiniteScroll.h"
#include "ui/lists/UIScrollRectItems.h"

namespace {

using Texts = std::vector<std::string>;

struct Lists : TouchTest {
    /// In a view of 330 × 165, with items of 100 × 50.
    template <class List>
    List& MakeList(const std::string& fields, int count) {
        const bool tall = std::is_same_v<List, InfiniteScrollVertical>;
        Object& view =
            Make(R"({"interface": true, "box": [330, 165], "scroll": ")" +
                 std::string(tall ? "vertical" : "horizontal") + R"(", "nodes": [{"components": {")" +
                 std::string(TypeName<List>()) + "\": {" + fields +
                 R"(}}, "nodes": [{"name": "sample", "hidden": true, "box": [100, 50], "image": ""}]}]})");
        List& list = *view.GetBelow<List>();
        // The callback runs within Initial too, so the first entries are already noted when this
        // returns.
        list.Initial({this,
                      [this](int index, Object& item) {
                          shown.push_back({index, &item});
                      }},
                     count, view.FindDeep("sample"));
        return list;
    }
    /// The entries that were shown since the last time.
    std::string Shown() {
        std::string indices;
        // The exchange leaves an empty vector behind, so a second call without scrolling gives an
        // empty string. Indices stand in the order of filling, which shows the direction: "2 1 0"
        // means that the list went back.
        for (const auto& [index, item] : std::exchange(shown, {}))
            indices += (indices.empty() ? "" : " ") + std::to_string(index);
        return indices;
    }
    std::vector<std::pair<int, Object*>> shown;
};

// The view takes three entries to a line, so nine make three lines. From one line to the next it
// is 50 + 5 = 55, from one column to the next 100 + 10 = 110, and the first entry starts at 20, 8.
constexpr const char* usual = R"("m_instantateCount": 9, "m_padding": [10, 5], "m_borader": [20, 8])";

TEST_F(Lists, ItemsLieInLinesAndComeBackAtTheOtherEnd) {
    auto& list = MakeList<InfiniteScrollVertical>(usual, 100);
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8");
    EXPECT_EQ(list.CheckAndGetIndexObj(4)->Rect()->AnchoredPosition(), Vector2(130, -63));
    // 100 entries need 34 lines with 33 gaps between them: 16 + 1700 + 165 = 1881.
    EXPECT_EQ(list.object->Rect()->Size().y, 2 * 8 + 50 * 34 + 5 * 33);
    Run(1);

    list.m_scrollRect->SetOn(false);  // it would spring back
    const auto move = [&](float position) {
        list.object->Rect()->SetAnchoredPosition({0, position});
        Run(1);
        return Shown();
    };
    EXPECT_EQ(move(55), "") << "exactly one line";
    EXPECT_EQ(move(56), "9 10 11");
    EXPECT_EQ(move(54), "2 1 0");
    EXPECT_EQ(move(-1), "-1 -2 -3");
    // Above the start the indices go on below zero, so a callback must cope with them. -1 is the
    // third entry of the line above the first.
    EXPECT_EQ(list.CheckAndGetIndexObj(-1)->Rect()->AnchoredPosition(), Vector2(20 + 220, -8 + 55));
    // The list goes from holding -3 to 5 to holding 3 to 11: 3, 4 and 5 stay as they are, and the
    // other six are filled again.
    EXPECT_EQ(move(56), "6 7 8 9 10 11");

    const int made = list.object->ChildCount();
    list.JumpToData(97);
    Run(1);
    EXPECT_EQ(Shown(), "93 94 95 96 97 98 99 100 101") << "each item once, however far";
    EXPECT_EQ(list.object->ChildCount(), made);
    EXPECT_FALSE(list.CheckAndGetIndexObj(102));
    list.Refresh(95);
    list.Refresh(102);
    EXPECT_EQ(Shown(), "95");
    list.JumpToData(-5);
    Run(1);
    EXPECT_EQ(Shown(), "8 7 6 5 4 3 2 1 0");
}

TEST_F(Lists, ThatWereThrownStandWhereTheyAreSent) {
    auto& list = MakeList<InfiniteScrollVertical>(usual, 100);
    Run(1);
    for (const int line : {0, 5}) {
        Pull({0, -60}, {0, 60});
        Point({0, 60}, false);
        Run(1);
        EXPECT_GT(list.object->Rect()->AnchoredPosition().y, 0);
        // Either call has to end the throw as well. Speed left over would carry the content away
        // from 0 or from 5 × 55 = 275 during the ten frames.
        line == 0 ? list.ResetToBegining() : list.JumpToData(line * 3);
        Run(10);
        EXPECT_EQ(list.object->Rect()->AnchoredPosition().y, line * 55);
    }
}

TEST_F(Lists, AnyNumberOfItemsKeepsItsOrder) {
    auto& list = MakeList<InfiniteScrollVertical>(R"("m_instantateCount": 8)", 100);
    list.JumpToData(30);
    Run(1);
    // Entry 30 begins at 10 × 50 = 500. A line that has just reached the edge is still held, as at
    // 55 in the first test, so the eight entries are 27 to 34, and the last line isn't full.
    for (int index = 27; index < 35; ++index)
        EXPECT_EQ(list.CheckAndGetIndexObj(index)->Rect()->AnchoredPosition(),
                  Vector2(100 * (index % 3), -50 * (index / 3)));
}

TEST_F(Lists, ThatAreShortStandStill) {
    // Three entries are one line of 50 in a view of 165. There is nothing to scroll, so the view
    // is switched off and the line stays in the middle, even after a jump.
    auto& list = MakeList<InfiniteScrollVertical>(R"("m_instantateCount": 9, "m_lessCountEnableType": 2)", 3);
    EXPECT_FALSE(list.m_scrollRect->IsOn());
    Run(1);
    list.JumpToData(0);
    const Vector2 middle = list.m_scrollRect->object->Rect()->ScreenRect().Center();
    EXPECT_NEAR(list.object->Rect()->ScreenRect().Center().y, middle.y, 0.01);
    Shown();
    Run(2);
    EXPECT_EQ(Shown(), "");
    // Ten entries need four lines, 200 high, which is more than the view has.
    list.SetContentSize(10);
    EXPECT_TRUE(list.m_scrollRect->IsOn());
    EXPECT_EQ(log, Texts());
}

TEST_F(Lists, ScrollSideways) {
    auto& list = MakeList<InfiniteScrollHorizontal>(
        R"("m_instantateCount": 8, "m_rowCount": 2, "m_eachPageRowNum": 2, "m_padding": [10, 5], "m_borader": [20, 8])",
        7);
    EXPECT_EQ(list.object->Rect()->SizeDelta().x, 2 * 20 + 110 * 2);
    EXPECT_EQ(list.CheckAndGetIndexObj(3)->Rect()->AnchoredPosition(), Vector2(130, -63));
    Run(1);
    Shown();
    list.m_scrollRect->SetOn(false);
    list.JumpToData(4);
    Run(1);
    EXPECT_EQ(list.object->Rect()->AnchoredPosition().x, -220);
    // At exactly two columns just one has changed sides, so 0 and 1 became 8 and 9, though there
    // are only seven entries.
    EXPECT_EQ(Shown(), "8 9");
}

TEST_F(Lists, WithoutAViewOrASizeStayEmpty) {
    Object& lonely = Node({0, 0}, {100, 100});
    auto* list = lonely.Add<InfiniteScrollVertical>();
    list->Initial({}, 5, &Node({0, 0}, {10, 10}));
    Object& view = Make(
        R"({"interface": true, "scroll": "vertical", "nodes": [{"components": {"InfiniteScrollVertical": {}}}]})");
    list = view.GetBelow<InfiniteScrollVertical>();
    list->Initial({}, 5, &Node({0, 0}, {10, 0}));
    list->SetContentSize(4);
    Run(2);
    EXPECT_EQ(list->object->ChildCount(), 0);
    EXPECT_EQ(log, (Texts{"InfiniteScrollVertical must be placed under a scroll view",
                          "InfiniteScrollVertical: the items of 'Interface/top/file/#0' have no size"}));
}

/// An entry of a free list; its id is its height.
struct Line : IFreeInfiniteScrollItem {
    void SetParent(Object& place) override { object->SetParent(&place); }
    void SetInfo(int dataID) override { id = dataID; }
    float GetHeight() const override { return static_cast<float>(id + more); }
    int id = 0;
    static inline int more = 0;
};

struct FreeLists : TouchTest {
    FreeLists() {
        UIFreeInfiniteScroll::GetItemDelegate = [this](int) {
            ++lent;
            return Object::Create("line", top)->Add<Line>();
        };
        UIFreeInfiniteScroll::RecycleItemDelegate = [this](IFreeInfiniteScrollItem& item) {
            --lent;
            item.object->Destroy();
        };
        list = Make(R"({"interface": true, "box": [200, 100], "scroll": "vertical",
            "components": {"UIFreeInfiniteScroll": {"MaxShowCount": 4}}, "nodes": [{"column": 10}]})")
                   .Get<UIFreeInfiniteScroll>();
        list->Init();
    }
    void TearDown() override {
        // Clear gives the items back through the recycle delegate, so it must come before that is
        // removed. The delegates are static and hold this fixture, so they must not outlive it.
        list->Clear();
        Line::more = 0;
        UIFreeInfiniteScroll::GetItemDelegate = nullptr;
        UIFreeInfiniteScroll::RecycleItemDelegate = nullptr;
        TouchTest::TearDown();
    }
    /// The ids of the entries that hold an item, from the top.
    std::string Live() const {
        std::string ids;
        for (const Line* line : list->object->GetAllBelow<Line>())
            ids += (ids.empty() ? "" : " ") + std::to_string(line->id);
        return ids;
    }
    Ref<UIFreeInfiniteScroll> list;
    int lent = 0;
};

TEST_F(FreeLists, LendItemsToWhatIsNearTheView) {
    for (int id = 10; id < 14; ++id)
        list->AddItem(id, false);
    EXPECT_EQ(Live(), "10 11 12 13");
    for (int id = 14; id < 40; ++id)
        list->AddItem(id, false);
    // Ids are heights: 10 + 11 + 12 + 13 + 14 and four gaps of 10 fill the view of 100 exactly, so
    // later entries get no item.
    EXPECT_EQ(Live(), "10 11 12 13 14");
    EXPECT_EQ(lent, 5);
    Run(1);
    auto* scroll = list->object->Get<ScrollView>();
    scroll->SetPlace({0, 0});
    Run(2);
    // Counted from the lower end, 39, 38 and two gaps take 97, and 37 has the last 3. 36 is held
    // although it is out of sight.
    EXPECT_EQ(Live(), "36 37 38 39");
    list->AddItem(200, true);  // taller than the view
    scroll->SetPlace({0, 1});
    Run(2);
    EXPECT_EQ(Live(), "200 10 11 12 13");

    // Now all lines claim 20 more, but the list takes a new height just for the entry it is told
    // to expand, so the content grows by 20 in all.
    Line::more = 20;
    const float before = scroll->Content()->Size().y;
    EXPECT_EQ(list->ExpandItem(200)->Rect()->Size().y, 220);
    EXPECT_EQ(scroll->Content()->Size().y, before + 20);
    EXPECT_FALSE(list->ExpandItem(39));
    EXPECT_TRUE(list->GetItemRTrans(39));
    list->Clear();
    EXPECT_EQ(lent, 0);
    list->ForceRefreshScroll();
    Run(1);
    EXPECT_EQ(scroll->Content()->object->ChildCount(), 0);
    EXPECT_EQ(log, Texts());
}

TEST_F(TouchTest, AnEntryOutOfSightShowsNothing) {
    Object& view = Make(
        R"({"interface": true, "box": [200, 100], "scroll": "vertical", "nodes": [{"column": 0, "nodes": [
        {"row": 10, "components": {"UIScrollRectBoostItem": {}}, "nodes": [
            {"name": "first", "box": [60, 100]}, {"name": "beside", "box": [60, 100]}]},
        {"box": [200, 100], "image": "", "components": {"UIScrollRectBoostItem": {}}, "nodes": [{"name": "second"}]}]}]})");
    const auto isSeen = [&](const char* part) {
        // The canvas sits on the entry, which is the parent of the named part.
        return view.FindDeep(part)->Parent()->Get<UICanvas>()->IsOn();
    };
    const auto left = [&](const char* part) { return view.FindDeep(part)->Rect()->ScreenRect().x; };
    Run(3);
    EXPECT_TRUE(isSeen("first") && !isSeen("second"));
    EXPECT_EQ(left("beside"), left("first") + 70) << "the parts of a row keep their places";
    view.Get<ScrollView>()->SetPlace({0, 0});
    Run(2);
    EXPECT_TRUE(!isSeen("first") && isSeen("second"));
}

}  // namespace
