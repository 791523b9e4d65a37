#pragma once

#include "engine/core/time/Routine.h"
#include "session/SceneEntity.h"
#include "session/StateBase.h"
#include "world/entities/BlockEntityManager.h"

/// The player visits Greta's farm by the sea, alone: nothing there comes from the server, nor does it hear of
/// anything. The lesson about neighbours plays there, and Greta is in everybody's list of friends.
class StateGuideFarm : public StateBase {
public:
    /// None elsewhere.
    static StateGuideFarm* instance() { return _instance; }

    void Init(StateBase* preState) override;
    void Del() override;

private:
    Routine ComeIn();

    static inline StateGuideFarm* _instance = nullptr;

    Ref<Object> rootObj;
    Ref<BlockEntityManager> blockEntityManager;
    SceneEntity sceneBasic;
};
