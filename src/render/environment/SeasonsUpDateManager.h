#pragma once

#include "render/environment/SceneStatus.h"

/// Shows what is there only in some seasons, or only by day or night. There is nothing of the kind yet.
class SeasonsUpDateManager {
public:
    /// Null without one.
    static SeasonsUpDateManager* Instance() { return nullptr; }

    void SetStatus(SceneStatus /*status*/) {}
    /// Shows again what was last set: the loading screen has gone.
    void SetSceneStatus() {}
};
