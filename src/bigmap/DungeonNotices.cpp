// The server's notices of dungeons.

#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"

// Registered below under its packet id. It turns the message into an event, so that listeners
// needn't know the protocol.
static void Response_N_RefreshDungeonTimes(std::int32_t dungeonId, std::int16_t times) {
    ZOREvent::Raise(OnDungeonTimesChanged{dungeonId, times});
}

static const RegProtocol handlers[] = {
    {Protocol::Outer::Refresh::ePacketId::N_RefreshDungeonTimes, &Response_N_RefreshDungeonTimes}};
