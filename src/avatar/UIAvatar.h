#pragma once

#include "ui/UIBase.h"
#include "world/control/UITouchMove.h"

/// A new player chooses between two characters by tapping one.
class UIAvatar : public UIBase {};

/// The touch area over them.
class UIAvatarTouch : public UITouchMove {
public:
    void PointerUp(PointerEvent& event) override;
    void Bind(Binder& bind) override;

private:
    float baseRange = 10, RaycastLong = 150;
};
