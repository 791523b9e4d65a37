#pragma once

#include "native/Packed.h"

namespace Protocol::Outer::Refresh {

/// One flag of a set: what is unlocked, or the quests that were done.
struct RefreshUnlockFlag {
    std::uint16_t Id = 0;
    Bool8 value;
};
static_assert(PackedSize<RefreshUnlockFlag> == 3);

}  // namespace Protocol::Outer::Refresh
