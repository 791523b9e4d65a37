#include "hud/UIWeather.h"

#include "engine/core/Binder.h"
#include "engine/ui/graphics/Picture.h"
#include "session/TimeComponent.h"
#include "ui/look/IconManager.h"

COMPONENT(UIWeather);

void UIWeather::Bind(Binder& bind) {
    BIND_FIELDS(bind, _weatherIcon);
}

void UIWeather::Start() {
    _weatherIcon->SetOn(false);
}

void UIWeather::Update() {
    const TimeComponent* clock = TimeComponent::_Instance();
    if (!clock || !clock->_WeatherAbout()) return;
    const WeatherAbout& weather = *clock->_WeatherAbout();
    if (weather.Pkey == 0 || weather.Pkey == _weatherAboutPkey) return;
    _weatherAboutPkey = weather.Pkey;
    IconManager::GetRawImageIcon(_weatherIcon, weather.WeatherIcon._String());
}
