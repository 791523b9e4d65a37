#pragma once

#include <cstdint>

#include "common/enums/EnumList.h"

// What stands on a cell of the big map.
#define ENUM_LIST "protocol/enums/BigMapUnitTypes.inc"
#include "common/enums/EnumTypes.inc"

/// How much of the big map is seen, from far to near: `Protocol::Constant::cBigMapViewWH` has the cells.
enum class eBigMapViewScale : std::uint8_t { None, Level_4, Level_3, Level_2, Level_1 };
