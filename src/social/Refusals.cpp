// What the player reads when somebody isn't invited, visited, blocked or given anything, a line isn't said, a
// letter keeps what is in it, or a leaderboard doesn't come.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

// 1880014 is also what WhyNotInvite returns for a card that names nobody to invite, so a new
// wording shows up there too.
constexpr std::int32_t nobody = 1810074, isBlocked = 1810092, tryAgain = 1880014;
// FriendFullA is about the player's own list, FriendFullB about the other one's.
constexpr std::int32_t ownListFull = 1810078, theirListFull = 1810077, isOver = 1900161;

// Several results may share a text: a block by either side reads the same, and so do the three
// NotExist results of invitations. 1880009, 1810091 and 1810092 are also given by WhyNotInvite, so
// the player reads the same whether the card or the server refuses.
const RefusalText invitations[] = {
    {SocialInvite_FriendFullA, ownListFull},
    {SocialInvite_FriendFullB, theirListFull},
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
    {SocialInviteAgree_NotExist, isOver},
    {SocialInviteRefuse_NotExist, isOver},
    {SocialInviteCancel_NotExist, isOver},
    {SocialInviteAgree_FriendFullA, ownListFull},
    {SocialInviteAgree_FriendFullB, theirListFull},
    {SocialBlackAdd_BlackFull, 1810079},
    {SocialBlackAdd_AddBlackFailed, tryAgain},
};

// A missing village reads like an unknown player; a block has a text of its own here, not
// isBlocked.
const RefusalText visits[] = {
    {EnterVillage_AllocateVillageServerFailed, tryAgain},
    {EnterVillage_EnterFailed, tryAgain},
    {EnterVillage_NoVillage, nobody},
    {EnterVillage_InBlockList, 1900029},
};

// Friends and the black list share these two texts, and which side's removal failed makes no
// difference.
constexpr std::int32_t notOnList = 1880012, notTakenOff = 1880013;
const RefusalText removals[] = {
    {SocialFriendDel_NotExist, notOnList},           {SocialFriendDel_DelFriendFailedA, notTakenOff},
    {SocialFriendDel_DelFriendFailedB, notTakenOff}, {SocialBlackDel_NotExist, notOnList},
    {SocialBlackDel_DelBlackFailed, notTakenOff},
};

const RefusalText gifts[] = {
    {Friendship_DefGiftTimeLimit, 1811272},
    {Friendship_ReceiveGiftSize, 1811271},
    {Friendship_AlreadyGift, 1811270},
};

// Only missing player data is told apart; the other results say tryAgain.
const RefusalText rankings[] = {
    {Rank_Type, tryAgain},          {Rank_NoPlayerData, nobody}, {Rank_ShowSize, tryAgain},
    {Rank_QueryDelegate, tryAgain}, {Rank_QueryParam, tryAgain},
};

// Both broadcast results about the cost item share 1748001.
const RefusalText chat[] = {
    {PlayerChat_InCD, 1900028},
    {PlayerChat_LevelLimit, 1900114},
    {PlayerChat_NoPlayer, nobody},
    {PlayerChat_Ban, 1810213},
    {PlayerChat_BroadcastChatCostItemLimit, 1748001},
    {PlayerChat_BroadcastChatCostItemFail, 1748001},
};

const RefusalText letters[] = {
    {Mail_AttachNotReceive, 1756311}, {Mail_AttachReceived, 1756312}, {Mail_NoAttach, 1756313},
    {Mail_ErrMailId, 1756314},        {Mail_MailExpired, 1756315},
};

}  // namespace
