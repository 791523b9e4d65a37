// All buildings that stand, and what is asked of them together.

#include "data/GameDataManager.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"

namespace {

// Holds the buildings by id in one map that is made on first use and never freed, so it outlasts
// all of them. Buildings enter and leave it themselves, and the lookups walk it, passing over
// entries whose building is gone.
auto& Pool() {
    static auto& pool = *new std::map<std::uint64_t, Ref<Building>>;
    return pool;
}

std::vector<Building*> All(const std::function<bool(const Building&)>& isWanted) {
    std::vector<Building*> found;
    for (const auto& [id, building] : Pool())
        if (building && isWanted(*building)) found.push_back(building);
    return found;
}

}  // namespace

const std::map<std::uint64_t, Ref<Building>>& Building::BuildingPool() {
    return Pool();
}

void Building::EnterPool() {
    // Id 0 stays out; a newer building with the same id takes over the entry.
    if (BuildingID != 0) Pool()[BuildingID] = this;
}

void Building::LeavePool() {
    const auto place = Pool().find(BuildingID);
    if (place != Pool().end() && !place->second) Pool().erase(place);  // another may bear the id by now
}

Building* Building::GetBuildingByID(std::uint64_t id) {
    // Null both for an unknown id and for an entry whose building has gone.
    const auto place = Pool().find(id);
    return place == Pool().end() ? nullptr : place->second.Get();
}

std::vector<Building*> Building::GetBuildingByPkey(std::int32_t pkey) {
    return All([&](const Building& building) { return building.BuildingPkey == pkey; });
}

std::vector<Building*> Building::GetBuildingByLevelGroup(std::int32_t group) {
    return All([&](const Building& building) {
        const auto row = building.Row();
        return row && row->LevelGroup == group;
    });
}

std::vector<Building*> Building::GetBuildingByBuildingType(eBuildingType type) {
    return All([&](const Building& building) { return building.BuildingType == type; });
}

// Asks the table, not the buildings that stand; a group without rows gives 0.
std::int32_t Building::GetMaxLevelByGroup(std::int32_t group) {
    std::int32_t highest = 0;
    GameDataManager::LoopTableEX<BuildingListList>([&](const BuildingListList& row) {
        if (row.LevelGroup == group) highest = std::max(highest, row.Level);
    });
    return highest;
}

// The map is ordered by id, so where two buildings cover the cell, the lower id wins.
// `withoutFocus` looks past the focused ones to what lies beneath them.
Building* Building::FindGridPointHitBuilding(std::int32_t x, std::int32_t y, bool withoutFocus) {
    for (const auto& [id, building] : Pool()) {
        if (!building || !CheckGridPointHitBuilding(*building, x, y)) continue;
        const Domain* land = building->Parent();
        if (withoutFocus && land && land->Focus().IsFocusBuilding(building)) continue;
        return building;
    }
    return nullptr;
}
