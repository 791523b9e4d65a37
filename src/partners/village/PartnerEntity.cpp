/*
 * Puts a settled partner into the world near the player. ShowPartner finds or makes the entity in
 * Inhabitants::partners under the creature's key, looks for a reachable spot and loads the model;
 * if a step fails, it takes the entity out again and returns null. The caller has to try again
 * later.
 */
#include "partners/village/PartnerEntity.h"

#include "data/GameDataManager.h"
#include "engine/math/Random.h"
#include "world/AiComponent.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(PartnerEntity);

/// For creatures that look for one.
static const AiComponent::TargetKind partners(5, [](const BlockEntity& entity, std::int32_t key) {
    return entity.entityID == key;
});

PartnerEntity* PartnerEntity::ShowPartner(const BiologyList& biologyList) {
    BlockEntityManager* registry = Inhabitants::partners;
    if (!registry) return nullptr;
    auto* entity = static_cast<PartnerEntity*>(registry->FindEntity(biologyList.Pkey));
    // Made before a place is known, because GetDisplayPosition needs the entity's own path finder.
    // That is why a failure has to remove it below.
    if (!entity) entity = registry->AddEntity<PartnerEntity>(biologyList.Pkey, "");
    if (const auto place = GetDisplayPosition(*entity)) {
        entity->biologyList = biologyList;
        // One that already has its object stays where it is, and only its data are loaded anew.
        if (!entity->entityObj) {
            entity->SetPosition(*place);
            entity->SetDirection(Random::Range(0, 360));
        }
        if (entity->LoadFromData(true)) return entity;
    }
    registry->RemoveEntity(biologyList.Pkey, true);
    return nullptr;
}

std::optional<Vector3> PartnerEntity::GetDisplayPosition(PartnerEntity& entity) {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return std::nullopt;
    const auto away = [] {
        // With a limit of 10, each axis gets 1 to 10 in either direction, so the spot is never
        // right on the player.
        return Random::Range(1, MaxDisplayDistance()) * static_cast<float>(Random::Sign());
    };
    const float x = away(), z = away();
    Vector3 place = player->position() + Vector3(x, 0, z);
    if (!entity.pathFind()->Trace(player->position(), place)) return std::nullopt;
    // Until here the spot has the player's height, which would be wrong on a slope.
    place.y = World::GetHeightByPosition(place);
    return place;
}

float PartnerEntity::MaxDisplayDistance() {
    return static_cast<float>(GameDataManager::GetVariableInteger(2000143, 10));
}

void PartnerEntity::UnShowRide() {
    aiComponent()->UnShowRide();
}
