/*
 * Sends the request to dismount, which carries no values.
 */
#include "activities/PlayerRide.h"

#include "session/ZORProtocol.h"
#include "session/protocol/PacketIds.h"

void ZORProtocol::Request_Q_UnRide() {
    Send(Protocol::Outer::Ride::ePacketId::Q_UnRide);
}
