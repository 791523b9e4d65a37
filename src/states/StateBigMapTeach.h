#pragma once

#include <array>

#include "engine/core/time/Routine.h"
#include "session/SceneEntity.h"
#include "session/StateManager.h"

class ObjectEntity;

/// A small piece of the big map, on which a lesson plays a trade (`UITrade_T2`). The server hears nothing of
/// it, and nothing comes of it.
class StateBigMapTeach : public StateBase {
public:
    /// None while another state is the current one.
    static StateBigMapTeach* instance() { return StateManager::GetState<StateBigMapTeach>(); }

    void Init(StateBase* preState) override;
    void Del() override;

private:
    Routine ComeIn();
    void CreateAreas();

    Ref<Object> rootObj;
    SceneEntity sceneWorldMap;
    float cameraFarOrig = 0;
    std::array<Ref<ObjectEntity>, 9> areas;  // three columns, one after the other
};
