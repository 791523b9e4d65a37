#pragma once

#include <memory>

#include "engine/core/Binder.h"

class WaterWaveRenderer;

/// Switches the ripples of its object on, in the finest tier, and makes what they need. What stirs the water
/// is its child `trailer`, which goes below the player's feet.
class PlayerRipples : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, trailer); }

protected:
    void Start() override;
    void Update() override;

private:
    Ref<Object> trailer;
    Ref<WaterWaveRenderer> _waves;
};
