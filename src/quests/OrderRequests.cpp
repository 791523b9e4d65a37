/*
 * Sends three requests about orders and brings each answer back to the listener given with it.
 * Each kind has its own `ApiCaller`, which ties the answer's packet id to a handler; the handler
 * passes the answer through `IfDone` and on to the listener.
 */
#include "quests/OrderRequests.h"

#include "protocol/PacketIds.h"
#include "session/ApiCaller.h"
#include "session/SysPluginNet.h"

using Protocol::Outer::Order::A_HelpOrderAssist;
using Protocol::Outer::Order::A_HelpOrderGetList;
using Protocol::Outer::Order::ePacketId;
using Protocol::Outer::Order::RequestAbortOrder;

namespace {

template <class Answer>
std::optional<Answer> IfDone(const Answer& answer) {
    // A refused request still reaches its listener, but with an empty optional, so listeners must
    // test it before reading the answer.
    return SysPluginNet::CheckSuccess(answer.ErrorId) ? std::optional(answer) : std::nullopt;
}

// The handler names the very object being built. That works because the object is static, needs no
// capture, and is used only once an answer is handled.
ApiCaller<std::optional<RequestAbortOrder>> abortOrder(
    ePacketId::A_AbortOrder,
    +[](const RequestAbortOrder& answer) { abortOrder.callListenFunc(IfDone(answer)); });
ApiCaller<std::optional<A_HelpOrderAssist>> helpOrderAssist(
    ePacketId::A_HelpOrderAssist,
    +[](const A_HelpOrderAssist& answer) { helpOrderAssist.callListenFunc(IfDone(answer)); });
ApiCaller<std::optional<A_HelpOrderGetList>> helpOrderGetList(
    ePacketId::A_HelpOrderGetList,
    +[](const A_HelpOrderGetList& answer) { helpOrderGetList.callListenFunc(IfDone(answer)); });

}  // namespace

void ZORProtocol::Request_Q_AbortOrder(std::uint8_t orderIndex,
                                       OrderListener<RequestAbortOrder> onCallEndFunc) {
    abortOrder.callApi(ePacketId::Q_AbortOrder, onCallEndFunc, orderIndex);
}
void ZORProtocol::Request_Q_HelpOrderAssist(std::uint32_t playerId, std::uint8_t orderIndex,
                                            OrderListener<A_HelpOrderAssist> onCallEndFunc) {
    helpOrderAssist.callApi(ePacketId::Q_HelpOrderAssist, onCallEndFunc, playerId, orderIndex);
}
void ZORProtocol::Request_Q_HelpOrderGetList(std::uint32_t playerId,
                                             OrderListener<A_HelpOrderGetList> onCallEndFunc) {
    helpOrderGetList.callApi(ePacketId::Q_HelpOrderGetList, onCallEndFunc, playerId);
}
