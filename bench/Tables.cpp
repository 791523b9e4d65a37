/*
 * Replaces the item table with 100,000 generated rows and times loading it, finding rows by key
 * and walking over it, with an unordered_map of copied rows for comparison. The benchmarks share
 * one Things object, made by the first that asks for it, outside its timed loop.
 */
#include <random>
#include <unordered_map>

#include <benchmark/benchmark.h>
#include <fmt/core.h>

#include "LoadTables.h"
#include "data/rows/ItemsRows.h"
#include "native/Read.h"
#include "native/TNativeStruct.h"

namespace {

constexpr int rowCount = 100'000;

/// All tables of the game, with 100,000 things in place of the few.
class Things {
public:
    // The game's own tables come first, then Load puts the generated text in place of one of them.
    // Row 7 reads 7,1700007,1710007,Icon/thing_7,3,99,16000001, where 3 is 7 % 4.
    Things() {
        LoadTables();
        _file = "Pkey,ItemName,ItemDesc,ItemIcon,ItemTab,ItemMaxStack,ItemBuyPriceId\n";
        for (int i = 1; i <= rowCount; ++i)
            _file +=
                fmt::format("{},{},{},Icon/thing_{},{},99,16000001\n", i, 1700000 + i, 1710000 + i, i, i % 4);
        Load();
    }
    void Load() const {
        GameDataManager::_instance()->DoNativeFunction("SetupTable", std::int32_t{15},
                                                       NString::CreateNString("Itemlist"),
                                                       NArray::CreateNArray<char>(_file));
        NativeManager::ClearStringBuffer();
    }
    static const Things& Loaded() {
        // Made with new and never deleted, so no destructor runs at program exit.
        static const Things& things = *new Things;
        return things;
    }

private:
    std::string _file;
};

/// Keys in no order, as the game asks for them.
std::vector<std::int32_t> SomeKeys(int among) {
    // The fixed seed gives both lookup benchmarks the same keys for the same argument. With 100
    // they lie between 15,000,001 and 15,000,100, so the 1,024 keys repeat often; with 100,000
    // they are spread over the whole table. The argument must not exceed rowCount, or keys without
    // a row come up.
    std::mt19937 random(1);
    std::vector<std::int32_t> keys(1024);
    for (auto& key : keys)
        key = 15'000'001 + static_cast<std::int32_t>(random() % among);
    return keys;
}

void LoadRows(benchmark::State& state) {
    const Things& things = Things::Loaded();
    for (auto _ : state)
        things.Load();
}
BENCHMARK(LoadRows)->Name("Tables/load 100,000 rows")->Unit(benchmark::kMillisecond)->Iterations(5);

void FindInMap(benchmark::State& state) {
    Things::Loaded();
    std::unordered_map<std::int32_t, Itemlist> map;
    GameDataManager::LoopTable<Itemlist>([&](const Itemlist& row) { map[row.Pkey] = row; });
    const auto keys = SomeKeys(static_cast<int>(state.range(0)));
    std::size_t i = 0;
    for (auto _ : state) {
        Itemlist row = map.find(keys[i++ % keys.size()])->second;
        benchmark::DoNotOptimize(row);
    }
}
BENCHMARK(FindInMap)->Name("Tables/unordered_map, find and copy")->Arg(100)->Arg(rowCount);

void FindRow(benchmark::State& state) {
    Things::Loaded();
    const auto keys = SomeKeys(static_cast<int>(state.range(0)));
    std::size_t i = 0;
    for (auto _ : state) {
        auto row = GameDataManager::GetData<Itemlist>(keys[i++ % keys.size()], Key::Full);
        benchmark::DoNotOptimize(row);
    }
}
BENCHMARK(FindRow)->Name("Tables/row through the bridge")->Arg(100)->Arg(rowCount);

void WalkRows(benchmark::State& state) {
    Things::Loaded();
    for (auto _ : state) {
        std::int64_t sum = 0;
        // Adding up one field makes the walk read from each row.
        GameDataManager::LoopTable<Itemlist>([&](const Itemlist& row) { sum += row.ItemTab; });
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(WalkRows)->Name("Tables/walk over 100,000 rows")->Unit(benchmark::kMillisecond);

}  // namespace
