#pragma once

#include <cstdint>

#include "protocol/enums/QuestCondition.h"

namespace quests {

/// Whether the player has that row of `QuestList` behind them.
bool IsDone(std::int32_t quest);

/// The player did something that a quest may count: so often, or so many of it. `key` names what it was, as
/// `QuestList.ConditionParam01` does. A kind that has an `Any` beside it counts for that as well: tell only
/// the more exact one.
void Did(Protocol::eQuestCondition what, std::int32_t key = 0, std::int64_t amount = 1);

}  // namespace quests
