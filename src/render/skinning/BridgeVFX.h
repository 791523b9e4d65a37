#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "render/skinning/GPUSkinningSegment.h"

/// Plays effects at times of a crop's motion. It sits beside the crop's player and an effect player:
///
///     "BridgeVFX": { "Events": [{ "State": 3, "Time": 0.2, "Parameter": "Effect/Collection/Wood" }] }
class BridgeVFX : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    std::vector<GPUSkinningEvent> Events;
    bool m_IsInitialized = false;
};
