#pragma once

#include <cstdint>

#include "common/enums/EnumList.h"

// Kinds of money, of storage and of bonuses.

namespace Protocol {
#define ENUM_LIST "protocol/enums/ProtocolEnums.inc"
#include "common/enums/EnumTypes.inc"
}  // namespace Protocol

#define ENUM_LIST "protocol/enums/BuffTypes.inc"
#include "common/enums/EnumTypes.inc"
