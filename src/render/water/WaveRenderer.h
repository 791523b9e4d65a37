#pragma once

#include <memory>
#include <string>

#include "engine/core/Binder.h"
#include "engine/math/Vector.h"

class Camera;
class Material;
class RenderTexture;

/// Steps a map of waves that goes with a trailer, such as the player. Another component makes the maps and
/// the camera that sees the trailer from above; without them nothing happens.
class WaveRenderer : public Component {
public:
    static constexpr const char* trailCameraName = "FOTrailCamera";
    static constexpr int resolution = 512;
    static constexpr float interval = 0.033f;  // seconds between two steps, at least

    static inline std::shared_ptr<RenderTexture> trailmap, wavemap;
    static inline Ref<Camera> trailCamera;

    virtual void PhysicsUpdate();
    void Bind(Binder& bind) override;

protected:
    void LateUpdate() override;

    std::string shaderWriter = "WaveWriter";  // draws the trail in place of the trailer's own shaders
    Ref<Object> trailer;
    float worldsize = 50;  // units that the maps cover
    Vector3 prevPos{0, 0, 0};

private:
    double time = 0;  // of the last step
};
