/*
 * Fills the rows of the friends' lists and turns their buttons into requests. `UpdateItem` puts a
 * player's card into a row and remembers the number in `_targetID`; each button works with that
 * number later. Gifts, cancelled invitations and refusals are checked against the player's own
 * data and go straight to the server. Taps, accepted invitations and unblocking go through the
 * `UIFriend` window above the row, and nothing happens without one.
 */
#include "social/friends/UIFriendItems.h"

#include "data/StringReader.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/cards/PlayerHints.h"
#include "protocol/Constant.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "social/friends/UIFriend.h"
#include "social/friends/UIFriendSearch.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/IconManager.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIFriendListItem);
COMPONENT(UIFriendInviteSendItem);
COMPONENT(UIFriendInviteRecvItem);
COMPONENT(UIFriendBlackItem);
COMPONENT(UIFriendVisitorItem);

static ActionPtGifts& Gifts() {
    return PlayerData::Of<ActionPtGifts>();
}

// All rows

void UIFriendBaseItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, PlayerIcon, Level, Name, VipObj, VipLevelText);
}

// Read back from the label, so it is whatever `updateBaseItem` wrote there last.
const std::string& UIFriendBaseItem::TargetName() const {
    return Name->GetText();
}

// Has to run before a row is used: until then `_targetID` is 0, and the buttons and `GetPKey`
// would work with that.
void UIFriendBaseItem::updateBaseItem(const MeishiData& player) {
    _targetID = player.PlayerId;
    IconManager::GetRawImageIcon(PlayerIcon, player.ProfileIcon);
    Name->SetText(player.RoleName);
    Level->SetText(std::to_string(player.PlayerLevel));
    // The VIP mark shows from `ShowVipLeastLevel` upwards, that level included. Its text is set
    // even while the mark is hidden.
    VipObj->SetActive(player.VipLevel >= Protocol::Constant::ShowVipLeastLevel);
    VipLevelText->SetText(StringReader::GetVipLevel(player.VipLevel));
}

void UIFriendBaseItem::ShowLastTime(Text& text, const MeishiData& player) {
    constexpr std::int32_t now = 1810800;
    // A `LastOnline` of 0 stands for somebody who is online now, not for a very old time. The
    // label is hidden then and keeps its former text. The picture is set in both cases, so a row
    // that was grey for one player doesn't stay grey for the next.
    const bool isOnline = player.LastOnline == 0;
    text.object->SetActive(!isOnline);
    UIGray::SetUIGray(PlayerIcon, false, !isOnline);
    if (!isOnline)
        text.SetText(StringReader::GetElapsedTimeMilliseconds(TimeSinceOnline(player.LastOnline), now));
}

void UIFriendBaseItem::Click(PointerEvent&) {
    if (auto* window = object->GetAbove<UIFriend>()) window->SelectTargetShowAction(*this);
}

// Friends

void UIFriendListItem::Bind(Binder& bind) {
    UIFriendBaseItem::Bind(bind);
    BIND_FIELDS(bind, LastOnline, HelpImage, AlreadySentPtObj, CanSendPtObj, TakePtGiftObj);
    BIND_HANDLERS(bind, BtnClick_SendPt, BtnClick_TakePt);
}

// Each mark is switched on or off on every call, so none is left over from the player shown
// before. For an NPC all four stay off.
void UIFriendListItem::UpdateItem(const MeishiData& player) {
    updateBaseItem(player);
    ShowLastTime(*LastOnline, player);
    const auto& hints = PlayerData::Of<PlayerHints>();
    const std::uint32_t id = player.PlayerId;
    const bool isSent = Gifts().CheckSentPtToFriend(id), isPlayer = !player.IsNpc;
    HelpImage->SetOn(isPlayer && hints.GetPlayerHintNumByType(id, Protocol::ePlayerHintType::HelpOrder) != 0);
    AlreadySentPtObj->SetActive(isPlayer && isSent);
    // With no gifts left today, a friend who got none has neither the sent mark nor the send
    // button.
    CanSendPtObj->SetActive(isPlayer && !isSent && Gifts().GetCanSendCount() > 0);
    TakePtGiftObj->SetActive(isPlayer && Gifts().CheckHasSentPtForMe(id));
}

// Looks the gifts up again, since the row only shows how things stood at its last update. The
// count comes first: with none left a click does nothing, even for a friend who already got one;
// the message needs a gift still to give.
void UIFriendListItem::BtnClick_SendPt() {
    constexpr std::int32_t givenToday = 1811270;
    if (Gifts().GetCanSendCount() <= 0) return;
    if (Gifts().CheckSentPtToFriend(TargetID())) return UIPromptMessage::CenterMsg(givenToday);
    ZORProtocol::Request_Q_ActionPtGiftSend(TargetID());
}

void UIFriendListItem::BtnClick_TakePt() {
    if (Gifts().CheckHasSentPtForMe(TargetID())) ZORProtocol::Request_Q_ActionPtGiftTake(TargetID());
}

// Invitations

void UIFriendInviteSendItem::Bind(Binder& bind) {
    UIFriendBaseItem::Bind(bind);
    BIND_HANDLERS(bind, BtnClick_InviteCancel);
}

// The invitation may have been answered since the row was filled, so it must still be among those
// sent.
void UIFriendInviteSendItem::BtnClick_InviteCancel() {
    if (Friends().CheckTargetInSend(TargetID())) ZORProtocol::Request_Q_InviteCancel(TargetID());
}

void UIFriendInviteRecvItem::Bind(Binder& bind) {
    UIFriendBaseItem::Bind(bind);
    BIND_HANDLERS(bind, BtnClick_AcceptRecv, BtnClick_RefuseRecv);
}

void UIFriendInviteRecvItem::BtnClick_AcceptRecv() {
    if (auto* window = object->GetAbove<UIFriend>()) window->AcceptInvitation(TargetID());
}

void UIFriendInviteRecvItem::BtnClick_RefuseRecv() {
    if (Friends().CheckTargetInRecv(TargetID())) ZORProtocol::Request_Q_InviteRefuse(TargetID());
}

// Blocked players and guests

void UIFriendBlackItem::Bind(Binder& bind) {
    UIFriendBaseItem::Bind(bind);
    BIND_HANDLERS(bind, BtnClick_CancelBlack);
}

void UIFriendBlackItem::BtnClick_CancelBlack() {
    if (auto* window = object->GetAbove<UIFriend>()) window->AskToUnblock(TargetID(), TargetName());
}

void UIFriendVisitorItem::Bind(Binder& bind) {
    UIFriendBaseItem::Bind(bind);
    BIND_FIELDS(bind, LastVisitorOnline);
}

void UIFriendVisitorItem::UpdateItem(const MeishiData& player) {
    updateBaseItem(player);
    ShowLastTime(*LastVisitorOnline, player);
}
