#pragma once

#include <array>
#include <string>

#include "engine/core/Binder.h"
#include "engine/core/Panel.h"

class Picture;
class Text;
class TipOperate;

/// The weather of a day on the local map. A tap tells its name.
class UIMapForecast : public Panel {
public:
    virtual void updateForecast(bool isShow, std::string weatherIcon, const std::string& weatherTipTitle);

    void Bind(Binder& bind) override;

protected:
    void Shown() override {}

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
    void Shown() override;

private:
    void UpdateWeatherInfo();

    Ref<Text> TextSeason, TextNextTime, TextWeather;
    static constexpr std::array<std::int32_t, 4> seasonNamePKey{1800306, 1800307, 1800308, 1800309};
};
