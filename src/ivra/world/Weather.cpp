// The weather of each day and area.

#include <algorithm>
#include <array>
#include <map>

#include "data/rows/SystemRows.h"
#include "ivra/core/Twin.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "protocol/BigMapGrid.h"
#include "protocol/records/WeatherAreaData.h"

namespace {

constexpr std::int32_t forecastDays = 5;

constexpr std::int32_t rain = 3, snow = 4;

/// Every other day has the first weather of the table, the others any; what falls is snow in winter and rain
/// else. It is the same whenever one asks.
const WeatherAbout* WeatherOf(std::int32_t area, std::int64_t day) {
    const auto rows = tables::Rows<WeatherAbout>();
    if (rows.empty()) return nullptr;
    const std::uint64_t number =
        (static_cast<std::uint64_t>(day) * 1021 + area + 1) * 0x9e3779b97f4a7c15 >> 33;
    const WeatherAbout* weather = &rows[number % 2 ? 0 : number / 2 % rows.size()];
    if (weather->Pkey % 1'000'000 != rain && weather->Pkey % 1'000'000 != snow) return weather;
    const bool isWinter =
        calendar::At(static_cast<std::uint64_t>(day) * calendar::dayLength).season == calendar::Winter;
    const auto falls = std::ranges::find_if(
        rows, [&](const WeatherAbout& row) { return row.Pkey % 1'000'000 == (isWinter ? snow : rain); });
    return falls == rows.end() ? weather : &*falls;
}

/// Full keys from today on. They stay where they are until the day is another.
NArray ForecastOf(std::int32_t area) {
    static std::map<std::int32_t, std::array<std::int32_t, forecastDays>> forecasts;
    const std::int64_t today = calendar::At(servertime::Now()).day;
    auto& keys = forecasts[area];
    for (std::int32_t i = 0; i < forecastDays; ++i) {
        const WeatherAbout* weather = WeatherOf(area, today + i);
        if (!weather) return {};
        keys[i] = weather->Pkey;
    }
    return {keys.data(), forecastDays};
}

void GetWeatherForecastN(Twin&, NArray& keys) {
    keys = ForecastOf(BigMapGrid::AreaOfGrid(village::Grid()));
}
void GetWeatherForecastByAreaIDN(Twin&, std::int32_t& area, NArray& keys) {
    keys = ForecastOf(area);
}
void GetNowWeatherDateN(Twin&, WeatherAreaData& area) {
    area.WeatherDatePtr._ptr = WeatherOf(area.AreaID, calendar::At(servertime::Now()).day);
}

TWIN_FUNCTIONS(TimeComponent, Weather) {
    twins.Function("GetWeatherForecastN", &GetWeatherForecastN);
    twins.Function("GetWeatherForecastByAreaIDN", &GetWeatherForecastByAreaIDN);
    twins.Function("GetNowWeatherDateN", &GetNowWeatherDateN);
}

}  // namespace
