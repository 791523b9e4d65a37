#pragma once

#include <cstdint>

#include "protocol/records/social/MeishiRecords.h"

/// What is in the way of inviting a player to be a friend: 0 for nothing, or the text that tells it.
std::int32_t WhyNotInvite(const Protocol::Outer::Meishi::MeishiSocial& card);

/// The answers tell the player how it went. The lists of `PlayerFriends` change when the server says so.
namespace ZORProtocol {

/// The four lists, and from then on each change of them. `OnFinishSubscribe` follows the lists.
void Request_Q_Subscribe();
void Request_Q_Unsubscribe();

void Request_Q_Invite(std::uint32_t targetID);
void Request_Q_InviteAgree(std::uint32_t targetID);
void Request_Q_InviteRefuse(std::uint32_t targetID);
void Request_Q_InviteCancel(std::uint32_t targetID);
void Request_Q_FriendDel(std::uint32_t targetID);
/// Puts a player on the black list. When that is done, `OnInfoBlackUpdate` comes.
void Request_Q_BlackAdd(std::uint32_t targetID);
/// Takes a player off it: `OnSendInviteAfterRemoveBlack`.
void Request_Q_BlackDel(std::uint32_t targetID);

/// Who has come to see the player's village.
void Request_Q_VillageVisitorList();

// Gifts of energy: `OnUpdateActionPtInfo`

void Request_Q_ActionPtGiftInfo();
void Request_Q_ActionPtGiftSend(std::uint32_t targetID);
void Request_Q_ActionPtGiftTake(std::uint32_t targetID);

}  // namespace ZORProtocol
