#pragma once

#include <map>
#include <optional>
#include <vector>

#include "native/TNativeCacheFunction.h"
#include "protocol/enums/AiEnums.h"

class BlockEntity;
class Building;
struct AiCmd;

/// What a creature does by itself. The game library decides it from the commands of the creature's AI group;
/// whether a command's condition holds, and the deed itself, it asks for here.
class AiComponent : public NativeComponent {
public:
    /// The creature.
    Ref<BlockEntity> entity;
    /// Logs each check and deed. Set by its file.
    bool aiDebug = false;
    void Note(const std::string& line) const;

    std::int32_t Load(std::int32_t pkey) { return LoadC::Ask(this, pkey); }

    // Flags that commands ask for and set: everybody's, and its own

    static const std::map<std::int32_t, bool>& GetGlobalFlag() { return globalAIFlag; }
    const std::map<std::int32_t, bool>& GetLocalFlag() const { return loacalAIFlag; }
    static bool GetGlobalAiFlag(std::int32_t id) { return globalAIFlag[id]; }
    static void _setGlobalAiFlag(std::int32_t id, bool value) { globalAIFlag[id] = value; }
    /// The player leaves the place.
    static void ClearGlobalAiFlag() { globalAIFlag.clear(); }
    bool GetLoaclAiFlag(std::int32_t id) const {
        const auto found = loacalAIFlag.find(id);
        return found != loacalAIFlag.end() && found->second;
    }
    void _setLocalAiFlag(std::int32_t id, bool value) { loacalAIFlag[id] = value; }

    enum Reserved { CanInteract = 10001, IsInteracting, IsProductComplete, HidesRide };
    /// Whether it lets the player talk to it now. It stays until the talk is over.
    bool AnimalInteract();
    /// The talk is over.
    void FinishlInteract() { _setLocalAiFlag(IsInteracting, false); }
    void ProductComplete() { _setLocalAiFlag(IsProductComplete, true); }
    void UnShowRide() { _setLocalAiFlag(HidesRide, true); }

    // Whom it has its eye on. Kinds: 0 the player, 1 animals, 2 villagers, 3 buildings, 4 buildings of a
    // level group, 5 partners; the key says which of them.

    /// The one that it has, if it is such a one.
    Component* CheckTargetType(std::int32_t type, std::int32_t pkeyOrGroup) const;
    /// The nearest such one within the range, the player at any distance; without any it keeps the one
    /// before.
    bool LockOnNewTarget(std::int32_t type, std::int32_t pkeyOrGroup, float range);
    AiComponent* GetLockOnAiComponet() const;
    BlockEntity* GetLockOnBlockEntity() const;

    /// Animals and partners enter themselves: who is meant by a key.
    struct TargetKind {
        using Suits = bool (*)(const BlockEntity& entity, std::int32_t key);
        TargetKind(std::int32_t type, Suits suits) { Kinds()[type] = suits; }
        static std::map<std::int32_t, Suits>& Kinds();
    };

    // Commands

    bool Check(const AiCmd& cmd) const;
    bool Do(const AiCmd& cmd, float elapsedTime);
    template <class T>
    static bool CmpValue(eAIOp op, T v0, T v1) {
        switch (op) {
            case eAIOp::LT:
                return v0 < v1;
            case eAIOp::GT:
                return v0 > v1;
            case eAIOp::LE:
                return v0 <= v1;
            case eAIOp::GE:
                return v0 >= v1;
            case eAIOp::EQ:
                return v0 == v1;
            case eAIOp::NE:
                return v0 != v1;
            default:
                return false;
        }
    }
    /// The animation of a row of `MotionList`; empty without one.
    static std::string AnimationName(std::int32_t animationID);

    /// Key of the AI group, 0: gives a result that nobody needs.
    struct LoadC : TNativeCacheFunction<AiComponent, LoadC, std::int32_t, std::int32_t> {};

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    std::optional<int> FlagOf(std::int32_t owner, std::int32_t id) const;
    bool IsNear(const std::vector<Building*>& buildings) const;
    bool Plays(const BlockEntity* who, const AiCmd& cmd) const;
    Building* LockOnBuilding() const;
    bool Walk(Vector3 place, float distance);
    bool WalkAbout(Vector3 middle, const AiCmd& cmd);
    bool Face(const AiCmd& cmd);
    bool UseBuilding(Building& building, std::int32_t action);

    static constexpr float cAiUpdateTime = 0.1f;
    static inline std::map<std::int32_t, bool> globalAIFlag;
    std::map<std::int32_t, bool> loacalAIFlag;
    Ref<Object> lockOnObj;
    float aiUpdateTime = 0;
};
