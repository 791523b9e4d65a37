/*
 * Answers the game library when it asks whether an AI command holds or wants it carried out, and
 * slows the component's own updates to a fixed interval. The rest deals with one shared piece of
 * state, the locked-on object. LockOnNewTarget chooses it by kind, key and range, and
 * CheckTargetType later tests whether it still fits a kind and key. Both look up the same table of
 * predicates for living targets, so a kind has to be entered there before either can find it.
 */
#include "world/AiComponent.h"

#include <limits>

#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "world/creatures/NpcEntity.h"
#include "world/domain/Building.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(AiComponent);

static_assert(PackedSize<AiCmd> == 64);

REACHED_BY_LIBRARY(AiComponent) {
    // The answer goes back through the reference as 1 or 0, because the function itself returns
    // nothing.
    table.Function("NCheck", [](AiComponent& ai, std::int32_t& holds, AiCmd& cmd) {
        holds = ai.Check(cmd);
        if (ai.aiDebug) ai.Note(fmt::format("AI check:{}", holds != 0));
    });
    table.Function("NDo", [](AiComponent& ai, std::int32_t& isDone, AiCmd& cmd, float elapsed) {
        isDone = ai.Do(cmd, elapsed);
        if (ai.aiDebug) ai.Note(fmt::format("AI DO:{}", isDone != 0));
    });
}

void AiComponent::Note(const std::string& line) const {
    Log::Write(Log::Level::Log, line, object);
}

void AiComponent::Bind(Binder& bind) {
    BIND_FIELDS(bind, aiDebug);
}

void AiComponent::Update() {
    // The timer starts at 0, so the first call goes through at once. After that, frames of 0.016 s
    // let every seventh call through: six add up to 0.096 s, still short of 0.1. The overshoot is
    // dropped, not carried over.
    aiUpdateTime -= Clock::Delta();
    if (aiUpdateTime > 0) return;
    aiUpdateTime = cAiUpdateTime;
    NativeComponent::Update();
}

bool AiComponent::AnimalInteract() {
    // A second request fails until FinishlInteract clears IsInteracting, so two talks can't
    // overlap. A flag that was never set counts as false.
    if (!GetLoaclAiFlag(CanInteract) || GetLoaclAiFlag(IsInteracting)) return false;
    _setLocalAiFlag(IsInteracting, true);
    return true;
}

std::string AiComponent::AnimationName(std::int32_t animationID) {
    const auto motion = GameDataManager::GetData<MotionList>(animationID, Key::Any);
    return motion ? motion->Motion._String() : "";
}

// Whom it has its eye on

namespace {

enum TargetType { ThePlayer, Animal, Villager, BuildingOfKind, BuildingOfGroup, Partner };

// The exact type is compared, so classes derived from NpcEntity don't count as villagers. The cast
// relies on that test coming first.
const AiComponent::TargetKind villagers(Villager, [](const BlockEntity& entity, std::int32_t key) {
    return typeid(entity) == typeid(NpcEntity) && static_cast<const NpcEntity&>(entity).biologyListKey == key;
});

// Villagers have no registry of their own here and are sought among the players. Unknown types
// land there too, but LockOnNewTarget turns them away for want of a predicate.
BlockEntityManager* RegistryOf(std::int32_t type) {
    return type == Animal    ? Inhabitants::animals.Get()
           : type == Partner ? Inhabitants::partners.Get()
                             : Inhabitants::players.Get();
}

}  // namespace

// The map is built on first use, because TargetKind objects enter themselves during static
// initialisation, when a plain static map might not exist yet.
std::map<std::int32_t, AiComponent::TargetKind::Suits>& AiComponent::TargetKind::Kinds() {
    static std::map<std::int32_t, Suits> kinds;
    return kinds;
}

AiComponent* AiComponent::GetLockOnAiComponet() const {
    return lockOnObj ? lockOnObj->Get<AiComponent>() : nullptr;
}
BlockEntity* AiComponent::GetLockOnBlockEntity() const {
    return lockOnObj ? lockOnObj->Get<BlockEntity>() : nullptr;
}
Building* AiComponent::LockOnBuilding() const {
    return lockOnObj ? lockOnObj->Get<Building>() : nullptr;
}

Component* AiComponent::CheckTargetType(std::int32_t type, std::int32_t key) const {
    if (!lockOnObj) return nullptr;
    if (type == ThePlayer) {
        PlayerEntity* player = PlayerEntity::mainPlayer();
        return player && player->object == lockOnObj ? player : nullptr;
    }
    if (type == BuildingOfKind || type == BuildingOfGroup) {
        Building* building = LockOnBuilding();
        if (!building) return nullptr;
        if (type == BuildingOfKind) return building->BuildingPkey == key ? building : nullptr;
        const auto row = building->Row();
        return row && row->LevelGroup == key ? building : nullptr;
    }
    BlockEntity* target = GetLockOnBlockEntity();
    const auto kind = TargetKind::Kinds().find(type);
    // A kind without a predicate gives null, just as a target that doesn't suit.
    return target && kind != TargetKind::Kinds().end() && kind->second(*target, key) ? target : nullptr;
}

bool AiComponent::LockOnNewTarget(std::int32_t type, std::int32_t key, float range) {
    if (!entity) return false;
    if (type == ThePlayer) {
        PlayerEntity* player = PlayerEntity::mainPlayer();
        if (!player) return false;
        lockOnObj = player->object;
        return true;
    }
    float nearest = std::numeric_limits<float>::max();
    Object* found = nullptr;
    // Keeps the nearest candidate. With a range of 4 and distances 5, 3 and 3, the first is too
    // far, the second is taken and the third loses the tie. One at exactly 4 is out as well.
    const auto offer = [&](Object& object, Vector3 place) {
        const float distance = glm::distance(place, entity->position());
        if (distance >= range || distance >= nearest) return;
        nearest = distance;
        found = &object;
    };
    if (type == BuildingOfKind || type == BuildingOfGroup) {
        for (Building* building : type == BuildingOfKind ? Building::GetBuildingByPkey(key)
                                                         : Building::GetBuildingByLevelGroup(key))
            offer(*building->object, building->object->transform.Position());
    } else if (BlockEntityManager* registry = RegistryOf(type)) {
        const auto kind = TargetKind::Kinds().find(type);
        if (kind == TargetKind::Kinds().end()) return false;
        for (const auto& [id, other] : registry->entities()) {
            auto* one = dynamic_cast<BlockEntity*>(other.Get());
            // Without leaving itself out, a creature looking for its own kind would find itself at
            // distance 0.
            if (one && one != entity && kind->second(*one, key)) offer(*one->object, one->position());
        }
    }
    // After a failed search lockOnObj may still name an older target, so callers have to go by the
    // result.
    if (found) lockOnObj = found;
    return found;
}
