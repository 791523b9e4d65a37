#pragma once

#include <cstdint>
#include <optional>

#include "data/rows/QuestsRows.h"
#include "protocol/enums/QuestCondition.h"

/// What quests ask for. Some count what the player does from then on, others look at what is there.
namespace conditions {

/// How much of it is needed.
std::uint32_t TargetOf(const QuestList& quest);

/// Whether a deed counts for the quest.
bool Counts(const QuestList& quest, Protocol::eQuestCondition what, std::int32_t key);

/// What is there now; none for a condition that counts deeds.
std::optional<std::int64_t> Standing(const QuestList& quest);

}  // namespace conditions
