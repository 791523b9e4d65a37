#pragma once

#include <cstdint>

namespace vip {

/// A level's pack is the player's. Levels and their packs are in `VipList`.
bool HasPack(std::int32_t level);
void GetPack(std::int32_t level);

}  // namespace vip
