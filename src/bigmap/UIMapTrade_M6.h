#pragma once

#include <cstdint>

#include "engine/math/Vector.h"

/// Shows a trade point of the big map. There is no window yet: the player is told so.
class UIMapTrade_M6 {
public:
    /// `offset` puts the window to the right edge.
    static void ShowUIMapTrade(Vector3 tradePos, std::uint32_t mapID, bool offset);
};
