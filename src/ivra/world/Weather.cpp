#include "ivra/world/Weather.h"

#include <array>
#include <map>
#include <vector>

#include "data/rows/SystemRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/player/Deeds.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "protocol/BigMapGrid.h"
#include "protocol/records/WeatherAreaData.h"

namespace {

constexpr std::int32_t forecastDays = 5;

constexpr std::int32_t rain = 3, snow = 4;

bool IsOfKind(const WeatherAbout& weather, std::int32_t kind) {
    return weather.Pkey % 1'000'000 == kind;
}

/// On which day the player first watered something; none yet: -1.
std::int64_t wateredOn = 0;

const state::Part keptWeather(
    "weather", [] { return ToJson(wateredOn); },
    [](const Json& json) {
        wateredOn = state::IsNewcomer() ? -1 : 0;
        FromJson(json, wateredOn);
    });

const deeds::Counter counter([](Protocol::eQuestCondition what, std::int32_t, std::int64_t) {
    if (what != Protocol::eQuestCondition::Watering || wateredOn >= 0) return;
    wateredOn = calendar::At(servertime::Now()).day;
    state::Changed();
});

std::uint64_t Draw(std::int32_t area, std::int64_t number) {
    return (static_cast<std::uint64_t>(number) * 1021 + area + 1) * 0x9e3779b97f4a7c15 >> 33;
}

/// On one day in four, never on two in a row. A newcomer's first two days are dry, and nobody has to water in
/// the rain who hasn't learned it yet.
bool DoesFall(std::int32_t area, std::int64_t day) {
    constexpr std::int64_t dryAtFirst = 2, span = 4;
    if (day < dryAtFirst || wateredOn < 0 || day <= wateredOn) return false;
    return day % span == 1 + static_cast<std::int64_t>(Draw(area, day / span) % (span - 1));
}

/// Every other dry day has the first weather of the table, the others any; what falls is snow in winter and
/// rain else. It is the same whenever one asks.
const WeatherAbout* WeatherOf(std::int32_t area, std::int64_t day) {
    const auto rows = tables::Rows<WeatherAbout>();
    if (rows.empty()) return nullptr;
    const bool falls = DoesFall(area, day);
    const std::int32_t kind = calendar::SeasonOf(day) == calendar::Winter ? snow : rain;
    std::vector<const WeatherAbout*> fitting;
    for (const WeatherAbout& row : rows)
        if (falls ? IsOfKind(row, kind) : !IsOfKind(row, rain) && !IsOfKind(row, snow))
            fitting.push_back(&row);
    if (fitting.empty()) return &rows[0];
    const std::uint64_t number = day == 0 ? 1 : Draw(area, day);
    return fitting[number % 2 ? 0 : number / 2 % fitting.size()];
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
    area.WeatherDatePtr._ptr = weather::At(area.AreaID);
}

TWIN_FUNCTIONS(TimeComponent, Weather) {
    twins.Function("GetWeatherForecastN", &GetWeatherForecastN);
    twins.Function("GetWeatherForecastByAreaIDN", &GetWeatherForecastByAreaIDN);
    twins.Function("GetNowWeatherDateN", &GetNowWeatherDateN);
}

}  // namespace

const WeatherAbout* weather::At(std::int32_t area) {
    return WeatherOf(area, calendar::At(servertime::Now()).day);
}
