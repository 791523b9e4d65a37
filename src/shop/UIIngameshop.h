#pragma once

#include <cstdint>

#include "protocol/enums/InGameShopType.h"

/// The shop where real money buys. There is no window yet, and so the player is told.
class UIIngameshop {
public:
    /// At a page, and there at one offer.
    static void OpenAt(eInGameShopType page, std::int32_t shopInfo);
};
