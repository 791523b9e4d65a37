#pragma once

#include <cstdint>

#include "common/enums/EnumList.h"

// Chat channels, pages of friends, changes of the mail box and of requests for help, leaderboards, what
// name cards are asked for.
#define ENUM_LIST "protocol/enums/SocialEnums.inc"
#include "common/enums/EnumTypes.inc"
