#pragma once

#include <memory>

#include "engine/assets/AssetField.h"
#include "engine/math/Vector.h"

class Material;
class WaterWaveRenderer;

/// Switches the ripples of its object on, in the finest tier and near water, and makes what they need. What
/// stirs the water is its child `trailer`, which goes below the player's feet.
class PlayerRipples : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, trailer, water); }

protected:
    void Start() override;
    void Update() override;

private:
    bool IsNearWater(Vector3 player) const;

    Ref<Object> trailer;
    std::shared_ptr<const Material> water;  // what has it is water
    double _nextLook = 0;
    Ref<WaterWaveRenderer> _waves;
};
