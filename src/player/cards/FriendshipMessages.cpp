// Friendship points, and the question how much help the player may still give.

#include "engine/core/Log.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/cards/FriendshipPoints.h"
#include "player/cards/FriendshipRequests.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

PLAYER_PART(FriendshipPoints);

namespace Friendship = Protocol::Outer::Friendship;
using Friendship::ePacketId;

void ZORProtocol::Q_QueryFriendShipPt() {
    Log::Info("Q_QueryFriendShipPt");
    Send(ePacketId::Q_QueryFriendShipPt);
}

// The target travels as the packet's body; the question about points above has none.
void ZORProtocol::Q_QueryHelpActionNum(std::uint32_t target) {
    Log::Info("Q_QueryHelpActionNum");
    Send(ePacketId::Q_QueryHelpActionNum, Friendship::Q_QueryHelpActionNum{target});
}

namespace {

// After a failure the old points stay and no event is raised. Otherwise the whole answer replaces
// them before the event, so listeners read the new values.
void A_QueryFriendShipPt(const Friendship::A_QueryFriendShipPt& answer) {
    Log::Info("A_QueryFriendShipPt");
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    PlayerData::Of<FriendshipPoints>().friendShipPt = answer;
    ZOREvent::Raise(OnFriendShipPtChanged{});
}

const RegProtocol handlers[] = {{ePacketId::A_QueryFriendShipPt, &A_QueryFriendShipPt}};

// Only today's points go back to 0, here and without asking the server. The other fields stay as
// the last answer left them, and the event lets displays follow at once.
void BeginDay(const OnDayOver&) {
    PlayerData::Of<FriendshipPoints>().friendShipPt.TodayPt = 0;
    ZOREvent::Raise(OnFriendShipPtChanged{});
}
const RegEvent listeners[] = {&BeginDay};

}  // namespace
