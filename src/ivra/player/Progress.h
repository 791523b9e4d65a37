#pragma once

#include <cstdint>

// What the player gets better at, and energy, which comes back with time. Each change is told and kept.

/// By `eProfessionType`.
namespace professions {
/// 0 for one that the player hasn't.
std::uint32_t Level(std::int32_t type);
void AddExp(std::int32_t type, std::uint32_t amount);
}  // namespace professions

/// By full key of the tool.
namespace tools {
std::int32_t Level(std::int32_t tool);
void SetLevel(std::int32_t tool, std::int32_t level);
}  // namespace tools

/// Steps of `UnlockResourseList`.
namespace unlocks {
/// 0 is no step, and so never in the way.
bool Has(std::int32_t step);
}  // namespace unlocks

/// Rows of `QuestList`. The room of the quests answers.
namespace quests {
/// Whether the player has it behind them.
bool IsDone(std::int32_t quest);
}  // namespace quests

namespace actionpoints {
/// Also more than time restores.
void Add(std::int32_t points);
/// False, and nothing changes, when there aren't so many.
bool Pay(std::int32_t points);
}  // namespace actionpoints

/// The VIP standing. The room of the shop answers.
namespace vip {
std::uint32_t Level();
}  // namespace vip

/// Bonuses by `eBuffType`, in the type's own scale; 0 takes one away. The client asks for them when its VIP
/// level changes.
namespace buffs {
void Set(std::int32_t type, std::int32_t value);
std::int32_t Value(std::int32_t type);
}  // namespace buffs
