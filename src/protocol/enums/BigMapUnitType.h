#pragma once

#include <cstdint>

/// What stands on a cell of the big map.
enum class eBigMapUnitType : std::uint8_t { None, Dungeon, Trade, Empty, Guild, City, Village, DynTrade };
