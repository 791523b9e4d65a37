/*
 * Builds one fixed tree of layouts and pictures under the interface root and times its layout and
 * paint in three cases: nothing changed, the window moved, and the window switched off and on. The
 * constructor already runs one frame, so the first layout of the new tree stays out of the times.
 */
#include <benchmark/benchmark.h>

#include "engine/core/time/Steps.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/LineLayout.h"

namespace {

// A fixed size and an empty Paint keep the cost of real content out of the measurement.
struct Plain : Graphic {
    void Paint(Painter&) override {}
    Vector2 PreferredSize(float) const override { return {20, 20}; }
};

/// A column of 50 rows with 19 pictures each: 1,000 nodes below the window.
class Window {
public:
    Window() : _window(Object::Create("window", Interface::Root())) {
        _window->Add<UIRect>()->SetSize({1000, 700});
        _window->Add<ColumnLayout>();
        for (int i = 0; i < 50; ++i) {
            Object* row = Object::Create("row", _window);
            row->Add<UIRect>();
            row->Add<RowLayout>()->SetGap(2);
            for (int k = 0; k < 19; ++k) {
                Object* picture = Object::Create("picture", row);
                picture->Add<UIRect>();
                picture->Add<Plain>();
            }
        }
        Frame();
    }
    ~Window() {
        // No whole frame runs in these benchmarks, so the doomed objects are cleared by hand
        // before the next window is built.
        _window->Destroy();
        Steps::DestroyDoomed();
    }
    static void Frame() {
        Interface::Layout();
        benchmark::DoNotOptimize(&Interface::Paint());
    }
    Object& operator*() { return *_window; }

private:
    Object* _window;
};

void StillInterface(benchmark::State& state) {
    Window window;
    for (auto _ : state)
        Window::Frame();
}
BENCHMARK(StillInterface);

// x grows by 1 in each pass, so the position set differs from the one before.
void MovedWindow(benchmark::State& state) {
    Window window;
    float x = 0;
    for (auto _ : state) {
        (*window).Rect()->SetAnchoredPosition({x += 1, 0});
        Window::Frame();
    }
}
BENCHMARK(MovedWindow);

void LayoutOfAll(benchmark::State& state) {
    Window window;
    for (auto _ : state) {
        (*window).SetActive(false);
        (*window).SetActive(true);
        Window::Frame();
    }
}
BENCHMARK(LayoutOfAll);

}  // namespace
