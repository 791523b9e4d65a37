#pragma once

#include <memory>

#include "engine/core/Component.h"

class Texture;

/// A building whose light was worked out beforehand. Buildings that share a material share the last one's
/// light.
class SceneBuilding : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    std::shared_ptr<const Texture> lightmap;
};
