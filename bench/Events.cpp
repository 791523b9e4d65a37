/*
 * Times ZOREvent::Raise against a plain loop over std::function objects that call the same
 * listener, and counts heap allocations meanwhile. The replaced global operators feed one
 * program-wide counter, and the benchmark takes its difference around the loop. Registration and
 * the filling of the vector come first, so neither is in the times or the count.
 */
#include <chrono>
#include <cstdlib>
#include <functional>
#include <new>

#include <benchmark/benchmark.h>

#include "events/ZOREvent.h"

// Counts what is allocated, to show that a raise allocates nothing.
static std::size_t allocations = 0;

// The default array form of new ends up here too. Memory comes from malloc, so both forms of
// delete below have to be replaced with it and use free.
[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

namespace {

struct OnBench {
    int value = 1;
};

struct Listener : Tracked {
    void Hear(const OnBench& event) { benchmark::DoNotOptimize(sum += event.value); }
    long sum = 0;
};

/// Seconds that so many runs take.
template <class Run>
double Measure(int times, Run run) {
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i)
        run();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

/// Raises to so many handlers; `ratio` is the time against as many calls of a `std::function`.
void Raise(benchmark::State& state) {
    constexpr int times = 10000;
    Listener listener;
    std::vector<std::function<void(const OnBench&)>> functions;
    for (int i = 0; i < state.range(0); ++i) {
        ZOREvent::Register<OnBench>(&listener, &Listener::Hear);
        functions.emplace_back([&listener](const OnBench& event) { listener.Hear(event); });
    }
    // Lets the address of the functions escape, so that the compiler can't see through the calls
    // in the loop below.
    benchmark::DoNotOptimize(functions.data());
    double raised = 0, called = 0;
    const std::size_t before = allocations;
    for (auto _ : state) {
        raised += Measure(times, [] { ZOREvent::Raise(OnBench{}); });
        called += Measure(times, [&] {
            const OnBench event;
            for (const auto& function : functions)
                function(event);
        });
    }
    state.counters["allocations"] = static_cast<double>(allocations - before);
    state.counters["ratio"] = raised / called;
    // Time of one raise to all handlers: 0.02 s over 100 iterations is 0.02 * 1e9 / (10,000 * 100)
    // = 20 ns.
    state.counters["ns_raise"] = raised * 1e9 / (times * static_cast<double>(state.iterations()));
}
BENCHMARK(Raise)->Arg(1)->Arg(8);

}  // namespace
