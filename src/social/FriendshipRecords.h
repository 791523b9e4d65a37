#pragma once

#include "native/Packed.h"

// Help that guests give in a village.

namespace Protocol {

enum class eHelpActionType : std::uint8_t { None, Harvest, Watering, Fishing, Collect, Gacha, Max };

}  // namespace Protocol

namespace Protocol::Data {

struct sHelpActionNumInfo {
    eHelpActionType Type{};
    std::uint8_t LaveNum = 0;  // actions left
};
static_assert(PackedSize<sHelpActionNumInfo> == 2);

}  // namespace Protocol::Data

namespace Protocol::Outer::Friendship {

struct A_QueryHelpActionNum {
    std::array<Data::sHelpActionNumInfo, 5> HelpActionNum{};
    std::uint64_t NextResetTime = 0;  // server time in seconds
};
static_assert(PackedSize<A_QueryHelpActionNum> == 18);

}  // namespace Protocol::Outer::Friendship
