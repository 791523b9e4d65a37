#include "session/TimeComponent.h"

COMPONENT(TimeComponent);

REACHED_BY_LIBRARY(TimeComponent) {
    table.Method("UpdateTimeCS", &TimeComponent::UpdateTimeCS);
}

static_assert(BlockSizes<TimeComponent::GetSeasonTimeValueN, TimeComponent::GetNowWeatherDateN,
                         TimeComponent::GetWeatherForecastByAreaIDN> == std::array{16, 16, 20});

std::int32_t TimeComponent::_ServerMonent = 0;
std::int32_t TimeComponent::_ServerSeason = 0;

namespace {
/// Areas are named by row id or full key.
std::int32_t RowId(std::int32_t pkey) {
    return pkey % 1'000'000;
}
}  // namespace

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
    const auto [area, keys] = GetWeatherForecastByAreaIDN::DoInOut(_Instance(), RowId(areaID), {});
    return keys.GetArray<std::int32_t>();
}

NPtr TimeComponent::GetNowWeatherDate(std::int32_t areaID) {
    return std::get<0>(GetNowWeatherDateN::DoInOut(_Instance(), {RowId(areaID), {}})).WeatherDatePtr;
}

void TimeComponent::UpdateTimeCS(void* block) {
    const auto [moment, season] = TNativeStruct<std::int32_t, std::int32_t>::Read(block);
    _ServerMonent = moment;
    _ServerSeason = season;
}
