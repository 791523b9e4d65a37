#pragma once

#include "native/Packed.h"

/// Asks for the weather of a map area.
struct WeatherAreaData {
    static constexpr int packing = 8;
    std::int32_t AreaID = 0;  // row id in `MapAreaLayout`
    NPtr WeatherDatePtr;      // the answer: a `WeatherAbout` row, or null
};
static_assert(PackedSize<WeatherAreaData> == 16);
