#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

// Friends, invitations, the black list.

namespace Protocol::Outer::Social {

/// Part of a list of players, as the game library hands it over.
struct SendUIDsInfo {
    NArray PlayIdArray;       // their numbers; null for none
    std::int32_t Finish = 0;  // 1 with the last part
};
static_assert(PackedSize<SendUIDsInfo> == 20);

enum class eListChange : std::uint32_t { Joined, Left };

/// Somebody is on one of the player's lists now, or off it.
struct N_UpdateList {
    eListChange Change{};
    std::uint32_t PlayerId = 0;
};
static_assert(PackedSize<N_UpdateList> == 8);

/// Whether a player has the asking one on the black list.
struct A_CheckBlack {
    eErrorId Result{};
    std::uint32_t Unused = 0;
    std::uint8_t IsBlack = 0;  // 1: the asking player isn't welcome
};
static_assert(PackedSize<A_CheckBlack> == 9);

}  // namespace Protocol::Outer::Social
