/*
 * Keeps how often the player may still buy trade news and teleport today. `Init` reads the daily
 * limits, and the end of a day copies them into the current counts, so `Init` has to come first or
 * the day begins with 0.
 */
#include "player/caravans/PlayerTrade.h"

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"

PLAYER_PART(PlayerTrade);

namespace {
// A missing row is logged and counts as 0, so nothing is allowed then.
std::int32_t Limit(std::int32_t variable) {
    constexpr std::int32_t missing = -1;
    const std::int32_t limit = GameDataManager::GetVariableInteger(variable, missing);
    if (limit != missing) return limit;
    Log::Error("VariableIntegerint has no row {}", variable);
    return 0;
}

void BeginDay(const OnDayOver&) {
    auto& trade = PlayerData::Of<PlayerTrade>();
    trade.CurrentTradeInfoUseNum = trade.TradeInfoUseMaxNum;
    trade.CurrentTradeTeleportUseNum = trade.TradeTeleportUseMaxNum;
    trade.TradeUseInfoOpenStrongholds.clear();  // news hold until midnight
    ZOREvent::Raise(OnTradeUseInfoSuccessed{});
}
const RegEvent listeners[] = {&BeginDay};
}  // namespace

void PlayerTrade::Init() {
    TradeInfoUseMaxNum = Limit(67);
    TradeTeleportUseMaxNum = Limit(69);
}
