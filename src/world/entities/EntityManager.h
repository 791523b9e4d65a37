#pragma once

#include <concepts>
#include <map>

#include "world/entities/BaseEntity.h"

/// A registry of entities by their ids. Those that it makes lie below its object.
class EntityManager : public Component {
public:
    /// Makes an entity, or takes the given one; null when the id is in use.
    template <std::derived_from<BaseEntity> T>
    T* AddEntity(std::int64_t id, std::string modelName, T* entity = nullptr) {
        return static_cast<T*>(Add(id, std::move(modelName), entity, ComponentKindOf<T>()));
    }
    BaseEntity* FindEntity(std::int64_t id) const;
    /// False when there is none. `bDestroy` destroys its object.
    virtual bool RemoveEntity(std::int64_t id, bool bDestroy);
    void Clear(bool bDestroy);

    const std::map<std::int64_t, Ref<BaseEntity>>& entities() const { return _entities; }

protected:
    void Forget(std::int64_t id) { _entities.erase(id); }

private:
    BaseEntity* Add(std::int64_t id, std::string modelName, BaseEntity* entity, const ComponentKind& kind);

    std::map<std::int64_t, Ref<BaseEntity>> _entities;
};
