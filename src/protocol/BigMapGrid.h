#pragma once

#include "protocol/Constant.h"

/// Where things lie on the big map, for the client and the game library alike. A region has 800 rows of 800
/// cells, counted from 1 along x, then z: 0 is no cell. Sixteen by sixteen areas have their own ground, lock
/// and weather.
namespace BigMapGrid {

inline constexpr std::int32_t width = Protocol::Constant::cBigMapTotalW,
                              areaWidth = Protocol::Constant::cBigMapAreaWGrid,
                              areasInARow = Protocol::Constant::cBigMapWArea;

/// The area of a place: its row id in `MapAreaLayout`, 1 to 256.
constexpr std::int32_t GetAreaKey(std::int32_t x, std::int32_t z) {
    return x % width / areaWidth + z % width / areaWidth * areasInARow + 1;
}
/// The cell of a place, wherever its region lies.
constexpr std::uint32_t GridAt(std::int32_t x, std::int32_t z) {
    return static_cast<std::uint32_t>(x % width + z % width * width + 1);
}
/// The place of a cell in its region.
constexpr std::int32_t XOf(std::uint32_t grid) {
    return static_cast<std::int32_t>((grid - 1) % width);
}
constexpr std::int32_t ZOf(std::uint32_t grid) {
    return static_cast<std::int32_t>((grid - 1) / width);
}

/// The area of a cell.
constexpr std::int32_t AreaOfGrid(std::uint32_t grid) {
    return GetAreaKey(XOf(grid), ZOf(grid));
}

}  // namespace BigMapGrid
