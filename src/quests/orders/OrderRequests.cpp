/*
 * Sends the board's requests and takes in the answers to three of them. Most requests go out and
 * are forgotten here, and their answers reach PlayerOrders through message handlers. Abort, assist
 * and the village list go through an ApiCaller instead: its handler checks the answer, changes
 * PlayerOrders and then calls the listener, which gets an empty optional on failure.
 */
#include "quests/orders/OrderRequests.h"

#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "quests/orders/PlayerOrders.h"
#include "session/ApiCaller.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"

using Protocol::eErrorId;
using namespace Protocol::Outer::Order;

namespace {

void SendSlot(ePacketId request, std::uint8_t orderIndex) {
    ZORProtocol::SendOnce(request, orderIndex);
}

PlayerOrders& Orders() {
    return PlayerData::Of<PlayerOrders>();
}

/// The player may have left the village meanwhile.
bool IsOfThisVillage(eErrorId result, std::uint32_t owner) {
    // An answer about another village counts as a failure, even if the server granted it. The
    // listener still hears, but gets none, and the orders of the present village stay untouched.
    return SysPluginNet::CheckSuccess(result) && owner == CacheLoginData::VillageOwnerId;
}

// The handler names the very object it is passed to. It needs no capture for that, since the
// object has static storage.
ApiCaller<std::optional<RequestAbortOrder>> abortOrder(
    ePacketId::A_AbortOrder, +[](const RequestAbortOrder& answer) {
        // Each path calls the listener once, so a caller may rely on it to end its waiting.
        if (!SysPluginNet::CheckSuccess(answer.ErrorId)) return abortOrder.callListenFunc({});
        // PlayerOrders changes first, so the listener already finds the slot as the answer left
        // it.
        Orders().SetAbortOrder(answer);
        abortOrder.callListenFunc(answer);
    });
ApiCaller<std::optional<A_HelpOrderAssist>> helpOrderAssist(
    ePacketId::A_HelpOrderAssist, +[](const A_HelpOrderAssist& answer) {
        if (!IsOfThisVillage(answer.ErrorId, answer.TargetPlayerId))
            return helpOrderAssist.callListenFunc({});
        // The owner has been matched with the visited village above, so the slot number alone is
        // enough here.
        Orders().HelpOrderAssist(answer.OrderIndex);
        helpOrderAssist.callListenFunc(answer);
    });
ApiCaller<std::optional<A_HelpOrderGetList>> helpOrderGetList(
    ePacketId::A_HelpOrderGetList, +[](const A_HelpOrderGetList& answer) {
        if (!IsOfThisVillage(answer.ErrorId, answer.PlayerId)) return helpOrderGetList.callListenFunc({});
        // Without the village check, a late list would replace the orders of the village the
        // player has since entered.
        Orders().SetVillageHelpOrders(answer.HelpOrderList);
        helpOrderGetList.callListenFunc(answer);
    });

}  // namespace

namespace ZORProtocol {

void Request_Q_GetOrderData() {
    Send(Protocol::Outer::Information::ePacketId::Q_Order);
}
void Request_Q_RequestOrder(std::uint8_t orderIndex) {
    SendSlot(ePacketId::Q_RequestOrder, orderIndex);
}
void Request_Q_CompleteOrder(std::uint8_t orderIndex, bool isDouble) {
    SendOnce(ePacketId::Q_CompleteOrder, orderIndex, isDouble);
}
void Request_Q_PassCooldown(std::uint8_t orderIndex) {
    SendSlot(ePacketId::Q_PassCooldown, orderIndex);
}
void Request_Q_HelpOrderAdd(std::uint8_t orderIndex) {
    SendSlot(ePacketId::Q_HelpOrderAdd, orderIndex);
}
void Request_Q_HelpOrderRemove(std::uint8_t orderIndex) {
    SendSlot(ePacketId::Q_HelpOrderRemove, orderIndex);
}
void Request_Q_HelpOrderClose(std::uint8_t orderIndex) {
    SendSlot(ePacketId::Q_HelpOrderClose, orderIndex);
}

void Request_Q_AbortOrder(std::uint8_t orderIndex, OrderListener<RequestAbortOrder> onCallEndFunc) {
    abortOrder.callApi(ePacketId::Q_AbortOrder, onCallEndFunc, orderIndex);
}
void Request_Q_HelpOrderAssist(std::uint32_t playerId, std::uint8_t orderIndex,
                               OrderListener<A_HelpOrderAssist> onCallEndFunc) {
    helpOrderAssist.callApi(ePacketId::Q_HelpOrderAssist, onCallEndFunc, playerId, orderIndex);
}
void Request_Q_HelpOrderGetList(std::uint32_t playerId, OrderListener<A_HelpOrderGetList> onCallEndFunc) {
    helpOrderGetList.callApi(ePacketId::Q_HelpOrderGetList, onCallEndFunc, playerId);
}

// Hands out the object itself, not a copy, so that listeners attach to the one that the answers
// pass through.
ApiCaller<std::optional<Protocol::Outer::Order::RequestAbortOrder>>& ApiCaller_Q_AbortOrder() {
    return abortOrder;
}
ApiCaller<std::optional<Protocol::Outer::Order::A_HelpOrderAssist>>& ApiCaller_Q_HelpOrderAssist() {
    return helpOrderAssist;
}
ApiCaller<std::optional<Protocol::Outer::Order::A_HelpOrderGetList>>& ApiCaller_Q_HelpOrderGetList() {
    return helpOrderGetList;
}

}  // namespace ZORProtocol
