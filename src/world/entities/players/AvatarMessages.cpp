#include "world/entities/players/AvatarMessages.h"

#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

using Protocol::Data::PlayerLooks;
using Protocol::Outer::Character::ePacketId;

void ZORProtocol::Q_Avatar(std::uint32_t playerId) {
    Log::Info("Q_Avatar");
    Send(ePacketId::Q_Avatar, playerId);
}

void ZORProtocol::Q_CreateRole(const PlayerLooks& looks) {
    Log::Info("Q_CreateRole");
    Send(Protocol::Outer::Login::ePacketId::Q_CreateRole, looks);
    SysPluginNet::ExpectAnswer(true);
}

static void A_Avatar(Protocol::eErrorId result, std::uint32_t playerId, const PlayerLooks& looks,
                     std::uint64_t /*lookUpdateTime*/) {
    Log::Info("A_Avatar");
    if (SysPluginNet::CheckSuccess(result)) ZOREvent::Raise(OnAvatarChanged{playerId, looks});
}

static const RegProtocol handlers[] = {{ePacketId::A_Avatar, &A_Avatar}};
