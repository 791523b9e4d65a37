#pragma once

#include "ui/UIBase.h"

class BlockEntity;
class ControlByRaycastV3;
class Text;
class UIJoyStickTouch;

/// The lowest window of a village: the touch area over the world, the joystick, and a few buttons. It opens
/// the panels around it. What else floats over the village are components of their features, placed in the
/// window's file.
class UIBasicControl : public UIBase {
public:
    /// None outside of a village.
    static UIBasicControl* Instance() { return _instance; }

    Ref<UIJoyStickTouch> touchMove;
    Ref<ControlByRaycastV3> touchControl;
    /// Who walks.
    void SetEntity(BlockEntity* entity);

    // Takes what the player has set: "ctrl_move", "camera_rotate", "camera_scale"

    void ResetTouchMove();
    void ResetSpeedRotate();
    void ResetSpeedScale();

    /// Darkens the corners of the screen, for devices that are quick enough.
    static void Set_VignettingMaskOn(bool on);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Update() override;

private:
    void click_OpenFriend();
    void click_Ride();
    void click_ShootScreen();

    static inline Ref<UIBasicControl> _instance;
    static inline bool _vignettingMaskOn = true;

    Ref<Text> showServerTime;
    std::uint64_t _shownMinute = 0;
    Ref<Object> _vignettingMask;
};
