#include "account/overlay/UIHintMaintain.h"

#include "account/sdk/BraskData.h"
#include "common/steps/StartEvent.h"
#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/system/Device.h"
#include "engine/ui/graphics/Text.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"

COMPONENT(UIHintMaintain);

void UIHintMaintain::Bind(Binder& bind) {
    BIND_FIELDS(bind, _desc, _timeCountdown);
    BIND_HANDLERS(bind, OnClickExit, OnClickFB, OnClickRefresh);
}

void UIHintMaintain::Setup(std::string desc, std::int64_t endTime, std::string fb) {
    _fbURL = std::move(fb);
    _desc->SetText(std::move(desc));
    _endTime = endTime;
    _sinceEnd = 0;
    _timeCountdown->SetOn(true);
    UpdateTime();
}

void UIHintMaintain::Update() {
    UpdateTime();
}

void UIHintMaintain::UpdateTime() {
    constexpr std::int32_t countdown = 1811169;
    constexpr float pause = 3;
    const double left = static_cast<double>(_endTime) - BraskData::Instance().JuxServerTime;
    if (left >= 0) {
        const auto seconds = static_cast<std::int64_t>(left);
        _timeCountdown->SetText(
            StringReader::GetString(countdown, seconds / 3600, seconds / 60 % 60, seconds % 60));
        return;
    }
    _timeCountdown->SetOn(false);
    _sinceEnd += Clock::Delta();
    if (_sinceEnd < pause) return;
    object->SetActive(false);
    StateManager::ChangeState<StateLoadGameData>();
}

void UIHintMaintain::OnClickExit() {
    SysPlugin::Quit();
}
void UIHintMaintain::OnClickFB() {
    if (!_fbURL.empty()) Device::OpenAddress(_fbURL);
}
void UIHintMaintain::OnClickRefresh() {
    StartEvent::Set(object, [this] {
        object->SetActive(false);
        StateManager::ChangeState<StateLoginJUX>();
    });
}
