#pragma once

#include <cstdint>

#include "protocol/records/PlayerRecords.h"

namespace ZORProtocol {

/// Asks how a player looks; `OnAvatarChanged` tells it.
void Q_Avatar(std::uint32_t playerId);
/// A new player begins with these.
void Q_CreateRole(const Protocol::Data::PlayerLooks& looks);

}  // namespace ZORProtocol
