// Friends, invitations and the black list: what the client asks, and what the server says.

#include <algorithm>
#include <set>
#include <utility>

#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "protocol/records/social/SocialRecords.h"
#include "session/RefusalText.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "social/friends/UIFriend.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eErrorId;
using namespace Protocol::Outer;
using enum Social::ePacketId;

// The first reason that fits wins: a player who is both blocked and invited gives the text for
// blocked. The card's own flags go before the check for an empty id or the player's own.
std::int32_t WhyNotInvite(const Meishi::MeishiSocial& card) {
    constexpr std::int32_t isBlocked = 1810092, isFriend = 1810091, isInvited = 1880009, isNobody = 1880014;
    if (card.IsBlack) return isBlocked;
    if (card.IsFriend) return isFriend;
    if (card.IsInviteSend) return isInvited;
    const std::uint32_t player = card.MeishiBase.PlayerId;
    return player == 0 || player == OwnId() ? isNobody : 0;
}

namespace ZORProtocol {

/// Its lists have everybody who was blocked before.
void Request_Q_Subscribe() {
    // An answer to an earlier block may still come after this. It then finds the set empty, and
    // `TakeBlocked` has nothing to do.
    Friends().BlocksNow.clear();
    Send(Q_SocialSubscribe);
}
void Request_Q_Unsubscribe() {
    Send(Q_SocialUnsubscribe);
}
void Request_Q_Invite(std::uint32_t targetID) {
    SendOnce(Q_Invite, targetID);
}
void Request_Q_InviteAgree(std::uint32_t targetID) {
    SendOnce(Q_InviteAgree, targetID);
}
void Request_Q_InviteRefuse(std::uint32_t targetID) {
    SendOnce(Q_InviteRefuse, targetID);
}
void Request_Q_InviteCancel(std::uint32_t targetID) {
    SendOnce(Q_InviteCancel, targetID);
}
void Request_Q_FriendDel(std::uint32_t targetID) {
    SendOnce(Q_FriendDel, targetID);
}
void Request_Q_BlackAdd(std::uint32_t targetID) {
    // Noted only when `SendOnce` reports true, because `Response_A_BlackAdd` works out from this
    // set whom an answer can mean.
    if (SendOnce(Q_BlackAdd, targetID)) Friends().BlocksNow.insert(targetID);
}
void Request_Q_BlackDel(std::uint32_t targetID) {
    SendOnce(Q_BlackDel, targetID);
}
void Request_Q_VillageVisitorList() {
    Send(Village::ePacketId::Q_VillageVisitorList);
}

}  // namespace ZORProtocol

namespace {

/// What the client asks by itself, as at game entry, is over with the lists: it closes the subscription
/// again, unless the player has opened the window meanwhile.
void Response_A_Subscribe(eErrorId result) {
    // Read before the flag is closed on the next line. That happens on a refusal too, so that a
    // failed request at login doesn't change how the next answer is taken.
    const bool isLogin = Friends().LoginGetSocialFlag && !UIManager::IsShow<UIFriend>();
    Friends().CloseSocialLoginFlag();
    if (!SysPluginNet::CheckSuccess(result)) return;
    // Asked for by the player's window: the subscription stays open, and further changes come as
    // notices.
    if (!isLogin) return ZOREvent::Raise(OnFinishSubscribe{});
    ZOREvent::Raise(OnInfoBlackUpdate{});
    ZORProtocol::Request_Q_ActionPtGiftInfo();
    // Only now, when the lists have come, is the subscription given up.
    ZORProtocol::Request_Q_Unsubscribe();
}
// Nothing depends on this answer, not even a refusal.
void Response_A_Unsubscribe(eErrorId) {}

// These change a list, which tells the player enough; refusals have their texts.

void Response_A_InviteAgree(eErrorId result) {
    SysPluginNet::CheckSuccess(result);
}
void Response_A_InviteRefuse(eErrorId result) {
    SysPluginNet::CheckSuccess(result);
}
void Response_A_InviteCancel(eErrorId result) {
    SysPluginNet::CheckSuccess(result);
}
void Response_A_FriendDel(eErrorId result) {
    SysPluginNet::CheckSuccess(result);
}

void Response_A_Invite(eErrorId result) {
    constexpr std::int32_t invited = 1900024;
    if (SysPluginNet::CheckSuccess(result)) UIPromptMessage::CenterMsg(invited);
}

/// Answers don't say who is meant, and one may be lost: where it could be several, the lists tell. While
/// these are subscribed to, a notice has told already.
void TakeBlocked(const std::set<std::uint32_t>& asked) {
    // Also true for an empty set, so an answer with nobody noted ends here.
    if (std::ranges::all_of(asked, [](std::uint32_t player) { return Friends().CheckTargetInBlack(player); }))
        return;
    // With one player asked for, the answer can only mean that one, and a single card is enough.
    if (asked.size() == 1) return Friends().AddSocialOnlyUID(eMeishiGenericType::UpdateBlack, *asked.begin());
    // Set before the request, so that `Response_A_Subscribe` takes the answer as the client's own:
    // it raises `OnInfoBlackUpdate` and unsubscribes again, unless the window is open.
    Friends().LoginGetSocialFlag = true;
    ZORProtocol::Request_Q_Subscribe();
}

void Response_A_BlackAdd(eErrorId result) {
    constexpr std::int32_t blocked = 1900023, failed = 1900025;
    const bool isDone = SysPluginNet::CheckSuccess(result);
    auto& asked = Friends().BlocksNow;
    // Success takes all who are noted and empties the set. A refusal does so only for a single
    // player. With 7 and 9 asked for, a refusal could mean either, so both stay; a success after
    // it takes both, and `TakeBlocked` lets the lists decide.
    const auto whom = isDone || asked.size() == 1 ? std::exchange(asked, {}) : std::set<std::uint32_t>();
    if (isDone) {
        UIPromptMessage::CenterMsg(blocked);
        TakeBlocked(whom);
        return ZOREvent::Raise(OnInfoBlackUpdate{});
    }
    // A refusal with a text of its own needs no more. The rest are logged by name and get the
    // general text.
    if (RefusalText::Of(result) != 0) return;
    Log::Error("other errorID : {}", Protocol::NameOf(result));
    UIPromptMessage::CenterMsg(failed);
}

void Response_A_BlackDel(eErrorId result) {
    // The event lets a waiting invitation go on, so it must not come after a refusal.
    if (SysPluginNet::CheckSuccess(result)) ZOREvent::Raise(OnSendInviteAfterRemoveBlack{});
}

// Changes of the lists

/// The card of whoever joins is asked for; the page is drawn when it comes.
void Update(eFriendPageType page, eMeishiGenericType oneMore, const Social::N_UpdateList& news) {
    using enum Social::eListChange;
    if (news.Change == Joined) Friends().AddSocialOnlyUID(oneMore, news.PlayerId);
    if (news.Change == Left) {
        // Whoever leaves needs no card, so the entry goes and the page is told at once.
        Friends().DelSocialData(page, news.PlayerId);
        // A former friend's waiting gift goes too. The variant without an event is enough, as the
        // page's own event follows.
        if (page == eFriendPageType::Friend)
            PlayerData::Of<ActionPtGifts>().RemoveTakeGiftData(news.PlayerId);
        ZOREvent::Raise(OnUpdateUIFriend{page});
    }
}

void Response_N_UpdateFriend(const Social::N_UpdateList& news) {
    // The page says where to delete, the other value which kind of card to ask for; the two have
    // to name the same list.
    Update(eFriendPageType::Friend, eMeishiGenericType::UpdateFriend, news);
}
void Response_N_UpdateBlack(const Social::N_UpdateList& news) {
    Update(eFriendPageType::Black, eMeishiGenericType::UpdateBlack, news);
}
void Response_N_UpdateInviteSend(const Social::N_UpdateList& news) {
    Update(eFriendPageType::InviteSend, eMeishiGenericType::UpdateInviteSend, news);
}
void Response_N_UpdateInviteRecv(const Social::N_UpdateList& news) {
    Update(eFriendPageType::InviteRecv, eMeishiGenericType::UpdateInviteRecv, news);
    // Of the four lists, only this one updates its red point here, whether somebody joined or
    // left.
    Friends().UpdateSocialPageRedPoint(eFriendPageType::InviteRecv);
}

void Response_A_VillageVisitorList(const Village::A_VillageVisitorList& answer) {
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    // The ids have to be stored first: the page's event and the request for details below both
    // concern this list.
    Friends().SetVisitorUIDs(answer.VisitorDatas);
    // Their page may be open already.
    ZOREvent::Raise(OnUpdateUIFriend{eFriendPageType::Visitor});
    Friends().GetScoialDetailByUIDs(eFriendPageType::Visitor);
}

// Ties each packet id to its handler, whose parameter has to fit what the packet carries. The
// village's id is written in full, since `using enum` above brings in only the `Social` ones.
const RegProtocol handlers[] = {
    {A_SocialSubscribe, &Response_A_Subscribe},
    {A_SocialUnsubscribe, &Response_A_Unsubscribe},
    {A_Invite, &Response_A_Invite},
    {A_InviteAgree, &Response_A_InviteAgree},
    {A_InviteRefuse, &Response_A_InviteRefuse},
    {A_InviteCancel, &Response_A_InviteCancel},
    {A_FriendDel, &Response_A_FriendDel},
    {A_BlackAdd, &Response_A_BlackAdd},
    {A_BlackDel, &Response_A_BlackDel},
    {N_UpdateFriend, &Response_N_UpdateFriend},
    {N_UpdateBlack, &Response_N_UpdateBlack},
    {N_UpdateInviteSend, &Response_N_UpdateInviteSend},
    {N_UpdateInviteRecv, &Response_N_UpdateInviteRecv},
    {Village::ePacketId::A_VillageVisitorList, &Response_A_VillageVisitorList},
};

}  // namespace
