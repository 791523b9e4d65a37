/*
 * Fills a forecast panel with a day's weather, and today's panel also with the season and the time
 * until the next day. The weather is pushed in by callers through updateForecast, while season and
 * countdown are fetched from TimeComponent on a timer that Shown starts.
 */
#include "hud/map/UIMapForecast.h"

#include "data/StringReader.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "session/TimeComponent.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIMapForecast);
COMPONENT(UIMapForecastToday);

void UIMapForecast::Bind(Binder& bind) {
    BIND_FIELDS(bind, WeatherImg, WeatherTip);
}

void UIMapForecast::updateForecast(bool isShow, std::string weatherIcon, const std::string& weatherTipTitle) {
    // A hidden day and one without an icon are treated alike: the picture gets an empty address
    // and the tip keeps its earlier title.
    const bool hasIcon = isShow && !weatherIcon.empty();
    IconManager::GetRawImageIcon(WeatherImg, hasIcon ? std::move(weatherIcon) : "");
    if (hasIcon && WeatherTip) WeatherTip->UpdateTipData(TipType::Text_OnlyTitle, weatherTipTitle, "");
}

void UIMapForecastToday::Bind(Binder& bind) {
    UIMapForecast::Bind(bind);
    BIND_FIELDS(bind, TextSeason, TextNextTime, TextWeather);
}

void UIMapForecastToday::updateForecast(bool isShow, std::string weatherIcon,
                                        const std::string& weatherTipTitle) {
    UIMapForecast::updateForecast(isShow, std::move(weatherIcon), weatherTipTitle);
    // Unlike the tip, this label takes the title even when no icon is shown.
    TextWeather->SetText(weatherTipTitle);
}

void UIMapForecastToday::UpdateWeatherInfo() {
    TimeComponent* time = TimeComponent::_Instance();
    const auto season = static_cast<std::size_t>(TimeComponent::GetSeasonTimeValueN::Ask<2>(time));
    // The unsigned cast lets one comparison reject both ends: 3 picks 1800309, while 4 or -1 gives
    // an empty text.
    TextSeason->SetText(season < seasonNamePKey.size() ? StringReader::GetString(seasonNamePKey[season])
                                                       : "");
    const std::uint64_t left = TimeComponent::GetTimeToNextDay::Ask(time);
    TextNextTime->SetText(StringReader::GetCountDownTimeMilliseconds(left));
}

void UIMapForecastToday::Shown() {
    CallEvery({WhileShown(), [this] { UpdateWeatherInfo(); }}, 1);
}
