#pragma once

#include <optional>
#include <vector>

#include "engine/core/time/Routine.h"
#include "session/SceneEntity.h"
#include "session/StateBase.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/NearbyPlayers.h"

class CollectEntity;
struct OnAvatarChanged;
struct OnRoleNameChanged;
struct RequestSelectCollectionPoint;

/// The state in which the game is played: the player walks around a village, their own or another player's,
/// or a dungeon. It owns all who live there; they go with it.
class StateBasicControl : public StateBase {
public:
    /// None outside of villages and dungeons.
    static StateBasicControl* instance() { return _instance; }

    // Who is there, by id. Lower rooms ask `Inhabitants`.
    static BlockEntityManager* blockEntityManager() { return Inhabitants::players; }
    static BlockEntityManager* animalEntityManager() { return Inhabitants::animals; }
    static BlockEntityManager* partnerEntityManager() { return Inhabitants::partners; }
    static BlockEntityManager* collectEntityManager() { return Inhabitants::collects; }
    Object* entityContainer() const { return _entityContainer; }

    /// Over the place to gather that the player has chosen floats a mark.
    void SelectCollectionPoint(const RequestSelectCollectionPoint& request);
    Object* CollectPointFX() const { return _collectPointFX; }

    void Init(StateBase* preState) override;
    /// Enters the place anew; whoever lives there stays.
    void Reset() override;
    void Update() override;
    void Del() override;

private:
    BlockEntityManager* AddRegistry(const char* name, std::int32_t cellSize);
    void AddMainPlayer();
    void MarkCollectPoint();
    void LoadCollectMark();

    // How the player comes in, in the order of the steps
    void ComeIn();
    Routine InitCoroutine(int wait);
    Routine WaitForPlace(int wait, bool* entered);
    Routine WaitForPlayer(int wait);
    Routine OpenPanels(int wait);
    Routine LoadPlace(bool* loaded);
    static Routine WaitForLoads(int wait);
    static Routine Settle(int wait);
    void PlayFirstVisit();

    void EventAvatarChanged(const OnAvatarChanged& changed);
    void EventRoleNameChanged(const OnRoleNameChanged&);

    static inline StateBasicControl* _instance = nullptr;

    Ref<Object> _rootObj, _entityContainer;
    std::optional<NearbyPlayers> _nearby;
    std::vector<Ref<BlockEntity>> _showList;  // whose labels are on because they are near
    Ref<CollectEntity> _selectCollectionPoint;
    Ref<Object> _collectPointFX;
    SceneEntity _sceneBasic, _sceneRender3DModel;
    bool _isFromBigMap = false;
    RoutineHandle _comingIn;  // runs until the loading screen goes
};
