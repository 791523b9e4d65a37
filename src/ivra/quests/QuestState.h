#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "data/rows/QuestsRows.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/quests/QuestDataType.h"
#include "protocol/records/QuestRecords.h"

// For the rules of quests only.

namespace quests {

using Protocol::Data::QuestData;

struct State {
    std::array<std::uint64_t, 64> flags{};  // by `QuestList.QuestFlag`, the lowest bit first
    std::vector<QuestData> held;            // the oldest first
    std::uint64_t day = 0;                  // whose tasks these are
    std::uint64_t boxes = 0;                // taken today
    std::uint32_t nextTask = 0;             // the place in `QuestDaily` where tomorrow's tasks begin
    std::int32_t untold = 0;                // the chapter whose villager has yet to tell of it; not kept
};
State& TheState();

inline eQuestDataType TypeOf(const QuestList& quest) {
    return static_cast<eQuestDataType>(quest.Type);
}
bool HasFlag(std::int32_t flag);
void SetFlag(std::int32_t flag, bool value);

QuestData* Find(std::int32_t quest);
/// Why the player can't take it on now.
Protocol::eErrorId WhyNotStart(const QuestList* quest);
/// The player has it from now on; the client is told.
void Start(const QuestList& quest);
void Drop(std::int32_t quest);
/// It is complete.
void Reach(std::int32_t quest);
/// The story goes on by itself: its first chapter, then what each one leads to, which was told with the
/// thanks.
void GoOn();
/// At each entry. Where the story has got longer since its last chapter, nobody has told of the next one: it
/// waits until the player asks.
void LookForUntold();

}  // namespace quests
