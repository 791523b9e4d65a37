#pragma once

#include <cstdint>

#include "engine/core/life/Callback.h"

class Object;

/// Rewards that the player claims by a button. They are rows of `RewardList`.
namespace Claims {

/// Whether there is room for what it brings. Else the player is told, and may ask for a larger warehouse:
/// `leave` makes way for that.
bool CheckStorageSizeEnough(std::int32_t reward, const Callback<void()>& leave);

/// All of it flies from a node of the interface to where it is counted.
void Fly(std::int32_t reward, const Object& from, bool isSameTime);

}  // namespace Claims
