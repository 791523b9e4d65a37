#pragma once

#include <cstdint>

#include "protocol/records/MeishiRecords.h"

/// What is in the way of inviting a player to be a friend: 0 for nothing, or the text that tells it.
std::int32_t WhyNotInvite(const Protocol::Outer::Meishi::MeishiSocial& card);

namespace ZORProtocol {

/// Invites a player to be a friend. The answer tells the player how that went.
void Request_Q_Invite(std::uint32_t playerId);
/// Puts a player on the black list. When that is done, `OnInfoBlackUpdate` comes.
void Request_Q_BlackAdd(std::uint32_t playerId);

}  // namespace ZORProtocol
