#pragma once

#include <cstdint>

namespace ZORProtocol {

/// The way to the big map: asks which of its regions are open. The screen is locked meanwhile. The answer
/// leads there, or the player is told that the map is closed. False when nothing was asked.
bool Q_QueryWorldList();
/// The same to a cell of the region that the player is in, in place of where they come from.
bool Q_QueryWorldList(std::uint32_t cell);

}  // namespace ZORProtocol

/// The cell that the map is to show first, told once; 0 for where the player comes from.
std::uint32_t TakeWishedCell();
