#pragma once

#include <cstdint>

#include "engine/core/life/Callback.h"

// What the player asks about partners and rides. Getting off is in `world/entities/players/PlayerRide.h`.
namespace ZORProtocol {

/// The player's partners, and all that they rent. Both also come at game entry.
void Request_Q_Partner();
void Q_Rent();
/// How often partners may still be cared for today: the player's partners know it before the callback hears
/// whether it came. The screen is locked meanwhile.
void Request_Q_PartnerCare(Callback<void(bool)> callback);
/// `OnResponse_A_Stroke`.
void Request_Q_Stroke(std::int32_t partnerId);
/// Feeds it one: `OnResponse_A_Gift`.
void Request_Q_Gift(std::int32_t partnerId, std::int32_t itemPKey);

/// Which creature it looks like: a row of `BiologyList`.
void Request_Q_Avatar(std::int32_t partnerId, std::int32_t biologyPKey);
/// It settles in the player's village, or leaves it.
void Request_Q_Settled(std::int32_t partnerId, bool settled);
/// Who has settled in a village; the player's own ones are unknown until the answer comes.
void Request_Q_Colonizer(std::uint32_t playerId);

/// Saddles a ride, and takes the saddle off.
bool Request_Q_Equip(std::int32_t rideGroup);
void Request_Q_UnEquip();
/// Gets on the saddled one.
void Request_Q_Ride();

}  // namespace ZORProtocol
