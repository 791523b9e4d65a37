/*
 * Reads and writes the exchange flags through cached native calls on the singleton, flags crossing
 * as integers.
 */
#include "shop/exchange/ExchangeManager.h"

COMPONENT(ExchangeManager);

bool ExchangeManager::GetFlag(std::int32_t pkey, std::int32_t index) {
    return GetFlagC::Ask(_instance(), pkey, index) != 0;
}

void ExchangeManager::SetFlag(std::int32_t pkey, std::int32_t index, bool b) {
    SetFlagC::Do(_instance(), pkey, index, b);
}
