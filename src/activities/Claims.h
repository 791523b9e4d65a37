#pragma once

#include <cstdint>

#include "engine/core/life/Callback.h"
#include "engine/math/Vector.h"

/// Rewards that the player claims by a button. They are rows of `RewardList`.
namespace Claims {

/// Whether there is room for what it brings. Else the player is told, and may ask for a larger warehouse:
/// `leave` makes way for that.
bool CheckStorageSizeEnough(std::int32_t reward, const Callback<void()>& leave);

/// All of it flies from a place in the interface to where it is counted.
void Fly(std::int32_t reward, const Vector3& from, bool isSameTime);

}  // namespace Claims
