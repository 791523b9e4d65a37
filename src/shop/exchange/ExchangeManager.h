#pragma once

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"

/// What the player has handed in for each exchange. Positions 1 to 4 are the wanted items, 5 is the exchange
/// itself.
class ExchangeManager : public NativeSingleton<ExchangeManager> {
public:
    static bool GetFlag(std::int32_t pkey, std::int32_t index);
    static void SetFlag(std::int32_t pkey, std::int32_t index, bool b);

    // `ExchangeList` key, position, flag
    struct GetFlagC
        : TNativeCacheFunction<ExchangeManager, GetFlagC, std::int32_t, std::int32_t, std::int32_t> {};
    struct SetFlagC
        : TNativeCacheFunction<ExchangeManager, SetFlagC, std::int32_t, std::int32_t, std::int32_t> {};
};
