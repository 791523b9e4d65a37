#pragma once

#include "engine/core/Component.h"

/// Stands in the first scene and makes the program ready at its first frame.
class StartGame : public Component {
public:
    /// 0 without a network, 1 by a local one, 2 by the carrier's.
    static int CheckNetWork();

protected:
    void Start() override;
};
