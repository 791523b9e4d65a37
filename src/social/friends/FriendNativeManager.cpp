/*
 * Gathers four lists that arrive in parts and gives `PlayerFriends` the state after each part.
 * Every list has its own buffer, so parts of different lists may come in between each other. Only
 * the friends' list leads to further requests, once it is complete.
 */
#include "social/friends/FriendNativeManager.h"

#include "native/Read.h"
#include "player/cards/PlayerHints.h"
#include "social/friends/PlayerFriends.h"

COMPONENT(FriendNativeManager);

REACHED_BY_LIBRARY(FriendNativeManager) {
    // The library finds the methods by these strings, so they have to stay as they are even if a
    // method is renamed.
    table.Function("AddFriendList", &FriendNativeManager::AddFriendList);
    table.Function("AddInviteSendList", &FriendNativeManager::AddInviteSendList);
    table.Function("AddInviteRecvList", &FriendNativeManager::AddInviteRecvList);
    table.Function("AddBlackList", &FriendNativeManager::AddBlackList);
}

/// The page has all that came so far. Gives the whole list with its last part, before that nothing.
static PlayerFriends::Ids Add(MessageList<std::uint32_t>& list,
                              void (PlayerFriends::*set)(const PlayerFriends::Ids&),
                              const FriendNativeManager::SendUIDsInfo& part) {
    // With parts of 100 and 50 ids, the setter gets 100 and then 150; only the second call, with
    // `Finish` at 1, returns the 150.
    list.Add({}, ListOf<std::uint32_t>(part.PlayIdArray));
    (Friends().*set)(list.SoFar());
    return part.Finish == 1 ? list.Take() : PlayerFriends::Ids();
}

void FriendNativeManager::AddFriendList(const SendUIDsInfo& part) {
    // The loop runs over nothing until the last part, so hints aren't asked for again with each
    // part.
    for (const std::uint32_t player : Add(_tempFriends, &PlayerFriends::SetFriendUIDs, part))
        ZORProtocol::Request_Q_PlayerHint(player);
}
void FriendNativeManager::AddInviteSendList(const SendUIDsInfo& part) {
    Add(_tempInviteSends, &PlayerFriends::SetInviteSendUIDs, part);
}
void FriendNativeManager::AddInviteRecvList(const SendUIDsInfo& part) {
    Add(_tempInviteRecvs, &PlayerFriends::SetInviteRecvUIDs, part);
}
void FriendNativeManager::AddBlackList(const SendUIDsInfo& part) {
    Add(_tempBlacks, &PlayerFriends::SetBlackUIDs, part);
}
