#pragma once

namespace ZORProtocol {

/// Asks for the regions of the big map; the answer leads there. There is no big map yet: the player is told
/// so, and nothing was asked.
bool Q_QueryWorldList();

}  // namespace ZORProtocol
