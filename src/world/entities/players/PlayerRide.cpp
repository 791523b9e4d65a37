/*
 * Answers whether the player rides and serves the ride buttons: a rider sends the request to get
 * off, anybody else goes to SetUpRide, and without an own character nothing happens.
 */
#include "world/entities/players/PlayerRide.h"

#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"
#include "world/entities/players/PlayerEntity.h"

bool PlayerRide::CheckRideEquipState() {
    return PlayerData::Of<PlayerProfile>().looks.Avatar.RideState;
}

void PlayerRide::MountOrDismount() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return;
    if (player->looks.Avatar.RideState)
        ZORProtocol::Request_Q_UnRide();
    else
        SetUpRide(true, true);
}

void ZORProtocol::Request_Q_UnRide() {
    Send(Protocol::Outer::Ride::ePacketId::Q_UnRide);
}
