#pragma once

#include <cstdint>

#include "protocol/enums/quests/QuestCondition.h"

struct QuestList;

/// What the player does, told where it happens to all that count it:
///
///     deeds::Did(eQuestCondition::Harvest, row->HarvestItem);
///
///     static const deeds::Counter counter(&CountForGuild);
namespace deeds {

/// So often, or so many of it. `key` names what it was, as `QuestList.ConditionParam01` does. A kind that has
/// an `Any` beside it counts for that as well: tell only the more exact one.
void Did(Protocol::eQuestCondition what, std::int32_t key = 0, std::int64_t amount = 1);

/// Whether a deed counts for whoever asks for `wanted`, and for those of one `wantedKey` where the kind names
/// something.
bool Counts(Protocol::eQuestCondition wanted, std::int32_t wantedKey, Protocol::eQuestCondition what,
            std::int32_t key);

/// How much a quest asks for, and whether a deed counts for it: for all who set quests, the guild too.
std::uint32_t Needed(const QuestList& quest);
bool Counts(const QuestList& quest, Protocol::eQuestCondition what, std::int32_t key);

struct Counter {
    using Count = void (*)(Protocol::eQuestCondition what, std::int32_t key, std::int64_t amount);
    explicit Counter(Count count);
};

}  // namespace deeds
