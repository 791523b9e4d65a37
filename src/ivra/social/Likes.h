#pragma once

#include <cstdint>

namespace likes {

/// What somebody has received in all, the player too; 0 for nobody.
std::uint32_t TotalOf(std::uint32_t player);
/// A guest of the player's village leaves one, once a day.
void Leave(std::uint32_t guest);

}  // namespace likes
