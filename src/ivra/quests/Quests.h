#pragma once

#include <cstdint>

namespace quests {

/// Whether the player has that row of `QuestList` behind them.
bool IsDone(std::int32_t quest);

}  // namespace quests
