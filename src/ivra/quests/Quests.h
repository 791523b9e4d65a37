#pragma once

#include <cstdint>

namespace quests {

/// Whether the player has that row of `QuestList` behind them. There are no quests yet, so none is.
inline bool IsDone(std::int32_t /*quest*/) {
    return false;
}

}  // namespace quests
