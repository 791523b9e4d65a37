#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// The one light of the world. It shines along its object's forward direction.
class Sun : public Component {
public:
    enum class Shadow { None, Hard, Soft };

    Color color{1.0f, 0.95f, 0.84f};
    float strength = 1;
    Shadow shadow = Shadow::Soft;
    float shadowStrength = 0.75f;  // 1: no sun at all in the shadow

    /// The sun that shines, or null.
    static Sun* Find();

    void Bind(Binder& bind) override;

private:
    void Enabled() override;
    void Disabled() override;
};
