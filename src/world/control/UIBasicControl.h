#pragma once

#include "world/control/UIPlaceControl.h"

/// The lowest window of a village, with a few buttons. It opens the panels around it. What else floats over
/// the village are components of their features, placed in the window's file.
class UIBasicControl : public UIPlaceControl {
public:
    /// None outside of a village.
    static UIBasicControl* Instance() { return _instance; }

    /// Darkens the corners of the screen, for devices that are quick enough.
    static void Set_VignettingMaskOn(bool on);

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    void click_OpenFriend();
    void click_Ride();
    void click_ShootScreen();

    static inline Ref<UIBasicControl> _instance;
    static inline bool _vignettingMaskOn = true;

    Ref<Object> _vignettingMask;
};
