/*
 * Measures the running world without drawing: whole frames of a village, a farm and a set of
 * buildings, then single searches for neighbours and for paths. Each scene is built first and
 * frames run until the assets are no longer busy, so loading stays out of the timed loops. Village
 * serves three of the benchmarks, while the farm and the buildings set up their own domain. Each
 * scene is destroyed at the end, followed by one more frame.
 */
#include "world/World.h"

#include <chrono>
#include <random>

#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "LoadTables.h"
#include "common/steps/SkipFrameManager.h"
#include "data/LoadFileManager.h"
#include "engine/assets/Assets.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "world/PathFindComponent.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/BlockEntityManager.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

/// A village of 160 by 160 units with 200 trees where everybody is on the way somewhere.
class Village {
public:
    // The order matters: entities are added and their assets awaited, then the ground with its
    // trees is loaded, and only then does everybody set off, so that the first paths already know
    // the trees.
    explicit Village(bool players) {
        LoadTables();
        LoadFileManager::set_IsDownloadFinish(true);
        _top = Object::Create("village");
        auto* world = _top->Add<World>();
        entities = _top->Add<BlockEntityManager>();
        entities->Init(6, 20);
        for (int id = 1; id <= 200; ++id)
            players ? AddPlayer(id) : AddVillager(id);
        // Runs a frame before the first question, so that loads which start in a frame are seen as
        // well.
        do {
            Frame::Run(0.1, false);
        } while (Assets::IsBusy());
        std::string ground = "0";
        for (int tree = 0; tree < 200; ++tree) {
            const Vector3 place = Somewhere();
            ground += fmt::format("\nround {} {} 0.6", place.x, place.z);
        }
        world->DoNativeFunction("LoadHeightData", NArray::CreateNArray<char>(ground));
        for (const auto& [id, entity] : entities->entities())
            Walk(static_cast<BlockEntity&>(*entity));
    }
    ~Village() {
        _top->Destroy();
        Frame::Run(0.1, false);
    }

    // x and z lie between -80 and 80, which gives the 160 by 160 units. Each call moves the
    // generator on; as its seed is fixed, a village starts out the same in every run.
    Vector3 Somewhere() {
        std::uniform_real_distribution<float> place(-80, 80);
        return {place(_random), 0, place(_random)};
    }

    BlockEntityManager* entities;

private:
    void AddPlayer(int id) {
        auto* player = entities->AddEntity<PlayerEntity>(id, "");
        // Alternates between the two values: even ids get 1, odd ids get 2.
        player->LoadFromGender(1 + id % 2);
        player->CalculateAttribute();
        player->SetPosition(Somewhere());
    }
    void AddVillager(int id) {
        auto* villager = entities->AddEntity<BlockEntity>(id, "");
        villager->Load("models/Person");
        villager->fightAttribute.moveSpeed = 4;
        villager->SetPosition(Somewhere());
    }
    // The callback starts the next walk to a new random place, so entities keep moving for as long
    // as the benchmark runs. It captures this, so the Village has to outlive the walks.
    void Walk(BlockEntity& entity) {
        entity.pathFind()->MovePath(Somewhere(), 0.5f, false,
                                    {_top.Get(), [this](BlockEntity& there) { Walk(there); }}, true);
    }

    Ref<Object> _top;
    std::mt19937 _random{1};
};

/// A frame of the village without drawing. `range(0)`: 0 villagers, 1 players, who have many parts.
void VillageFrame(benchmark::State& state) {
    Village village(state.range(0) == 1);
    for (auto _ : state)
        Frame::Run(1.0 / 60, false);
    // Counted after the timed loop, to show with the result how many were really on the way.
    int moving = 0;
    for (const auto& [id, entity] : village.entities->entities())
        moving += static_cast<BlockEntity&>(*entity).IsMoving();
    state.counters["moving"] = moving;
}
BENCHMARK(VillageFrame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// The same of a farm with so many plots in all stages.
void FarmFrame(benchmark::State& state) {
    LoadTables();
    LoadFileManager::set_IsDownloadFinish(true);
    const Ref<Object> top = Object::Create("farm");
    top->Add<SkipFrameManager>()->Init(2);
    auto* domain = top->Add<Domain>();
    // The same 1 that UpdateFarmData gets below as its first argument.
    domain->_DomainID = 1;
    auto& farm = PlayerData::Of<FarmlandData>();
    const std::uint64_t now = TimeComponent::GetServerTime();
    for (std::uint64_t id = 1; id <= static_cast<std::uint64_t>(state.range(0)); ++id) {
        // Spreads the plots over 20 starting times. Plot 5 begins 300,000 before now and its last
        // value lies 300,000 ahead; for plot 15 that value is already 300,000 in the past. With
        // 400 plots, half have reached or passed it.
        const std::uint64_t begin = now - id % 20 * 60'000;
        farm.UpdateFarmData(1, {1,
                                id,
                                {},
                                static_cast<std::int32_t>(30'000'001 + id % 8),
                                ePlantState::Grow,
                                begin,
                                begin + 600'000});
    }
    do {
        Frame::Run(0.1, false);
    } while (Assets::IsBusy());
    // Two more seconds of game time let the scene settle before the measurement.
    for (int frame = 0; frame < 20; ++frame)
        Frame::Run(0.1, false);
    for (auto _ : state)
        Frame::Run(1.0 / 60, false);
    // The plots live in the shared PlayerData, not below top, so destroying the scene wouldn't
    // remove them for the next run.
    PlayerData::Reset();
    top->Destroy();
    Frame::Run(0.1, false);
}
BENCHMARK(FarmFrame)->Arg(0)->Arg(400)->Unit(benchmark::kMicrosecond);

/// The same of a farm with so many buildings: 300 of them may take 0.3 ms.
void BuildingsFrame(benchmark::State& state) {
    LoadTables();
    LoadFileManager::set_IsDownloadFinish(true);
    const Ref<Object> top = Object::Create("farm");
    auto* domain = top->Add<Domain>();
    domain->_DomainID = 1;
    domain->_width = domain->_height = 80;
    constexpr std::array kinds{40000301, 40000207, 40000701, 40000201, 40000203, 40000211, 40000213};
    const auto count = static_cast<std::uint64_t>(state.range(0));
    for (std::uint64_t id = 1; id <= count; ++id) {
        UpdateBuilding building;
        building.DomainObjectId = 1000 + id;
        // Goes round the seven kinds: building 1 gets the second, building 7 the first. With 300
        // buildings each kind comes 42 or 43 times.
        building.PKeyBuilding = kinds[id % kinds.size()];
        domain->CreateBuilding(building);
    }
    using Milliseconds = std::chrono::duration<double, std::milli>;
    double longest = 0;
    do {
        const auto begin = std::chrono::steady_clock::now();
        Frame::Run(0.1, false);
        // Keeps the slowest frame while buildings arrive, a hitch that an average would hide.
        longest = std::max(longest, Milliseconds(std::chrono::steady_clock::now() - begin).count());
    } while (Assets::IsBusy());
    std::int32_t place = 0;
    domain->LoopBuilding([&](Building& building) {
        // Twenty to a line, 4 apart, with the last value going round 0 to 3. Place 43 gives 12, 8
        // and 3. The 300th building lands at 76, 56, still within the 80 by 80 set above.
        building.SetTransformCS(place % 20 * 4, place / 20 * 4, place % 4);
        ++place;
    });
    for (int frame = 0; frame < 20; ++frame)
        Frame::Run(0.1, false);
    for (auto _ : state)
        Frame::Run(1.0 / 60, false);
    // The number of buildings the loop really visited, not the number asked for.
    state.counters["standing"] = place;
    state.counters["longest ms while they come"] = longest;
    top->Destroy();
    Frame::Run(0.1, false);
}
BENCHMARK(BuildingsFrame)->Arg(0)->Arg(300)->Unit(benchmark::kMicrosecond);

/// Who is within five units of a place, among 200.
void WhoIsNear(benchmark::State& state) {
    Village village(false);
    int offered = 0;
    // No frame runs in this loop, so the villagers stand still between searches. Drawing the
    // random place is part of the time.
    for (auto _ : state)
        village.entities->FindEntity(village.Somewhere(), 5, [&](BlockEntity&) {
            ++offered;
            return false;
        });
    // Divided by the iterations, this is the mean number of entities handed to the callback in one
    // search.
    state.counters["offered"] = benchmark::Counter(offered, benchmark::Counter::kAvgIterations);
}
BENCHMARK(WhoIsNear);

/// Finding one around the trees.
void Way(benchmark::State& state) {
    Village village(false);
    auto* path = Object::Create("walker")->Add<PathFindComponent>();
    int found = 0;
    for (auto _ : state)
        found += path->Trace(village.Somewhere(), village.Somewhere());
    state.counters["found"] = benchmark::Counter(found, benchmark::Counter::kAvgIterations);
    // The walker isn't below the village's object, so it has to be destroyed separately. The frame
    // in the Village destructor comes after this.
    path->object->Destroy();
}
BENCHMARK(Way)->Unit(benchmark::kMicrosecond);

}  // namespace
