#pragma once

#include <array>
#include <string>

#include "engine/core/Binder.h"
#include "engine/core/time/Timers.h"

class Picture;
class Text;
class TipOperate;

/// The weather of a day on the local map. A tap tells its name.
class UIMapForecast : public Component {
public:
    virtual void updateForecast(bool isShow, std::string weatherIcon, const std::string& weatherTipTitle);

    void Bind(Binder& bind) override;

private:
    Ref<Picture> WeatherImg;
    Ref<TipOperate> WeatherTip;
};

/// Today's, with the season and the time until tomorrow.
class UIMapForecastToday : public UIMapForecast {
public:
    void updateForecast(bool isShow, std::string weatherIcon, const std::string& weatherTipTitle) override;

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Disabled() override;

private:
    void UpdateWeatherInfo();

    Ref<Text> TextSeason, TextNextTime, TextWeather;
    static constexpr std::array<std::int32_t, 4> seasonNamePKey{1800306, 1800307, 1800308, 1800309};
    DelayedCall _refreshing;
};
