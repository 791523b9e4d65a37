#pragma once

#include <array>
#include <cstdint>

#include "common/enums/EnumList.h"
#include "native/Packed.h"
#include "protocol/ErrorId.h"

/// What is done of an exchange: one of the wanted things handed in, or its own thing taken.
#define ENUM_LIST "protocol/enums/ExchangePosition.inc"
#include "common/enums/EnumTypes.inc"

namespace Protocol::Outer::Exchange {

/// What the player has exchanged. Only the game library reads them.
using FlagWords = std::array<std::int32_t, 24>;

struct A_GetFlags {
    eErrorId Result{};
    FlagWords FlagData{};
};
static_assert(PackedSize<A_GetFlags> == 100);

struct A_Exchange {
    eErrorId Result{};
    std::int32_t PKeyExchange = 0;
    eExchangePosition ExchangePosition{};
    FlagWords FlagData{};
};
static_assert(PackedSize<A_Exchange> == 105);

}  // namespace Protocol::Outer::Exchange
