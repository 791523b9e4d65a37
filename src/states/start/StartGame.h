#pragma once

#include "common/SceneSingleton.h"

/// What this program was built with.
struct SystemDefine {
    static constexpr const char* defines = "ALL_SERVER DEFAULT_PATCHSERVER ATTRIBUTION ANALYTICS ADVERTS ";
};

/// Stands in the first scene and makes the program ready at its first frame.
class StartGame : public SceneSingleton<StartGame> {
public:
    /// 0 without a network, 1 by a local one, 2 by the carrier's.
    static int CheckNetWork();

protected:
    void Start() override;
};
