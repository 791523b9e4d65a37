#pragma once

#include <cstdint>

/// The player's tools, by their full keys in `ToolBarFunctionList`.
enum class ToolFuncType : std::int32_t {
    none,
    format = 26000001,  // a plough
    planting,
    harvest,
    watering,
    felling,
    mining,
    removeFormated,
    collect,
    guestHarvest,
    guestWatering
};
