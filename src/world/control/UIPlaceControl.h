#pragma once

#include "ui/UIBase.h"

class BlockEntity;
class ControlByRaycastV3;
class UIJoyStickTouch;

/// The lowest window of a place where the player walks about: the touch area over the world, and the
/// joystick, which its file takes from the template "widgets/JoyStick".
class UIPlaceControl : public UIBase {
public:
    /// That of the place; none between two places.
    static UIPlaceControl* Current() { return _current; }

    Ref<UIJoyStickTouch> touchMove;
    Ref<ControlByRaycastV3> touchControl;
    /// Who walks.
    void SetEntity(BlockEntity* entity);

    // Takes what the player has set: "ctrl_move", "camera_rotate", "camera_scale"

    void ResetTouchMove();
    void ResetSpeedRotate();
    void ResetSpeedScale();

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    static inline Ref<UIPlaceControl> _current;
};
