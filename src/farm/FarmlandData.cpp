/*
 * Connects `FarmlandData` to the rest through two static objects: `isFarming` tells the player's
 * character about work, and `OnDomainGround` passes on the domain's id.
 */
#include "farm/FarmlandData.h"

#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "world/entities/players/PlayerEntity.h"

static const PlayerEntity::Work farming([] { return PlayerData::Of<FarmlandData>().isFarming; });

static void PlacePlots(const OnDomainGround& ground) {
    PlayerData::Of<FarmlandData>().UpdateTargetFarmPos(ground.DomainID);
}
[[maybe_unused]] static const bool listens = (ZOREvent::Register<OnDomainGround>(&PlacePlots), true);
