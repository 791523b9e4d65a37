/*
 * Keeps animals and houses in two lists that point at each other: a house's slots hold animal ids,
 * and an animal holds its house's id. MoveIn and MoveOut change both sides together. Nothing ticks
 * here: a product is there once the server time reaches FinishOf, which is the end time less the
 * time saved. BeginAnew sets these times and Hasten adds to the time saved.
 */
#include "ivra/farm/animals/Animals.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Buildings.h"
#include "protocol/enums/BuildingType.h"

namespace animals {
namespace {

struct State {
    std::vector<House> houses;
    std::vector<AnimalData> all;
    std::int32_t lastId = 0;
};
State state;

const ::state::Part keptAnimals(
    "animals",
    [] {
        return Json{{"lastId", state.lastId}, {"houses", ToJson(state.houses)}, {"all", ToJson(state.all)}};
    },
    [](const Json& json) {
        // Starts from an empty state, so loading replaces the animals rather than adding to them.
        state = {};
        FromJson(json, "lastId", state.lastId);
        FromJson(json, "houses", state.houses);
        FromJson(json, "all", state.all);
        for (AnimalData& animal : state.all)
            servertime::MoveAlong(animal.ProduceBeginTime, animal.ProduceEndTime);
    });

}  // namespace

// Enters a house with two open slots when it is first asked for. That can move the list, so don't
// keep a House pointer across a call for another building.
House* FindHouse(std::uint64_t building) {
    const UpdateBuilding* stands = buildings::Find(building);
    const auto* row = stands && buildings::IsInUse(*stands) ? buildings::RowOf(*stands) : nullptr;
    if (!row || eBuildingType{row->BuildingType} != eBuildingType::AnimalHouse) return nullptr;
    const auto found = std::ranges::find(state.houses, building, &House::building);
    if (found != state.houses.end()) return &*found;
    constexpr std::int32_t freeSlots = 2;
    return &state.houses.emplace_back(House{building, freeSlots, {}});
}

std::vector<AnimalData>& All() {
    return state.all;
}

AnimalData* Find(std::int32_t id) {
    const auto found = std::ranges::find(state.all, id, &AnimalData::AnimalId);
    // Id 0 stands for an empty slot and never finds an animal.
    return id == 0 || found == state.all.end() ? nullptr : &*found;
}

bool IsInhabited(std::uint64_t building) {
    return std::ranges::find(state.all, building, &AnimalData::LiveHouseId) != state.all.end();
}

std::int32_t MoveIn(House& house, std::int32_t kind) {
    const auto* row = tables::Find<AnimalList>(kind);
    // Only open slots are searched; the clamp keeps the range within the array whatever `slots`
    // says.
    const auto open = static_cast<std::size_t>(std::clamp<std::int32_t>(house.slots, 0, house.in.size()));
    const auto slot = std::find(house.in.begin(), house.in.begin() + open, 0);
    if (!row || slot == house.in.begin() + open) return 0;
    // May move the list, which makes earlier AnimalData pointers invalid.
    AnimalData& animal = state.all.emplace_back();
    animal.PkeyAnimal = row->Pkey;
    // Counts up before use, so ids start at 1 and 0 stays free for empty slots.
    animal.AnimalId = *slot = ++state.lastId;
    animal.OwnerId = TheProfile().data.PlayerId;
    animal.RemainHarvestNum = std::max(row->HarvestNum, 1);
    animal.LiveHouseId = house.building;
    BeginAnew(animal);
    constexpr std::uint64_t settlingIn = 3000;
    // Both times shift by 3 seconds, so the ripening takes as long as ever.
    animal.ProduceBeginTime += settlingIn;
    animal.ProduceEndTime += settlingIn;
    return animal.AnimalId;
}

void BeginAnew(AnimalData& animal) {
    const auto* row = tables::Find<AnimalList>(animal.PkeyAnimal);
    const std::int32_t seconds = row ? std::max(row->RipeTime, 0) : 0;
    animal.ProduceBeginTime = servertime::Now();
    animal.ProduceEndTime = animal.ProduceBeginTime + static_cast<std::uint64_t>(seconds) * 1000;
    // FinishOf subtracts this, so time saved on the last product would shorten the next one.
    animal.ProduceSpeedUpDuration = 0;
    ::state::Changed();
}

void Hasten(AnimalData& animal, std::uint64_t by) {
    const std::uint64_t now = servertime::Now(), finish = FinishOf(animal);
    if (finish <= now) return;
    // Capped at what is left: with 10000 ms to go, a card of 60000 adds 10000. The finish is never
    // set before now.
    animal.ProduceSpeedUpDuration += std::min(by, finish - now);
    ::state::Changed();
}

void MoveOut(std::int32_t id) {
    for (House& house : state.houses)
        std::ranges::replace(house.in, id, 0);
    // Closes the gap in the list, so pointers to animals may be invalid afterwards.
    std::erase_if(state.all, [=](const AnimalData& animal) { return animal.AnimalId == id; });
    ::state::Changed();
}

}  // namespace animals
