#pragma once

#include <cstdint>

namespace ZORProtocol {

/// Asks how a player looks; `OnAvatarChanged` tells it.
void Q_Avatar(std::uint32_t playerId);

}  // namespace ZORProtocol
