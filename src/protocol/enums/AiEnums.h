#pragma once

#include <cstdint>

#include "common/enums/EnumList.h"

// What the commands of creatures say (`AiCmd`).
#define ENUM_LIST "protocol/enums/AiEnums.inc"
#include "common/enums/EnumTypes.inc"
