/*
 * Opens the panels of a village when this window starts, and passes its buttons on to other
 * windows and to riding. The mask over the corners follows the quality setting, which reaches it
 * through a static flag and the current window.
 */
#include "world/control/UIBasicControl.h"

#include "events/RegEvent.h"
#include "events/RenderEvents.h"
#include "player/CacheLoginData.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerRide.h"

COMPONENT(UIBasicControl);

void UIBasicControl::Bind(Binder& bind) {
    UIPlaceControl::Bind(bind);
    BIND_FIELDS(bind, _vignettingMask);
    BIND_HANDLERS(bind, click_OpenFriend, click_Ride, click_ShootScreen);
}

void UIBasicControl::Init() {
    UIPlaceControl::Init();
    _instance = this;
    _vignettingMask->SetActive(_vignettingMaskOn);
    for (const std::string_view panel : {"UIMainInfo", "UISystemInfo", "UIMapInfo", "UIToolControl",
                                         "UIChatEnter", "UIBuildInfo", "UIFlyObject", "UIRaityReward"})
        UIManager::OpenUI(panel);
    if (CacheLoginData::IsSelfVillage()) UIManager::OpenUI("UIMainQuestAndOrderDetail");
}

void UIBasicControl::Set_VignettingMaskOn(bool on) {
    // Kept even while no window exists, so that Init can apply a choice that was made earlier.
    _vignettingMaskOn = on;
    if (_instance) _instance->_vignettingMask->SetActive(on);
}
static void FollowQuality(const OnQualityChanged& quality) {
    UIBasicControl::Set_VignettingMaskOn(quality.vignette);
}
// Static, so listening doesn't depend on a window being there.
static const RegEvent listeners[] = {&FollowQuality};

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
