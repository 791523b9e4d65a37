#pragma once

#include <cstdint>

namespace ZORProtocol {

/// Invites a player to be a friend. The answer tells the player how that went.
void Request_Q_Invite(std::uint32_t playerId);
/// Puts a player on the black list. When that is done, `OnInfoBlackUpdate` comes.
void Request_Q_BlackAdd(std::uint32_t playerId);

}  // namespace ZORProtocol
