/*
 * Times the same native function, LoadC, called on one shared component in two ways: through the
 * raw function table with a hand-packed block, and through the typed wrapper.
 */
#include <cstring>

#include <benchmark/benchmark.h>

#include "native/Ivra.h"
#include "native/NativeManager.h"
#include "world/AiComponent.h"

// A call of the game library with two values may cost three times the bare C call with the same bytes.

namespace {

AiComponent& Callee() {
    // The static runs the lambda on the first call only, so whichever benchmark comes first loads
    // the library and the other reuses the component.
    static AiComponent& callee = [&]() -> AiComponent& {
        Ivra::Load("libivra.so");
        NativeManager::Initial();
        return *Object::Create("callee")->Add<AiComponent>();
    }();
    return callee;
}

void BareCall(benchmark::State& state) {
    NativeHandle twin = Callee()._NativeComponentPtr();
    char block[8] = {};
    // Looked up once outside the loop, so that only the call itself is timed.
    NativeHandle function = Ivra::Call.ComponentDoCacheFunctionBegin(twin, "LoadC", block);
    for (std::int32_t key = 0; auto _ : state) {
        std::int32_t result = 0;
        // The block holds the key in bytes 0 to 3 and the result in bytes 4 to 7; both are read
        // back after the call.
        std::memcpy(block, &++key, 4);
        std::memcpy(block + 4, &result, 4);
        Ivra::Call.ComponentDoCacheFunction(twin, function, block);
        std::memcpy(&key, block, 4);
        std::memcpy(&result, block + 4, 4);
        benchmark::DoNotOptimize(result);
    }
}
BENCHMARK(BareCall);

void CachedCall(benchmark::State& state) {
    AiComponent& callee = Callee();
    for (std::int32_t key = 0; auto _ : state) {
        const auto [sent, result] = AiComponent::LoadC::DoInOut(&callee, ++key, 0);
        benchmark::DoNotOptimize(result);
    }
}
BENCHMARK(CachedCall);

}  // namespace
