/*
 * Keeps entities in an ordered map from id to reference. The typed template in the header leads to
 * Add, which refuses an id that FindEntity still finds and enters either the given entity or one
 * made on a new object. Clear goes through the virtual RemoveEntity for each id, so a subclass
 * that overrides removal takes part in clearing too.
 */
#include "world/entities/EntityManager.h"

#include <vector>

COMPONENT(EntityManager);

BaseEntity* EntityManager::Add(std::int64_t id, std::string modelName, BaseEntity* entity,
                               const ComponentKind& kind) {
    if (FindEntity(id)) return nullptr;
    const auto enter = [&](BaseEntity& added) {
        added.entityID = id;
        added.modelName = std::move(modelName);
        _entities[id] = &added;
    };
    std::string name = std::string(entity ? entity->KindName() : kind.name) + " " + std::to_string(id);
    if (entity) {
        entity->object->SetName(std::move(name));
        enter(*entity);
        return entity;
    }
    Object* made = Object::Create(std::move(name), object);
    return static_cast<BaseEntity*>(
        made->Add(kind, [&](Component& component) { enter(static_cast<BaseEntity&>(component)); }));
}

// An entry whose reference gives null counts as absent here, so Add may overwrite it, while
// RemoveEntity still finds and erases it.
BaseEntity* EntityManager::FindEntity(std::int64_t id) const {
    const auto found = _entities.find(id);
    return found == _entities.end() ? nullptr : found->second.Get();
}

bool EntityManager::RemoveEntity(std::int64_t id, bool bDestroy) {
    const auto found = _entities.find(id);
    if (found == _entities.end()) return false;
    // The copy is needed because the erase below ends the map's own reference. The entry goes
    // first, so whatever the destruction sets off no longer finds the id.
    const Ref<BaseEntity> entity = found->second;
    _entities.erase(found);
    if (bDestroy && entity) entity->object->Destroy();
    return true;
}

void EntityManager::Clear(bool bDestroy) {
    // The ids are collected first because RemoveEntity erases from the map, which would invalidate
    // the iterator of a loop over it.
    std::vector<std::int64_t> ids;
    for (const auto& [id, entity] : _entities)
        ids.push_back(id);
    for (const std::int64_t id : ids)
        RemoveEntity(id, bDestroy);
}
