/*
 * Times MessageTable::Dispatch with 600 registered ids against the least work that could replace
 * it, a memcpy into a record and one std::function call. Handlers are registered before the loop
 * and removed after it, because both record types use the same ids.
 */
#include <chrono>
#include <cstring>
#include <functional>

#include <benchmark/benchmark.h>

#include "protocol/records/PlayerRecords.h"
#include "session/MessageTable.h"

namespace {

/// Seconds that so many runs take.
template <class Run>
double Measure(int times, Run run) {
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i)
        run();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

/// Dispatches a record among many handlers; `ratio` is the time against its copy and the call of a
/// `std::function`.
template <class Record>
void Dispatch(benchmark::State& state) {
    constexpr int times = 10000, first = 5001, last = 5600;
    // Ids 5001 to 5600 inclusive make 600 handlers. The plus sign turns each lambda into a plain
    // function pointer.
    for (int message = first; message <= last; ++message)
        MessageTable::On(
            message, +[](const Record& record) { benchmark::DoNotOptimize(&record); });
    // Zeros will do, as the handlers only take the record's address and never look at its values.
    std::array<std::byte, PackedSize<Record>> bytes{};
    std::function<void(const Record&)> function = [](const Record& record) {
        benchmark::DoNotOptimize(&record);
    };
    benchmark::DoNotOptimize(function);
    double dispatched = 0, copied = 0;
    for (auto _ : state) {
        // Sends the highest id, registered last, so a search from the front would show its full
        // cost.
        dispatched += Measure(times, [&] { MessageTable::Dispatch(last, bytes.data()); });
        copied += Measure(times, [&] {
            Record record;
            std::memcpy(static_cast<void*>(&record), bytes.data(), bytes.size());
            function(record);
        });
    }
    for (int message = first; message <= last; ++message)
        MessageTable::Off(message);
    state.counters["ratio"] = dispatched / copied;
    state.counters["ns_dispatch"] = dispatched * 1e9 / (times * static_cast<double>(state.iterations()));
}
BENCHMARK(Dispatch<ItemData>);
BENCHMARK(Dispatch<Protocol::Data::PlayerLooks>);

}  // namespace
