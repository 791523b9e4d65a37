/*
 * Asks the server for the guild's main data with a packet that is nothing but its id.
 */
#include "guild/GuildRequests.h"

#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"

void ZORProtocol::Request_Q_GetMainData() {
    Send(Protocol::Outer::Guild::ePacketId::Q_GetMainData);
}
