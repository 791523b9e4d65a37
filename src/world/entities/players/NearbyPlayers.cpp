/*
 * Turns three kinds of server messages into changes of the player registry. The answer to a move
 * creates the main player the first time and is measured each time it succeeds. Area notices add,
 * move or remove the others, and action notices correct what a known player is doing. New players
 * start without looks, which are then asked for.
 */
#include "world/entities/players/NearbyPlayers.h"

#include "engine/core/time/Clock.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "world/World.h"
#include "world/control/UIBasicControl.h"
#include "world/entities/BlockEntityManager.h"
#include "world/entities/players/AvatarMessages.h"
#include "world/entities/players/PlayerEntity.h"

namespace Action = Protocol::Outer::Action;
namespace AOI = Protocol::Outer::AOI;

// The messages give a place on a plane whose second value is z in the world: (3, 7) becomes x 3
// and z 7, with the height looked up there.
static Vector3 OnGround(float x, float z) {
    return {x, World::GetHeightByPosition({x, 0, z}), z};
}

NearbyPlayers::NearbyPlayers(BlockEntityManager& players) : _players(&players) {
    MessageTable::On(Action::ePacketId::A_PlayerMove, this, &NearbyPlayers::A_PlayerMove);
    MessageTable::On(AOI::ePacketId::N_AOIUpdate, this, &NearbyPlayers::N_AOIUpdate);
    MessageTable::On(Action::ePacketId::N_PlayerAction, this, &NearbyPlayers::N_PlayerAction);
}

void NearbyPlayers::A_PlayerMove(const Action::A_PlayerMove& answer) {
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    if (!PlayerEntity::mainPlayer()) {
        const auto& profile = PlayerData::Of<PlayerProfile>();
        // AddEntity gives null when the id is in use; then no main player is set and only the
        // measuring below takes place.
        if (auto* player = _players->AddEntity<PlayerEntity>(profile.PlayerId(), "")) {
            // Comes before SetPosition, which runs the quest check on positions only for the main
            // player.
            PlayerEntity::SetMainPlayer(player);
            player->LoadFromLooks(profile.looks);
            player->SetPosition(OnGround(answer.Position.x, answer.Position.y));
            player->SetDirection(0);
            // MeasureMoveEcho runs below for this answer too, so the measuring gets a starting
            // time of just now.
            BlockEntity::echoMoveSendTime = Clock::Now();
            if (auto* window = UIBasicControl::Instance()) window->SetEntity(player);  // taps lead this one
        }
    }
    BlockEntity::MeasureMoveEcho();
}

void NearbyPlayers::N_AOIUpdate(const AOI::N_AOIUpdate& notice) {
    // Being unsigned, it widens to a key that is never below 0, where the villagers have theirs.
    const std::uint32_t id = notice.OtherPlayerId;
    if (id == OwnId()) return;
    if (notice.Status == AOI::eAOIStatus::Leave) {
        _players->RemoveEntity(id, true);
        return;
    }
    const Vector3 place = OnGround(notice.X, notice.Y);
    BlockEntity* player = _players->FindEntity(id);
    // Whatever the status, apart from Leave, an unknown id makes a player. The same notice then
    // goes on to the move below, so a newcomer may already start walking.
    if (!player) {
        player = _players->AddEntity<PlayerEntity>(id, "");
        player->SetPosition(place);
        player->SetDirection(0);
        ZORProtocol::Q_Avatar(id);
    } else if (notice.Status == AOI::eAOIStatus::AvatarChange) {
        // For a known player a change of looks only asks for them again; the place in such a
        // notice is not used.
        return ZORProtocol::Q_Avatar(id);
    }
    // With a time above 0 the player walks to the place; otherwise it is corrected to it and keeps
    // the direction it has.
    if (notice.MoveTime > 0)
        player->MoveTo(place, notice.MoveTime, true, false);
    else
        player->FixMove(place, player->direction());
}

void NearbyPlayers::N_PlayerAction(const Action::N_PlayerAction& notice) {
    BlockEntity* player = _players->FindEntity(notice.ExecutePlayerId);
    // The main player is not corrected by these notices, nor is a player that still has a
    // moveCallBack.
    if (!player || player->moveCallBack || player->IsMainPlayer()) return;
    player->FixAction(notice.ActionId, OnGround(notice.X, notice.Y), notice.Diraction, notice.ActionTime);
}
