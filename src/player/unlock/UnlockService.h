#pragma once

#include <cstdint>

struct NArray;
struct UnlockResourseList;

/// What is unlocked and what can be. Keys are those of `UnlockResourseList`; steps that follow each other
/// make a chain.
namespace UnlockService {

bool IsUnlock(std::int32_t unlockPKey);
/// The first step of a chain that isn't unlocked yet; 0 when all are.
std::int32_t GetNowUnlockProgress(std::int32_t firstPKey);
/// Whether all of a chain is unlocked.
bool IsUnlockProgressMax(std::int32_t firstPKey);

/// Whether the player has the level, the quest, the coins and the items that a step asks for.
bool IsReachUnlockConditions(std::int32_t unlockPKey);
/// Only the level and the quest.
bool checkCanUnLock(const UnlockResourseList& step);
/// An item's key and a count, as a column holds them.
bool IsEnoughItem(const NArray& item);

}  // namespace UnlockService
