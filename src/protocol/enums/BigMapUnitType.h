#pragma once

#include <cstdint>

/// What stands on a cell of the big map.
enum class eBigMapUnitType : std::uint8_t { None, Dungeon, Trade, Empty, Guild, City, Village, DynTrade };

/// How much of the big map is seen, from far to near: `Protocol::Constant::cBigMapViewWH` has the cells.
enum class eBigMapViewScale : std::uint8_t { None, Level_4, Level_3, Level_2, Level_1 };
