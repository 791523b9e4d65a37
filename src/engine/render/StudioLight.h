#pragma once

#include "engine/core/Binder.h"
#include "engine/math/Color.h"

/// On a camera: what it films stands in a light of its own, from over the camera's left shoulder, whatever
/// the sun does.
class StudioLight : public Component {
public:
    Color color{1, 0.95f, 0.86f, 1};
    float strength = 0.92f;

    void Bind(Binder& bind) override;
};
