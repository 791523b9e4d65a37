/*
 * Binds the NPC's own reach and, on each update, forces its talk bubble on while an activity is
 * open and the main player is closer than showRadius.
 */
#include "activities/feasts/EventEntity.h"

#include "engine/core/Binder.h"
#include "player/activities/PlayerActivity.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/ShowInfoKinds.h"

COMPONENT(EventEntity);

void EventEntity::Bind(Binder& bind) {
    NpcEntity::Bind(bind);
    BIND_FIELDS(bind, showRadius);
}

void EventEntity::Update() {
    NpcEntity::Update();
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (talkInfo && player)
        talkInfo->isForceShow =
            PlayerActivity::ActivityOpen() && glm::distance(player->position(), position()) < showRadius;
}
