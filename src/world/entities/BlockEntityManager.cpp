/*
 * Keeps the registry by id and the cells by place in step, so that an entity can be found either
 * way. Entities are filed by their centres when they are added, refiled as they move and taken out
 * when they are removed or destroyed. `Init` must come first, since it makes the cells.
 */
#include "world/entities/BlockEntityManager.h"

#include <algorithm>

#include <glm/common.hpp>

#include "world/World.h"

COMPONENT(BlockEntityManager);

void BlockEntityManager::Init(float entityRadiusMax, std::int32_t blockSize) {
    _entityRadiusMax = entityRadiusMax;
    // Cells are at least 1 wide, as places are divided by their size: a radius of 2.7 gives 2, one
    // of 0.4 gives 1.
    if (blockSize < 1) blockSize = std::max(1, static_cast<std::int32_t>(entityRadiusMax));
    _blockManager.emplace(blockSize);
}

void BlockEntityManager::File(BlockEntity& entity) {
    // Both places are the same because it has no old cell; filing it again adds no second entry.
    _blockManager->ResetEntity(entity, entity.position(), entity.position());
    entity.blockEntityManager = this;
}

bool BlockEntityManager::RemoveEntity(std::int64_t id, bool bDestroy) {
    if (BlockEntity* entity = FindEntity(id)) {
        entity->blockEntityManager = nullptr;
        _blockManager->RemoveEntity(*entity, entity->position());
    }
    return EntityManager::RemoveEntity(id, bDestroy);
}

void BlockEntityManager::Leave(BlockEntity& entity) {
    // The entry is sought in the cell of the last place. An entity moved past `SetPosition` into
    // another cell would leave its pointer behind.
    _blockManager->RemoveEntity(entity, entity.ObjectEntity::position());
    if (!FindEntity(entity.entityID)) Forget(entity.entityID);  // else somebody new has its id
}

void BlockEntityManager::PutOnGround() {
    // A copy, so that the registry may change during the loop. Only heights change, so the cells
    // stay as they are.
    for (const auto& [id, one] : std::map(entities())) {
        auto* entity = static_cast<BlockEntity*>(one.Get());
        if (!entity) continue;
        Vector3 place = entity->position();
        place.y = World::GetHeightByPosition(place);
        entity->SetPosition(place);
    }
}

BlockEntity* BlockEntityManager::FindEntity(std::int64_t id) const {
    return static_cast<BlockEntity*>(EntityManager::FindEntity(id));
}

bool BlockEntityManager::FindEntity(Vector3 pos, const Test& test) {
    return _blockManager->FindEntity(pos, test);
}

bool BlockEntityManager::FindEntity(Vector3 min, Vector3 max, const Test& test) {
    const Vector3 wider(_entityRadiusMax);
    // The corners may come in any order. The box grows by the largest radius because only centres
    // are filed: with 2, an entity 1.5 outside the box is still offered.
    return _blockManager->FindEntity(glm::min(min, max) - wider, glm::max(min, max) + wider, test);
}

bool BlockEntityManager::FindEntity(Vector3 center, float radius, const Test& test) {
    return _blockManager->FindEntity(center, radius + _entityRadiusMax, test);
}
