/*
 * Measures two structures that should do little work for a small change: a scroll list that reuses
 * its items and a tree of badges that passes a change upwards. Both are built and settled before
 * the timed loop, and both report an error if the result is wrong.
 */
#include <benchmark/benchmark.h>

#include "engine/Frame.h"
#include "engine/assets/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/graphics/Text.h"
#include "ui/badges/RedPointManager.h"
#include "ui/lists/InfiniteScrollBase.h"

namespace {

// The hidden thing is the pattern given to Initial, and its one text child is what the callback
// fills through Child(0). The box of 500 has room for five things of 100 each way.
constexpr const char* shelf = R"({"interface": true, "box": [500, 500], "scroll": "vertical", "nodes": [
    {"components": {"InfiniteScrollVertical": {"m_instantateCount": 35, "m_rowCount": 5}}, "nodes": [
        {"name": "thing", "hidden": true, "box": [100, 100], "image": "ui/slot", "nodes": [{"text": ""}]}]}]})";

/// A whole frame in which a list of 10,000 entries scrolls on by one line of five. It makes no object.
void ScrollingALongList(benchmark::State& state) {
    Object* view = Template::Read(shelf, "shelf")->Make(Interface::Root());
    auto* list = view->GetBelow<InfiniteScrollVertical>();
    list->Initial(
        {list, [](int index, Object& item) { item.Child(0)->Get<Text>()->SetText(std::to_string(index)); }},
        10'000, view->FindDeep("thing"));
    Frame::Run(0.02, false);
    const int made = list->object->ChildCount();
    int first = 0;
    for (auto _ : state) {
        // Stays below 9,900, so 100 entries or more follow the first one. After 9,895 it returns
        // to 0, which makes one long jump back in 1,980 passes.
        first = (first + 5) % 9'900;
        list->JumpToData(first);
        Frame::Run(0.02, false);
        benchmark::DoNotOptimize(&Interface::Paint());
    }
    if (list->object->ChildCount() != made) state.SkipWithError("it made items");
    view->Destroy();
}
BENCHMARK(ScrollingALongList)->Unit(benchmark::kMicrosecond);

/// One leaf changes below five levels, each with so many badges side by side: the time is the same.
void ChangingABadge(benchmark::State& state) {
    auto& manager = *RedPointManager::Instance();
    manager.Reset();
    const auto make = [] { return std::make_shared<RedPointBase>(RedPointRule::Sum, 0, 0); };
    const RedPoint top = make();
    RedPoint leaf = top;
    for (int level = 0; level < 5; ++level) {
        // Only the last badge made on a level gets children, so the tree has one deep path: with
        // 100 a level it holds 501 badges, and the leaf is five below the top.
        const RedPoint above = leaf;
        for (int id = 0; id < state.range(0); ++id)
            above->AddRefRedPoint(id, leaf = make());
    }
    // Works off the changes that building the tree has queued, so they don't fall into the first
    // timed pass.
    while (manager.GetChRedPointsCount() > 0)
        manager.ProcessChangedRedPoints();
    for (auto _ : state) {
        leaf->SetStatus(!leaf->GetStatus());
        while (manager.GetChRedPointsCount() > 0)
            manager.ProcessChangedRedPoints();
        // The leaf is the only badge ever switched, so the sum at the top has to equal it.
        if (top->GetStatus() != leaf->GetStatus()) state.SkipWithError("the top doesn't follow");
    }
    manager.Reset();
}
BENCHMARK(ChangingABadge)->Arg(1)->Arg(100)->Arg(10'000);

}  // namespace
