#pragma once

#include <string>
#include <vector>

#include "protocol/enums/SocialEnums.h"
#include "protocol/records/social/FriendshipRecords.h"
#include "protocol/records/social/MeishiRecords.h"
#include "protocol/records/social/RankRecords.h"

class ChatItemData;

// Chat. Messages are the channel's own: copy what must outlive the call.

/// A channel has one message more: a new one at its end, or an old one at its beginning.
struct OnAddChatMsg {
    ChannelType Channel{};
    ChatItemData* chatItemData = nullptr;
    bool IsNew = false;
};
/// A new message that everybody is to read. Comes after `OnAddChatMsg`.
struct OnAddBroadcast {
    ChatItemData* chatInfoData = nullptr;
};
/// A channel is empty now.
struct OnClearChatChannelMsg {
    ChannelType channelType{};
};
/// The player may no longer write, or may again.
struct OnSetForbiddenWords {};
/// A translation has ended; without success the text is empty.
struct OnTranslateData {
    bool IsSuccess = false;
    std::string TranslationText;
    std::int32_t ChatType = 0;
    std::int32_t ChatIndex = 0;
};

// Friends, invitations, gifts, the black list

/// The list of a page has changed.
struct OnUpdateUIFriend {
    eFriendPageType updateType{};
};
/// Gifts of action points were given or taken.
struct OnUpdateActionPtInfo {
    bool UpdateSendCountFlag = false;  // the number left to give may be another
};
/// The lists of friends have come.
struct OnFinishSubscribe {};
/// Somebody is on the player's black list now.
struct OnInfoBlackUpdate {};
/// Somebody is off it.
struct OnSendInviteAfterRemoveBlack {};
/// The player touched beside the menu of a list's row: it closes.
struct OnCloseInteraction {};

// Name cards and visits

/// A card has come or changed. The cache has it.
struct OnGetMeishi {
    Protocol::Outer::Meishi::MeishiGeneric Meishi;
};
/// The player wants to see who that is, or looks elsewhere.
struct RequestShowProfile {
    std::uint32_t PlayerId = 0;  // 0: nobody any more
};
/// The player wants to see all about that one.
struct RequestOtherInfo {
    Protocol::Outer::Meishi::MeishiGeneric Meishi;
};
/// The player who was searched for.
struct OnSearchMeishi {
    Protocol::Outer::Meishi::MeishiSocial Meishi;
};
/// The owner of the village being entered.
struct OnEnterOtherViliage {
    Protocol::Outer::Meishi::MeishiSocial Meishi;
};
/// The player who helped with an order.
struct OnGetHelpPlayerMeishiSuccess {
    Protocol::Outer::Meishi::MeishiSocial MeishiSocialData;
};
/// Another player's village may be entered, and the way there has begun.
struct OnEnterVilliageOtherProcess {};
/// Another player's open orders for help are known.
struct OnGetHintDataSucceed {
    std::uint32_t playerId = 0;
};

// Likes, friendship points, help

/// Who likes the player, and whom they liked today.
struct OnLikePushChanged {};
struct OnTotalLikePushNumChange {
    std::uint32_t TargetId = 0;
    std::uint32_t Total = 0;
};
struct OnFriendShipPtChanged {};
/// How often the player may help in a village.
struct OnHelpActionNumChange {
    Protocol::Outer::Friendship::A_QueryHelpActionNum helpActionNum;
};
/// The same for one kind of help.
struct OnHelpActionNumInfoChange {
    Protocol::Data::sHelpActionNumInfo helpActionNumInfo;
};

// Mail. Several requests make one batch: these come after its last answer.

struct OnUpdateMail {
    UpdateMailType updateType{};
};
/// The mails whose attachments the player has taken, the batch's own list. `OnUpdateMail` follows.
struct OnShowReceiveMail {
    const std::vector<std::uint64_t>& Mails;
};
/// The texts of mails have come.
struct OnGetMailProcess {};

/// The words of a letter from the game's makers are there.
struct OnGmMailText {};

// Leaderboards

/// A list has come: the whole one, or else the part around a place.
struct OnRankDataUpdate {
    eRankType RankType{};
    bool RefreshListFlag = false;
};
/// The names of a list's players are there.
struct OnRefreshRankUI {
    eRankType RankType{};
};
/// The answer to the question for the player's own place, whatever its result.
struct OnGetSelfRankData {
    eRankType rankType{};
    std::int32_t rank = 0;
};
/// Another player's totals, whatever the result.
struct OnGetTargetRankInfo {
    Protocol::Outer::Rank::A_QueryRankInfo_Result RankInfoResult;
};
