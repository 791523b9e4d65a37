#pragma once

#include <cstdint>

/// What a building is for (`BuildingListList.BuildingType`).
enum class eBuildingType : std::int32_t {
    None,
    FarmBuilding,
    Decorative,
    Produce,
    Eco,
    Storage,
    MusicFlower,
    AnimalHouse,
    OrderBuilding,
    TreeOfLife,
    Income,
    Max
};
