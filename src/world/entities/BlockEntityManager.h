#pragma once

#include <optional>

#include "world/entities/BlockEntity.h"
#include "world/entities/BlockManager.h"
#include "world/entities/EntityManager.h"

/// A registry of entities on the ground that also finds those near a place:
///
///     players->FindEntity(center, 5, [&](BlockEntity& entity) { ... return false; });  // looks at all
class BlockEntityManager : public EntityManager {
public:
    using Test = BlockManager<BlockEntity>::Test;

    /// The largest radius that an entity may have, and the size of the cells that they are filed by; below 1
    /// that radius. Once, before all else.
    void Init(float entityRadiusMax, std::int32_t blockSize);

    /// Makes an entity, or takes the given one; null when the id is in use.
    template <std::derived_from<BlockEntity> T>
    T* AddEntity(std::int64_t id, std::string modelName, T* entity = nullptr) {
        T* added = EntityManager::AddEntity<T>(id, std::move(modelName), entity);
        if (added) File(*added);
        return added;
    }
    bool RemoveEntity(std::int64_t id, bool bDestroy) override;

    BlockEntity* FindEntity(std::int64_t id) const;

    // Whether an entity passes the test; without one, any does. Some that are offered stand further away.

    /// In the cell of a place.
    bool FindEntity(Vector3 pos, const Test& test);
    /// In a box, by two corners.
    bool FindEntity(Vector3 min, Vector3 max, const Test& test);
    bool FindEntity(Vector3 center, float radius, const Test& test);

    /// The ground has come after them.
    void PutOnGround();

    float entityRadiusMax() const { return _entityRadiusMax; }

private:
    friend class BlockEntity;

    void File(BlockEntity& entity);
    void ResetEntity(BlockEntity& entity, Vector3 from, Vector3 to) {
        _blockManager->ResetEntity(entity, from, to);
    }
    /// The entity itself has been destroyed.
    void Leave(BlockEntity& entity);

    float _entityRadiusMax = 0;
    std::optional<BlockManager<BlockEntity>> _blockManager;
};
