#pragma once

#include "native/NativeSingleton.h"
#include "protocol/records/social/SocialRecords.h"
#include "session/MessageTable.h"

/// Takes the lists of friends, invitations and blocked players from the game library, which hands each over
/// in parts.
class FriendNativeManager : public NativeSingleton<FriendNativeManager> {
public:
    // Called by the library

    using SendUIDsInfo = Protocol::Outer::Social::SendUIDsInfo;
    void AddFriendList(const SendUIDsInfo& part);
    void AddInviteSendList(const SendUIDsInfo& part);
    void AddInviteRecvList(const SendUIDsInfo& part);
    void AddBlackList(const SendUIDsInfo& part);

private:
    using Ids = MessageList<std::uint32_t>;
    Ids _tempFriends, _tempInviteSends, _tempInviteRecvs, _tempBlacks;
};
