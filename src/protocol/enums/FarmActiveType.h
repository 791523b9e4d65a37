#pragma once

#include <cstdint>

/// What is done on a plot.
enum class FarmActiveType : std::int32_t {
    none,
    reclamation,
    sowseeds,
    reap,
    watering,
    Fertilizer,
    RemoveFarm,
    GuestHarvest,
    GuestWatering
};
