#pragma once

namespace ZORProtocol {

/// The way to the big map: asks which of its regions are open. The screen is locked meanwhile. The answer
/// leads there, or the player is told that the map is closed. False when nothing was asked.
bool Q_QueryWorldList();

}  // namespace ZORProtocol
