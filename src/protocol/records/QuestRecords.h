#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/quests/QuestCondition.h"

namespace Protocol {

enum class eQuestUpdate : std::uint32_t { Add, Del };

namespace Data {

struct QuestData {
    std::int32_t PKeyQuest = 0;
    std::uint32_t Current = 0;  // how far it is
    std::uint32_t Target = 0;

    bool IsComplete() const { return Current >= Target; }
};
static_assert(PackedSize<QuestData> == 12);

/// What the client has seen itself: the player talks to somebody, or stands at a place. The numbers are those
/// of the quest's row.
struct QuestConditionData {
    eQuestCondition Type = eQuestCondition::None;
    std::int32_t Param1 = 0, Param2 = 0, Param3 = 0;
};
static_assert(PackedSize<QuestConditionData> == 16);

}  // namespace Data

/// The boxes of the day, which count from 0.
namespace Outer::DailyReward {

struct Q_DailyReward {
    std::uint16_t FlagId = 0;
};
static_assert(PackedSize<Q_DailyReward> == 2);

struct A_DailyReward {
    eErrorId ErrorId{};
    std::uint16_t FlagId = 0;
};
static_assert(PackedSize<A_DailyReward> == 6);

}  // namespace Outer::DailyReward
}  // namespace Protocol
