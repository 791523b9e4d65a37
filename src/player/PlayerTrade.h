#pragma once

#include <cstdint>

/// How the player trades on the big map: `PlayerData::Of<PlayerTrade>()`.
class PlayerTrade {
public:
    // How often a day trade points can be looked into, and teleports be used
    std::int32_t TradeInfoUseMaxNum = 0, CurrentTradeInfoUseNum = 0;
    std::int32_t TradeTeleportUseMaxNum = 0, CurrentTradeTeleportUseNum = 0;

    void Init();
};
