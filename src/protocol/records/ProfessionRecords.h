#pragma once

#include "native/Packed.h"

/// How far the player is in a profession.
struct sProfessionInfo {
    std::uint8_t Type = 0;
    std::uint32_t Level = 0;
    std::uint32_t Exp = 0;
};
static_assert(PackedSize<sProfessionInfo> == 9);
