#pragma once

#include <cstdint>

struct WeatherAbout;

namespace weather {

/// Today's in an area of the big map; null without any.
const WeatherAbout* At(std::int32_t area);

}  // namespace weather
