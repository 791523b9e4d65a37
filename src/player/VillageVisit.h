#pragma once

#include <cstdint>

/// Leads the player into somebody's village, unless its owner has them on the black list; then the player is
/// told. Each way into another player's village begins here. `OnEnterVilliageOtherProcess` tells that they
/// are on their way: windows close then.
void CheckBeforeEnterVillage(std::uint32_t targetID, std::uint32_t village);

namespace ZORProtocol {

/// Whether that player has the own one on the black list.
void Request_Q_CheckBlack(std::uint32_t targetPlayerID);

}  // namespace ZORProtocol
