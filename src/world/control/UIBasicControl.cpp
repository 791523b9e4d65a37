#include "world/control/UIBasicControl.h"

#include <ctime>

#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "events/RegEvent.h"
#include "events/RenderEvents.h"
#include "player/CacheLoginData.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerRide.h"

COMPONENT(UIBasicControl);

void UIBasicControl::Bind(Binder& bind) {
    UIPlaceControl::Bind(bind);
    BIND_FIELDS(bind, showServerTime, _vignettingMask);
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
    _vignettingMaskOn = on;
    if (_instance) _instance->_vignettingMask->SetActive(on);
}
static void FollowQuality(const OnQualityChanged& quality) {
    UIBasicControl::Set_VignettingMaskOn(quality.vignette);
}
static const RegEvent listeners[] = {&FollowQuality};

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
