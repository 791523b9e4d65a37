#pragma once

#include "engine/core/Binder.h"
#include "engine/math/Rotation.h"
#include "world/scenes/SignalController.h"

/// A cut-scene that flies the village's camera along a bone, and gives it back to the player.
class BasicControlSignal : public SignalController {
public:
    /// A signal of the cut-scene names the bone.
    void AttachCamera(std::string name);
    void Bind(Binder& bind) override;

protected:
    void OnPlay() override;
    void OnStop() override;

private:
    Quaternion cameraRotation{1, 0, 0, 0};
    bool hasCamera = false;
};

/// Hears the events of the camera's zoom animations, which mean nothing any more.
class CameraAnimator : public Component {
public:
    void Bind(Binder& bind) override;

private:
    void Scale0() {}
    void Scale1() {}
    void Scale2() {}
    void Scale3() {}
    void Scale4() {}
};
