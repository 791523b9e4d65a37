#pragma once

#include <cstdint>

#include "common/EnumList.h"

namespace Protocol {
#define ENUM_LIST "player/PlayerEnums.inc"
#include "common/EnumTypes.inc"
}  // namespace Protocol
