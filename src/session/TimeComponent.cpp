/*
 * Puts questions about clock and weather to the game library through the `Ask` of the function
 * types in the header, and stores no answer here. Weather comes back as an optional, so callers
 * must be ready for none.
 */
#include "session/TimeComponent.h"

#include "data/GameDataManager.h"

COMPONENT(TimeComponent);

REACHED_BY_LIBRARY(TimeComponent) {
    table.Function("UpdateTimeCS", &TimeComponent::UpdateTimeCS);
}

// Checked while compiling: two 32-bit integers and two floats make the first 16, and a record that
// changes its size stops the build.
static_assert(BlockSizes<TimeComponent::GetSeasonTimeValueN, TimeComponent::GetNowWeatherDateN,
                         TimeComponent::GetWeatherForecastByAreaIDN> == std::array{16, 16, 20});

std::uint64_t TimeComponent::GetServerTime() {
    return GetServerTimeN::Ask(_Instance());
}

std::uint64_t TimeComponent::GetUTCTime() {
    return GetUTCTimeC::Ask(_Instance());
}

std::int32_t TimeComponent::GetServerTimeZone() {
    return GetTimeZoneN::Ask(_Instance());
}

std::optional<std::vector<std::int32_t>> TimeComponent::GetWeatherForecast() {
    if (!_Instance()) return std::nullopt;
    return GetWeatherForecastN::Ask(_Instance()).GetArray<std::int32_t>();
}

std::optional<std::vector<std::int32_t>> TimeComponent::GetWeatherForecastByAreaID(std::int32_t areaID) {
    if (!_Instance()) return std::nullopt;
    // The library takes the row id, so a full key is cut down to it first.
    return GetWeatherForecastByAreaIDN::Ask(_Instance(), GameDataManager::HalfKey(areaID))
        .GetArray<std::int32_t>();
}

std::optional<WeatherAbout> TimeComponent::GetNowWeatherDate(std::int32_t areaID) {
    const auto area =
        GetNowWeatherDateN::Ask(_Instance(), WeatherAreaData{GameDataManager::HalfKey(areaID), {}});
    // Null means no weather is known, so it is tested before the record is read.
    return area.WeatherDatePtr.IsNull() ? std::nullopt
                                        : std::optional(area.WeatherDatePtr.ToStruct<WeatherAbout>());
}
