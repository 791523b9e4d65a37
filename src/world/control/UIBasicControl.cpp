#include "world/control/UIBasicControl.h"

#include <array>
#include <ctime>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/system/Settings.h"
#include "engine/ui/graphics/Text.h"
#include "events/RegEvent.h"
#include "events/RenderEvents.h"
#include "player/CacheLoginData.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/UIJoyStickTouch.h"
#include "world/entities/BlockEntity.h"
#include "world/entities/players/PlayerRide.h"

COMPONENT(UIBasicControl);

void UIBasicControl::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, touchMove, touchControl, showServerTime, _vignettingMask);
    BIND_HANDLERS(bind, click_OpenFriend, click_Ride, click_ShootScreen);
}

void UIBasicControl::Init() {
    _instance = this;
    _vignettingMask->SetActive(_vignettingMaskOn);
    ResetTouchMove();
    ResetSpeedRotate();
    ResetSpeedScale();
    for (const std::string_view panel : {"UIMainInfo", "UISystemInfo", "UIMapInfo", "UIToolControl",
                                         "UIChatEnter", "UIBuildInfo", "UIFlyObject", "UIRaityReward"})
        UIManager::OpenUI(panel);
    if (CacheLoginData::IsSelfVillage()) UIManager::OpenUI("UIMainQuestAndOrderDetail");
}

void UIBasicControl::SetEntity(BlockEntity* entity) {
    touchMove->objEntity = entity;
    touchControl->objEntity = entity;
}

void UIBasicControl::Set_VignettingMaskOn(bool on) {
    _vignettingMaskOn = on;
    if (_instance) _instance->_vignettingMask->SetActive(on);
}
static void FollowQuality(const OnQualityChanged& quality) {
    UIBasicControl::Set_VignettingMaskOn(quality.vignette);
}
static const RegEvent listeners[] = {&FollowQuality};

// Settings. Without one the window's file decides.

/// The game variable for slow (0), usual or quick (2).
static float SpeedOf(std::string_view setting, const std::array<std::int32_t, 3>& variables) {
    const int chosen = Settings::GetInt(setting);
    return static_cast<float>(
        GameDataManager::GetVariableInteger(variables[chosen == 0 || chosen == 2 ? chosen : 1], 100));
}

void UIBasicControl::ResetTouchMove() {
    if (Settings::Has("ctrl_move")) touchMove->object->SetActive(Settings::GetInt("ctrl_move") != 0);
}

void UIBasicControl::ResetSpeedRotate() {
    if (Settings::Has("camera_rotate"))
        touchControl->speedRotate = SpeedOf("camera_rotate", {2000147, 2000148, 2000149});
}

void UIBasicControl::ResetSpeedScale() {
    if (Settings::Has("camera_scale"))
        touchControl->speedScale = SpeedOf("camera_scale", {2000150, 2000151, 2000152}) / 100;
}

// Clock

void UIBasicControl::Update() {
    constexpr std::int32_t serverTime = 1800332;
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    if (now / 60 == _shownMinute) return;
    _shownMinute = now / 60;
    const auto seconds = static_cast<std::time_t>(now);
    std::tm time{};
    gmtime_r(&seconds, &time);
    const std::string text = fmt::format("{} {:02}/{:02} {:02}:{:02}", TimeComponent::GetServerTimeZone(),
                                         time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min);
    showServerTime->SetText(StringReader::GetString(serverTime, text));
}

// Buttons

void UIBasicControl::click_OpenFriend() {
    UIManager::OpenUI("UIFriend");
}

void UIBasicControl::click_ShootScreen() {
    UIManager::OpenUI("UIFullView");
}

void UIBasicControl::click_Ride() {
    PlayerRide::MountOrDismount();
}
