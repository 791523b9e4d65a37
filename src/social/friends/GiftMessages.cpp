// Gifts of strength between friends.

#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/FriendRequests.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::Friendship;

void ZORProtocol::Request_Q_ActionPtGiftInfo() {
    Send(ePacketId::Q_ActionPtGiftInfo);
}
void ZORProtocol::Request_Q_ActionPtGiftSend(std::uint32_t targetID) {
    Send(ePacketId::Q_ActionPtGiftSend, targetID);
}
void ZORProtocol::Request_Q_ActionPtGiftTake(std::uint32_t targetID) {
    Send(ePacketId::Q_ActionPtGiftTake, targetID);
}

namespace {

ActionPtGifts& Gifts() {
    return PlayerData::Of<ActionPtGifts>();
}

void Response_A_ActionPtGiftInfo(const A_ActionPtGiftInfo_Result& answer) {
    if (SysPluginNet::CheckSuccess(answer.Result)) Gifts().SetActionPtInfo(answer);
}
void Response_A_ActionPtGiftSend(eErrorId result, std::uint32_t target) {
    if (SysPluginNet::CheckSuccess(result)) Gifts().AddSentGift(target);
}
void Response_A_ActionPtGiftTake(eErrorId result, std::uint32_t target) {
    if (SysPluginNet::CheckSuccess(result)) Gifts().RemoveTakeGiftAndUpdateUI(target);
}

const RegProtocol handlers[] = {
    {ePacketId::A_ActionPtGiftInfo, &Response_A_ActionPtGiftInfo},
    {ePacketId::A_ActionPtGiftSend, &Response_A_ActionPtGiftSend},
    {ePacketId::A_ActionPtGiftTake, &Response_A_ActionPtGiftTake},
};

}  // namespace
