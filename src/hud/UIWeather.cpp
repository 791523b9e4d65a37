/*
 * Asks the clock in each Update for the current weather and changes icon and tip when its Pkey is
 * not the one shown. From Start on the parts are hidden, until a first weather with a Pkey other
 * than 0 arrives. The tip also names tomorrow's weather, so weatherChange refreshes it even where
 * the icon stays.
 */
#include "hud/UIWeather.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Binder.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/Picture.h"
#include "session/TimeComponent.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIWeather);

void UIWeather::Bind(Binder& bind) {
    BIND_FIELDS(bind, _weatherIcon);
}

/// Under a roof nothing is known of the sky, and nothing stands there.
void UIWeather::Show(bool isKnown) {
    for (Graphic* part : object->GetAllBelow<Graphic>())
        part->SetOn(isKnown);
}

void UIWeather::Start() {
    Show(false);
    // Tomorrow's weather may be another, though today's is still the same.
    TimeComponent::weatherChange.Add({this, &UIWeather::ShowTip});
}

void UIWeather::Update() {
    const TimeComponent* clock = TimeComponent::_Instance();
    if (!clock || !clock->_WeatherAbout()) return;
    const WeatherAbout& weather = *clock->_WeatherAbout();
    // Without the second test the icon would be requested anew on every frame.
    if (weather.Pkey == 0 || weather.Pkey == _weatherAboutPkey) return;
    _weatherAboutPkey = weather.Pkey;
    Show(true);
    IconManager::GetRawImageIcon(_weatherIcon, weather.WeatherIcon._String());
    ShowTip();
}

void UIWeather::ShowTip() {
    constexpr std::int32_t tomorrow = 1750013;
    const TimeComponent* clock = TimeComponent::_Instance();
    // weatherChange calls this directly, so it can't rely on the checks in Update.
    if (!clock || !clock->_WeatherAbout()) return;
    const auto forecast = TimeComponent::GetWeatherForecast();
    // Entry 1 is tomorrow. A list with one entry, or a key without a row, leaves `next` empty, and
    // the tip goes without tomorrow's weather.
    const auto next = forecast && forecast->size() > 1
                          ? GameDataManager::GetData<WeatherAbout>((*forecast)[1], Key::Row)
                          : std::nullopt;
    object->Get<TipOperate>()->UpdateTipData(
        TipType::Text, StringReader::GetString(clock->_WeatherAbout()->WeatherName),
        next ? StringReader::GetString(tomorrow, StringReader::GetString(next->WeatherName)) : "");
}
