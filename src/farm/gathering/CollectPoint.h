#pragma once

#include <cstdint>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

class CollectEntity;
enum class eCollectEntityType;

/// A place of the scene where something to gather may grow. It loads the model of its kind, whose top node
/// has a `CollectEntity`. What grows there now, the server's list decides.
class CollectPoint : public Component {
public:
    // Set in scenes

    std::int32_t PKeyCollectPoint = 0;  // `CollectionList`
    Vector3 GuidePoint{0, 0, 0};        // where the player stands, from here

    // Given with the list, before `SetCollectEntityData`

    std::int32_t PKeyDomain = 0;  // the land block
    std::uint8_t CollectPointIndex = 0;
    std::int32_t MaxCollectCount = 0;

    /// Loads the model. Once, at the start.
    void InstantiateCollectObj(eCollectEntityType type);
    /// It grows here. A model that is still on its way learns it when it comes.
    void SetCollectEntityData();
    /// Nothing grows here this time.
    void ClearCollectEntityData();
    CollectEntity* Entity() const { return _entity; }

    void Bind(Binder& bind) override;

private:
    void HandleLoaded(Object* made);

    eCollectEntityType m_collectEntityType{};
    Ref<Object> CollectObj, _GuideObj;
    Ref<CollectEntity> _entity;
};
