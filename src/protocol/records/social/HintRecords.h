#pragma once

#include <array>

#include "native/Packed.h"
#include "protocol/Constant.h"
#include "protocol/ErrorId.h"

// What the server tells of another player who isn't there.

namespace Protocol {

enum class ePlayerHintType : std::uint8_t {
    None,
    HelpOrder  // how many orders they need help with
};

}  // namespace Protocol

namespace Protocol::Data {

struct HintData {
    ePlayerHintType Type{};
    std::uint32_t Value = 0;
};
static_assert(PackedSize<HintData> == 5);

}  // namespace Protocol::Data

namespace Protocol::Outer::Hint {

struct A_PlayerHint {
    eErrorId ErrorId{};
    std::uint32_t TargetPlayerId = 0;
    std::array<Data::HintData, Constant::cPlayerHintTypeMaxSize> HintDatas{};
};
static_assert(PackedSize<A_PlayerHint> == 168);

}  // namespace Protocol::Outer::Hint
