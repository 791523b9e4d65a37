/*
 * Carries the player's stored control settings into the joystick and the touch area, and tells
 * both who walks. Init makes this window the current one and then runs the three resets. Each
 * reset writes only when its setting exists, so a bound value otherwise stays as it was.
 */
#include "world/control/UIPlaceControl.h"

#include <array>

#include "data/GameDataManager.h"
#include "engine/system/Settings.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/UIJoyStickTouch.h"
#include "world/entities/BlockEntity.h"

void UIPlaceControl::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, touchMove, touchControl);
}

void UIPlaceControl::Init() {
    _current = this;
    ResetTouchMove();
    ResetSpeedRotate();
    ResetSpeedScale();
}

void UIPlaceControl::SetEntity(BlockEntity* entity) {
    touchMove->objEntity = entity;
    touchControl->objEntity = entity;
}

// Settings. Without one the window's file decides.

/// The game variable for slow (0), usual or quick (2).
static float SpeedOf(std::string_view setting, const std::array<std::int32_t, 3>& variables) {
    // Whatever is neither 0 nor 2 takes the middle variable: for "camera_rotate" a stored 1 and a
    // stored 7 both read 2000148.
    const int chosen = Settings::GetInt(setting);
    return static_cast<float>(
        GameDataManager::GetVariableInteger(variables[chosen == 0 || chosen == 2 ? chosen : 1], 100));
}

void UIPlaceControl::ResetTouchMove() {
    if (Settings::Has("ctrl_move")) touchMove->object->SetActive(Settings::GetInt("ctrl_move") != 0);
}

void UIPlaceControl::ResetSpeedRotate() {
    if (Settings::Has("camera_rotate"))
        touchControl->speedRotate = SpeedOf("camera_rotate", {2000147, 2000148, 2000149});
}

void UIPlaceControl::ResetSpeedScale() {
    // The variable holds hundredths: 150 gives 1.5, as SpeedOf returns a float.
    if (Settings::Has("camera_scale"))
        touchControl->speedScale = SpeedOf("camera_scale", {2000150, 2000151, 2000152}) / 100;
}
