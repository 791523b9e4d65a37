#include "guild/GuildRequests.h"

#include "session/ZORProtocol.h"
#include "session/protocol/PacketIds.h"

void ZORProtocol::Request_Q_GetMainData() {
    Send(Protocol::Outer::Guild::ePacketId::Q_GetMainData);
}
