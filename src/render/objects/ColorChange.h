#pragma once

#include <memory>

#include "engine/core/Binder.h"

class Material;

/// Tells two materials where the player stands, so that colours can spread from there.
class ColorChange : public Component {
public:
    float Growing = 0;

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    std::shared_ptr<const Material> M1, M2;
    Ref<Object> player;
    float Radius = 0.88f, PositionArray = 500;
};
