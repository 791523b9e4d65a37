/*
 * Sends the requests about a player's looks and takes over new looks once they are agreed. The
 * requests change nothing in the profile or on the character; AlterAvatar does that for the main
 * player.
 */
#include "world/entities/players/AvatarMessages.h"

#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "world/entities/players/PlayerEntity.h"

using Protocol::Data::PlayerLooks;
using Protocol::Outer::Character::ePacketId;

static PlayerProfile& Profile() {
    return PlayerData::Of<PlayerProfile>();
}

void ZORProtocol::Q_Avatar(std::uint32_t playerId) {
    Log::Info("Q_Avatar");
    Send(ePacketId::Q_Avatar, playerId);
}

void ZORProtocol::Q_CreateRole(const PlayerLooks& looks) {
    Log::Info("Q_CreateRole");
    Send(Protocol::Outer::Login::ePacketId::Q_CreateRole, looks);
    // Of the requests here only this one announces that an answer is expected.
    SysPluginNet::ExpectAnswer(true);
}

void ZORProtocol::Q_AlterAvatar(const Protocol::Data::Avatar& avatar) {
    Log::Info("Q_AlterAvatar");
    Send(ePacketId::Q_AlterAvatar, avatar);
}

void ZORProtocol::AlterAvatar() {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    // Without a character there is nothing to copy from, so the event goes out with the looks that
    // the profile already holds.
    if (!player) return ZOREvent::Raise(OnAvatarChanged{Profile().PlayerId(), Profile().looks});
    // The copy runs from character to profile, so the character must wear the new looks before
    // this call.
    Profile().looks = player->looks;
    // The looks hold the mount and the name, so the attributes and the name display are worked out
    // again.
    player->CalculateAttribute();
}
