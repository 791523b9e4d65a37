#pragma once

#include "world/control/UITouchMove.h"

class PlayerEntity;

/// The area around a character that is being changed: one finger turns it, two bring the camera closer.
class UIAvatarSetTouch : public UITouchMove {
public:
    Ref<PlayerEntity> objEntity;

    void BeginDrag(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    float speedRotate = 0;  // degrees a screen's width
    float speedScale = 0;   // of the way between the camera's places, a screen's width
    // When the gesture began
    float objDir = 0, cameraZoom = 0;
};
