#pragma once

#include <cstdint>

#include "common/EnumList.h"

// Kinds of money, of storage and of bonuses.

namespace Protocol {
#define ENUM_LIST "player/ProtocolEnums.inc"
#include "common/EnumTypes.inc"
}  // namespace Protocol

#define ENUM_LIST "player/BuffTypes.inc"
#include "common/EnumTypes.inc"
