#pragma once

#include <cstdint>

#include "common/enums/EnumList.h"

// Kinds of resources, and of rewards. `ResType` has them all; the others are parts of it with the same
// numbers: what a shop can price in, the same without the premium cash, and what is neither money nor a
// thing.
#define ENUM_LIST "data/resources/ResTypes.inc"
#include "common/enums/EnumTypes.inc"
