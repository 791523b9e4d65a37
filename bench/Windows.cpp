/*
 * Builds a large window template in code and times closing the window, opening it again, laying it
 * out and painting it. The loop calls layout and paint directly instead of running frames, so
 * other work of a frame isn't counted.
 */
#include <benchmark/benchmark.h>

#include "engine/Frame.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Template.h"
#include "engine/ui/Interface.h"
#include "ui/UIManager.h"

namespace {

struct UIMarket : UIBase {};
COMPONENT(UIMarket);

/// A window of 1,000 nodes: fifty rows of nineteen pictures.
std::shared_ptr<const Template> Market() {
    std::string row = R"({"row": 2, "nodes": [)", rows;
    for (int i = 0; i < 19; ++i)
        row += R"({"image": "ui/coin", "box": [20, 20]},)";
    // Each picture ends in a comma, which JSON doesn't allow after the last one; here the closing
    // bracket overwrites it. The last row's comma is dropped below.
    row.back() = ']';
    for (int i = 0; i < 50; ++i)
        rows += row + "},";
    rows.pop_back();
    return Template::Read(
        R"({"window": "UIMarket", "layer": 3, "nodes": [{"column": 2, "nodes": [)" + rows + "]}]}",
        "UIMarket");
}

/// From the call to the finished list of what is to be drawn.
void OpeningAKeptWindow(benchmark::State& state) {
    Assets::ProvideAsset<Template>("UIMarket/UIMarket", &Market);
    UIManager::OpenUI<UIMarket>();
    // Gives the first opening 1.2 seconds of game time, so that the loop only sees a window that
    // was open before.
    for (int i = 0; i < 12; ++i)
        Frame::Run(0.1, false);
    for (auto _ : state) {
        UIManager::CloseUI<UIMarket>();
        UIManager::OpenUI<UIMarket>();
        Interface::Layout();
        benchmark::DoNotOptimize(&Interface::Paint());
    }
    if (!UIManager::IsShow<UIMarket>()) state.SkipWithError("the window isn't there");
}
BENCHMARK(OpeningAKeptWindow)->Unit(benchmark::kMillisecond);

}  // namespace
