#pragma once

#include <cstdint>

#include "protocol/records/PlayerRecords.h"

namespace ZORProtocol {

/// Asks how a player looks; `OnAvatarChanged` tells it.
void Q_Avatar(std::uint32_t playerId);
/// A new player begins with these.
void Q_CreateRole(const Protocol::Data::PlayerLooks& looks);
/// The player wants to look like that.
void Q_AlterAvatar(const Protocol::Data::Avatar& avatar);

/// The server has agreed to what the player's character shows: that is how the player looks from now on.
void AlterAvatar();

}  // namespace ZORProtocol
