#pragma once

#include <cstdint>

struct SceneList;

/// The village that the player is in: their own at first, or somebody else's. In a dungeon it is none: owner
/// and farm are 0 then.
namespace village {

/// Its owner.
std::uint32_t Host();
bool IsHome();
/// It is somebody else's.
bool IsGuest();
/// The domain of its farm.
std::uint64_t Farm();
/// Its cell on the big map.
std::uint32_t Grid();

/// What it looks like: the country around it. Null when the tables know none.
const SceneList* Scene();

/// Somebody comes to see the player's village.
void Receive(std::uint32_t visitor);

}  // namespace village
