#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "render/environment/SceneStatus.h"

class SeasonsDate;

/// Shows what a scene has only in some seasons, or only by day or night. While the scene is loading it waits:
/// all changes when the loading screen goes.
class SeasonsUpDateManager : public Component {
public:
    /// Null without one.
    static SeasonsUpDateManager* Instance() { return _instance; }

    void SetStatus(SceneStatus status);
    /// Shows again what was last set.
    void SetSceneStatus();

    /// How far the loading has come, 0 to 1; the loading screen sets it.
    static inline float (*LoadingProgress)() = nullptr;

    void Bind(Binder& bind) override;

protected:
    void Created() override { _instance = this; }

private:
    static inline Ref<SeasonsUpDateManager> _instance;
    static inline SceneStatus CurrentStatus;

    std::vector<Ref<SeasonsDate>> allObj_Array;
};
