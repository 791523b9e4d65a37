#pragma once

#include <optional>
#include <vector>

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "session/WeatherAreaData.h"

struct WeatherAbout;

/// The game's clock, calendar and weather. They are the game library's: every question asks it afresh.
class TimeComponent : public NativeSingleton<TimeComponent> {
public:
    static TimeComponent* _Instance() { return _instance(); }

    // The clock, from 1970 on. Server time has the server's time zone in it.

    static std::uint64_t GetServerTime();  // milliseconds
    static std::uint64_t GetServerTimestamp() { return GetServerTime() / 1000; }
    static std::uint64_t GetUTCTime();  // milliseconds
    static std::uint64_t GetUTCTimestamp() { return GetUTCTime() / 1000; }
    /// For show only.
    static std::int32_t GetServerTimeZone();

    // Weather: full `WeatherAbout` keys, the present first

    static std::optional<std::vector<std::int32_t>> GetWeatherForecast();
    /// By row id or full key of the map area.
    static std::optional<std::vector<std::int32_t>> GetWeatherForecastByAreaID(std::int32_t areaID);
    static std::optional<WeatherAbout> GetNowWeatherDate(std::int32_t areaID);

    // What the library said last: time of day (dawn, day, dusk, night) and season (from spring on), from 0

    static std::int32_t _ServerMonent, _ServerSeason;
    void UpdateTimeCS(void* block);

    // Functions of the library

    struct GetServerTimeN : TNativeCacheFunction<TimeComponent, GetServerTimeN, std::uint64_t> {};
    struct GetUTCTimeC : TNativeCacheFunction<TimeComponent, GetUTCTimeC, std::uint64_t> {};
    struct GetTimeZoneN : TNativeCacheFunction<TimeComponent, GetTimeZoneN, std::int32_t> {};
    /// Gives the time of day, how much of it is over, the season, how much of it is over.
    struct GetSeasonTimeValueN
        : TNativeCacheFunction<TimeComponent, GetSeasonTimeValueN, std::int32_t, float, std::int32_t, float> {
    };
    // Milliseconds
    struct GetTimeToNextDay : TNativeCacheFunction<TimeComponent, GetTimeToNextDay, std::uint64_t> {};
    struct GetDayMilliseconds : TNativeCacheFunction<TimeComponent, GetDayMilliseconds, std::uint64_t> {};
    struct GetNowWeatherDateN : TNativeCacheFunction<TimeComponent, GetNowWeatherDateN, WeatherAreaData> {};
    struct GetWeatherForecastN : TNativeCacheFunction<TimeComponent, GetWeatherForecastN, NArray> {};
    /// Row id of the map area: gives the keys.
    struct GetWeatherForecastByAreaIDN
        : TNativeCacheFunction<TimeComponent, GetWeatherForecastByAreaIDN, std::int32_t, NArray> {};
};
