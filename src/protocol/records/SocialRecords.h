#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

namespace Protocol::Outer::Social {

/// Whether a player has the asking one on the black list.
struct A_CheckBlack {
    eErrorId Result{};
    std::uint32_t Unused = 0;
    std::uint8_t IsBlack = 0;  // 1: the asking player isn't welcome
};
static_assert(PackedSize<A_CheckBlack> == 9);

}  // namespace Protocol::Outer::Social
