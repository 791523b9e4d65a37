#pragma once

#include "engine/core/Binder.h"
#include "engine/system/Device.h"

/// Moves its node aside when the phone is turned over, away from the notch.
class UIReAnchor : public Component {
public:
    float offset = 0;
    /// The node lies at the right edge.
    bool isOnRight = false;

    void Bind(Binder& bind) override { BIND_FIELDS(bind, offset, isOnRight); }

protected:
    void Start() override;
    void Update() override;

private:
    Vector2 _orgPos{0, 0};
    Device::Orientation _oldOrientation = Device::Orientation::Unknown;
};
