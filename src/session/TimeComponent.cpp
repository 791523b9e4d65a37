#include "session/TimeComponent.h"

#include "data/GameDataManager.h"

COMPONENT(TimeComponent);

REACHED_BY_LIBRARY(TimeComponent) {
    table.Method("UpdateTimeCS", &TimeComponent::UpdateTimeCS);
}

static_assert(BlockSizes<TimeComponent::GetSeasonTimeValueN, TimeComponent::GetNowWeatherDateN,
                         TimeComponent::GetWeatherForecastByAreaIDN> == std::array{16, 16, 20});

std::uint64_t TimeComponent::GetServerTime() {
    return std::get<0>(GetServerTimeN::DoOut(_Instance()));
}

std::uint64_t TimeComponent::GetUTCTime() {
    return std::get<0>(GetUTCTimeC::DoOut(_Instance()));
}

std::int32_t TimeComponent::GetServerTimeZone() {
    return std::get<0>(GetTimeZoneN::DoOut(_Instance()));
}

std::optional<std::vector<std::int32_t>> TimeComponent::GetWeatherForecast() {
    if (!_Instance()) return std::nullopt;
    return std::get<0>(GetWeatherForecastN::DoOut(_Instance())).GetArray<std::int32_t>();
}

std::optional<std::vector<std::int32_t>> TimeComponent::GetWeatherForecastByAreaID(std::int32_t areaID) {
    if (!_Instance()) return std::nullopt;
    const auto [area, keys] =
        GetWeatherForecastByAreaIDN::DoInOut(_Instance(), GameDataManager::HalfKey(areaID), {});
    return keys.GetArray<std::int32_t>();
}

std::optional<WeatherAbout> TimeComponent::GetNowWeatherDate(std::int32_t areaID) {
    const auto [area] = GetNowWeatherDateN::DoInOut(_Instance(), {GameDataManager::HalfKey(areaID), {}});
    return area.WeatherDatePtr.IsNull() ? std::nullopt
                                        : std::optional(area.WeatherDatePtr.ToStruct<WeatherAbout>());
}
