#pragma once

#include <cstdint>

#include "common/enums/EnumList.h"
#include "protocol/PktVariableHeader.h"

// The galleon: goods that the player loads cell by cell, for a reward when it leaves.

namespace Protocol::Outer::GalleonOrder {

enum class eGalleonOrderState : std::uint8_t {
    None,     // the player has no galleon
    Doing,    // it is being loaded
    Cooldown  // until the next one
};
inline std::span<const EnumEntry<eGalleonOrderState>> EnumList(eGalleonOrderState) {
    using enum eGalleonOrderState;
    static constexpr EnumEntry<eGalleonOrderState> all[] = {
        {None, "None"}, {Doing, "Doing"}, {Cooldown, "Cooldown"}};
    return all;
}

/// The cells follow.
struct A_QuerySelf {
    eGalleonOrderState State{};
    std::uint64_t NextStateTime = 0;  // server time in seconds
    PktVariableHeader Mission;
};
static_assert(PackedSize<A_QuerySelf> == 13);

struct GalleonOrderMission {
    std::uint8_t IsDone = 0;
    std::int32_t PKeyItem = 0;
    std::uint16_t ItemNum = 0;
};
static_assert(PackedSize<GalleonOrderMission> == 7);

}  // namespace Protocol::Outer::GalleonOrder
