// What the player reads when a guild, or the server for it, refuses something.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t nobody = 1810074, nameIsMissing = 1810089, inNoGuild = 1900142;
constexpr std::int32_t levelTooLow = 1900114, tooLowForGuild = 1800322, isFull = 1900102, noGuild = 1900163;
constexpr std::int32_t notAllowed = 1900157, isMember = 1755051, notMember = 1755053, isOver = 1773902;

// What one is told with a time or a level, the answers' handlers say.

const RefusalText joining[] = {
    {Guild_Common_PlayerNotGuildMember, inNoGuild},
    {Guild_JoinRequest_PlayerAlreadyHaveGuild, isMember},
    {Guild_JoinRequest_AlreadyHaveJoinRequestOnUser, 1900105},
    {Guild_JoinRequest_PlayerSendJoinCountReachLimit, 1900160},
    {Guild_JoinRequest_PlayerLevelNotEnough, levelTooLow},
    {Guild_JoinRequest_PlayerLevelNotMatchJoinLevel, tooLowForGuild},
    {Guild_JoinRequest_GuildRecvJoinCountReachLimit, 1900155},
    {Guild_JoinRequest_GetGuildDataFail, noGuild},
    {Guild_JoinRequest_MemberFull, isFull},
    {Guild_JoinRequest_JoinRuleIsClose, 1900113},
    {Guild_JoinRequest_CantJoinGuildOnOtherBigMap, 1900117},
    {Guild_CancelJoinRequest_JoinRequestNotExistOnUser, 1900162},
    {Guild_PlayerAnswerInvite_GuildInviteNotExistOnUser, 1900161},
    {Guild_PlayerAnswerInvite_GuildInviteNotExist, 1900161},
};

const RefusalText founding[] = {
    {Guild_Manager_CreateGuildVerify_PlayerAlreadyHaveGuild, isMember},
    {Guild_Manager_CreateGuildVerify_NameIsEmpty, nameIsMissing},
    {Guild_Manager_EmblemVerify_InvalidEmblemBack, lookAgain},
    {Guild_Manager_EmblemVerify_InvalidEmblemFront, lookAgain},
    {Guild_Manager_SettingVerify_InvalidStyle, lookAgain},
    {Guild_Manager_SettingVerify_InvalidJoinRule, lookAgain},
    {Guild_Manager_SettingVerify_InvalidJoinLevel, lookAgain},
    {Guild_Manager_SettingVerify_InvalidLanguage, lookAgain},
};

const RefusalText members[] = {
    {Guild_InvitePlayer_InvalidTargetPlayerId, nobody},
    {Guild_InvitePlayer_TargetHaveGuild, 1900115},
    {Guild_InvitePlayer_SendInviteCountReachLimit, 1900156},
    {Guild_InvitePlayer_PlayerRecvInviteCountReachLimit, 1900166},
    {Guild_InvitePlayer_MemberFull, isFull},
    {Guild_InvitePlayer_TargetPlayerLevelNotEnough, tooLowForGuild},
    {Guild_InvitePlayer_HaveJoinLock, 1900149},
    {Guild_InvitePlayer_TargetPlayerAlreadyInvite, 1900148},
    {Guild_CancelInvitePlayer_InviteNotExist, 1900161},
    {Guild_Manager_CreateMemberVerify_PlayerAlreadyHaveGuild, 1900115},
    {Guild_Manager_CreateMemberVerify_MemberFull, isFull},
    {Guild_GuildAnswerJoin_JoinRequestNotExist, 1900164},
    {Guild_Manager_PermissionCheck_Permission, notAllowed},
    {Guild_Manager_PermissionCheck_InvalidRank, lookAgain},
    {Guild_Manager_SetMemberRankVerify_RankNotSupport, 1900159},
    {Guild_Manager_SetMemberRankVerify_MemberNotBelongGuild, notMember},
    {Guild_Manager_KickMemberVerify_CantKickSelf, notAllowed},
    {Guild_Manager_KickMemberVerify_KickMemberIsNotMember, notMember},
    {Guild_Manager_ChangePresidentVerify_NotSameGuild, notMember},
    {Guild_Manager_MemberLeaveVerify_PresidentCanNotLeave, 1755052},
    {Guild_Manager_DisbandGuildVerify_MemberExist, 1900158},
};

const RefusalText shared[] = {
    {Guild_Manager_QueryNowGuildBonus_NoGuildBonus, 1755054},
    {Guild_Manager_QueryNowGuildMile_NoGuildMile, 1755055},
    {Guild_Mile_GuildBonusCountLimit, 1755056},
    {Guild_Manager_GetQuestRewardVerify_QuestNotComplete, 1773901},
    {Guild_Manager_GetQuestRewardVerify_AlreadyGetReward, 1755056},
    {Guild_Manager_UnlockShopItemVerify_NoNeedToUnlock, lookAgain},
    {Guild_Manager_UnlockShopItemVerify_AlreadyUnlock, 1755057},
    {Guild_Manager_UnlockShopItemVerify_GuildLevelNotEnough, 1900140},
    {Guild_Manager_UnlockShopItemVerify_GuildMoneyNotEnough, 1900141},
    {Guild_Manager_BuyShopItemVerify_ShopItemNotUnlock, 1755058},
};

const RefusalText help[] = {
    {Guild_Manager_Help_CreateHelp_InvalidItemRequestCount, 1755061},
    {Guild_Manager_Help_CreateHelp_PlayerLevelNotEnough, levelTooLow},
    {Guild_Manager_Help_CreateHelp_AlreadyHaveHelpData, 1755060},
    {Guild_Manager_Help_CreateHelp_CooldownNotFinish, 1755059},
    {Guild_Manager_Help_AddDonate_HelpDataNotExist, isOver},
    {Guild_Manager_Help_AddDonate_HelpWasExpired, isOver},
    {Guild_Manager_Help_AddDonate_HelpWasFinished, 1755062},
    {Guild_Manager_Help_AddDonate_DonateMemberCountReachMax, 1755062},
    {Guild_Manager_Help_AddDonate_CantDonateToSelf, notAllowed},
    {Guild_Manager_Help_TakeItem_HelpDataNotExist, isOver},
    {Guild_Manager_Help_TakeItem_NotHelpOwner, notAllowed},
    {Guild_Manager_Help_TakeItem_NoItemTake, 1755063},
};

}  // namespace
