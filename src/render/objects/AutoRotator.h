#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// Turns its object all the time.
class AutoRotator : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    Vector3 _axis{0, 1, 0};
    float _rps = 0;  // turns a second
};
