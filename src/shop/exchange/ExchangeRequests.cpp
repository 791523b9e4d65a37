/*
 * Sends the two exchange requests and turns their answers into the one event `OnGetExchangeFlags`.
 * The handlers look only at the result of an answer; whoever listens reads the flags from
 * `ExchangeManager`. The requests return at once, so a caller learns the outcome by the event
 * alone.
 */
#include "shop/exchange/ExchangeRequests.h"

#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"

#define ENUM_LIST "protocol/enums/ExchangePosition.inc"
#include "common/enums/EnumValues.inc"

using namespace Protocol::Outer::Exchange;

void ZORProtocol::Exchange_Q_GetFlags() {
    Log::Info("Exchange_Q_GetFlags");
    Send(ePacketId::Q_GetFlags);
}

bool ZORProtocol::Exchange_Q_Exchange(std::int32_t PKeyExchange, eExchangePosition ExchangePosition) {
    Log::Info("Exchange_Q_Exchange : {} , {}", PKeyExchange, TextOf(ExchangePosition));
    return SendOnce(ePacketId::Q_Exchange, PKeyExchange, ExchangePosition);
}

namespace {

void Exchange_A_GetFlags(const A_GetFlags& answer) {
    Log::Info("Exchange_A_GetFlags");
    // A failed question raises nothing, so listeners keep what they show.
    if (SysPluginNet::CheckSuccess(answer.Result)) ZOREvent::Raise(OnGetExchangeFlags{});
}

/// Refused, too: what was hidden with the request can be asked for again.
void Exchange_A_Exchange(const A_Exchange& answer) {
    Log::Info("Exchange_A_Exchange");
    SysPluginNet::CheckSuccess(answer.Result);
    ZOREvent::Raise(OnGetExchangeFlags{});
}

const RegProtocol handlers[] = {
    {ePacketId::A_GetFlags, &Exchange_A_GetFlags},
    {ePacketId::A_Exchange, &Exchange_A_Exchange},
};

}  // namespace
