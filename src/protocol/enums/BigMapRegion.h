#pragma once

#include <cstdint>

/// Where things lie on the big map. Cells count from 1, 800 to a row and 800 rows to a region; sixteen by
/// sixteen areas have their own weather.
namespace BigMapRegion {

inline constexpr std::int32_t width = 800, areaWidth = 50;

/// The area of a place: its row id in `MapAreaLayout`.
constexpr std::int32_t GetAreaKey(std::int32_t x, std::int32_t z) {
    return x % width / areaWidth + z % width / areaWidth * (width / areaWidth) + 1;
}
/// The area of a cell.
constexpr std::int32_t AreaOfGrid(std::uint32_t grid) {
    return GetAreaKey(static_cast<std::int32_t>((grid - 1) % width),
                      static_cast<std::int32_t>((grid - 1) / width));
}

}  // namespace BigMapRegion
