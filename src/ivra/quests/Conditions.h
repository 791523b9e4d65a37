#pragma once

#include <cstdint>
#include <optional>

#include "data/rows/QuestsRows.h"
#include "protocol/enums/quests/QuestCondition.h"

/// What quests ask for. Some count what the player does from then on (`player/Deeds.h`), others look at what
/// is there.
namespace conditions {

/// What is there now; none for a condition that counts deeds. The key names what it is about.
std::optional<std::int64_t> Standing(Protocol::eQuestCondition condition, std::int32_t key);
std::optional<std::int64_t> Standing(const QuestList& quest);

}  // namespace conditions
