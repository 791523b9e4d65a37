// Gifts of energy between friends.

#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/FriendRequests.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::Friendship;

// Sends the requests for energy gifts and takes in the answers. A full answer replaces what
// ActionPtGifts knows; the answers to giving and taking each change it for one friend, and only
// once the server has agreed. Nothing is marked at the time of the request, so a refused gift
// needs no undoing. The handler table ties each answer to its function, and a new day asks for the
// full state again.
void ZORProtocol::Request_Q_ActionPtGiftInfo() {
    Send(ePacketId::Q_ActionPtGiftInfo);
}
void ZORProtocol::Request_Q_ActionPtGiftSend(std::uint32_t targetID) {
    SendOnce(ePacketId::Q_ActionPtGiftSend, targetID);
}
void ZORProtocol::Request_Q_ActionPtGiftTake(std::uint32_t targetID) {
    SendOnce(ePacketId::Q_ActionPtGiftTake, targetID);
}

namespace {

ActionPtGifts& Gifts() {
    return PlayerData::Of<ActionPtGifts>();
}

void Response_A_ActionPtGiftInfo(const A_ActionPtGiftInfo_Result& answer) {
    if (SysPluginNet::CheckSuccess(answer.Result)) Gifts().SetActionPtInfo(answer);
}

/// These have no refusal text of their own: giving and taking have one each.
bool IsNoFriend(eErrorId result) {
    return result == eErrorId::Friendship_NotFriend || result == eErrorId::Friendship_NoPlayerId;
}
void Response_A_ActionPtGiftSend(eErrorId result, std::uint32_t target) {
    constexpr std::int32_t cantGive = 1811269;
    // Success ends here, with the target marked as given to. Of the refusals, only the two in
    // IsNoFriend get a message from this function.
    if (SysPluginNet::CheckSuccess(result)) return Gifts().AddSentGift(target);
    if (IsNoFriend(result)) UIPromptMessage::CenterMsg(cantGive);
}
void Response_A_ActionPtGiftTake(eErrorId result, std::uint32_t target) {
    constexpr std::int32_t cantTake = 1811273;
    // The waiting gift goes only on success; after a refusal it stays in ActionPtGifts.
    if (SysPluginNet::CheckSuccess(result)) return Gifts().RemoveTakeGiftAndUpdateUI(target);
    if (IsNoFriend(result)) UIPromptMessage::CenterMsg(cantTake);
}

const RegProtocol handlers[] = {
    {ePacketId::A_ActionPtGiftInfo, &Response_A_ActionPtGiftInfo},
    {ePacketId::A_ActionPtGiftSend, &Response_A_ActionPtGiftSend},
    {ePacketId::A_ActionPtGiftTake, &Response_A_ActionPtGiftTake},
};

/// The player may give to everybody again.
const RegEvent newDay(+[](const OnNewDay&) { ZORProtocol::Request_Q_ActionPtGiftInfo(); });

}  // namespace
