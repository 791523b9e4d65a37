// What the player reads when somebody isn't invited or blocked, a line isn't said, or a letter keeps what is
// in it.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t nobody = 1810074, isBlocked = 1810092, tryAgain = 1880014;

const RefusalText invitations[] = {
    {SocialInvite_FriendFullA, 1810078},
    {SocialInvite_FriendFullB, 1810077},
    {SocialInvite_InviteSendFull, 1810075},
    {SocialInvite_InviteRecvFull, 1810076},
    {SocialInvite_AlreadyInviteA, 1880009},
    {SocialInvite_AlreadyInviteB, 1880010},
    {SocialInvite_BlackA, isBlocked},
    {SocialInvite_BlackB, isBlocked},
    {SocialInvite_Friend, 1810091},
    {SocialInvite_InvalidPlayerId, nobody},
    {SocialInvite_AddInviteSendFailed, tryAgain},
    {SocialInvite_AddInviteRecvFailed, tryAgain},
    {SocialBlackAdd_BlackFull, 1810079},
    {SocialBlackAdd_InvalidPlayerId, nobody},
    {SocialBlackAdd_AddBlackFailed, tryAgain},
};

const RefusalText chat[] = {
    {PlayerChat_InCD, 1900028},
    {PlayerChat_LevelLimit, 1900114},
    {PlayerChat_NoPlayer, nobody},
    {PlayerChat_BroadcastChatCostItemLimit, 1748001},
};

const RefusalText letters[] = {
    {Mail_AttachNotReceive, 1756311}, {Mail_AttachReceived, 1756312}, {Mail_NoAttach, 1756313},
    {Mail_ErrMailId, 1756314},        {Mail_MailExpired, 1756315},
};

}  // namespace
