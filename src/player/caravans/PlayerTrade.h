#pragma once

#include <cstdint>
#include <vector>

/// How the player trades on the big map: `PlayerData::Of<PlayerTrade>()`.
class PlayerTrade {
public:
    // How often a day news of trade points can be bought and teleports be used, and how often that is left
    // today
    std::int32_t TradeInfoUseMaxNum = 0, CurrentTradeInfoUseNum = 0;
    std::int32_t TradeTeleportUseMaxNum = 0, CurrentTradeTeleportUseNum = 0;
    /// Of which the player has news: full keys of `MapAreaStronghold`.
    std::vector<std::int32_t> TradeUseInfoOpenStrongholds;

    void UpdateUseInfoNum(std::uint8_t num) { CurrentTradeInfoUseNum = num; }
    void UpdateTeleportNum(std::uint8_t num) { CurrentTradeTeleportUseNum = num; }

    void Init();
};
