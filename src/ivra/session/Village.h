#pragma once

#include <cstdint>

/// The village that the player is in: their own at first, or somebody else's.
namespace village {

/// Its owner.
std::uint32_t Host();
bool IsHome();
/// The domain of its farm.
std::uint64_t Farm();
/// Its cell on the big map.
std::uint32_t Grid();

/// Somebody comes to see the player's village.
void Receive(std::uint32_t visitor);

}  // namespace village
