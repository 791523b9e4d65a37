#include "engine/core/time/Steps.h"

#include <chrono>

#include <benchmark/benchmark.h>

namespace {

struct Opened : Component {
    void Update() override = 0;
};
struct Counting : Opened {
    void Update() override { ++count; }
    int count = 0;
};
// A second kind, so that the compiler can't tell which function a call will reach.
struct Falling : Opened {
    void Update() override { --count; }
    int count = 0;
};

/// One update step of so many components; `ratio` is the time against a plain loop of the same virtual calls.
void Update(benchmark::State& state) {
    Object* parent = Object::Create("parent");
    std::vector<Opened*> components;
    for (int i = 0; i < state.range(0); ++i)
        components.push_back(Object::Create("child", parent)->Add<Counting>());
    components.push_back(Object::Create("child", parent)->Add<Falling>());
    Steps::StartAll();
    Steps::Update(UpdateStage::Usual);

    using Seconds = std::chrono::duration<double>;
    Seconds stepped{}, looped{};
    for (auto _ : state) {
        const auto begin = std::chrono::steady_clock::now();
        Steps::Update(UpdateStage::Usual);
        const auto middle = std::chrono::steady_clock::now();
        for (Opened* component : components)
            component->Update();
        stepped += middle - begin;
        looped += std::chrono::steady_clock::now() - middle;
    }
    state.counters["ratio"] = stepped / looped;
    parent->Destroy();
    Steps::DestroyDoomed();
}
BENCHMARK(Update)->Arg(10000);

}  // namespace
