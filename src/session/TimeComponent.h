#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "data/rows/SystemRows.h"
#include "engine/core/life/Signal.h"
#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/WeatherAreaData.h"
#include "render/environment/SceneStatus.h"

/// The game's clock, calendar and weather. They are the game library's: every question asks it afresh. The
/// scene follows them, but for a new player and in cut-scenes, which choose their own light.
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

    // What the scene shows. Time of day (dawn, day, dusk, night) and season (from spring on) count from 0.

    static std::int32_t CurrentMonent() { return _CurMonent; }
    static std::int32_t CurrentSeason() { return _CurSeason; }
    /// Puts the scene into that light; with `smooth` it changes little by little.
    static void SetSeasonTime(std::int32_t time, std::int32_t season, bool smooth);
    /// From now on the scene shows this, whatever the clock says; none gives it back to the clock. The
    /// weather is a row of `WeatherAbout`.
    struct Chosen {
        SceneStatus status;
        std::int32_t weather;
    };
    static void Choose(std::optional<Chosen> chosen);
    /// Looks what the weather is like where the player is, and lets it rain in the village.
    static void UpdateWeather();
    /// Told at each look at the weather.
    static inline Signal<> weatherChange;
    /// That of the village; none before the first look.
    const std::optional<WeatherAbout>& _WeatherAbout() const { return _weatherAbout; }

    // The own light of a cut-scene while it runs, or of somebody who is being dressed

    static inline bool _Timeline = false;
    static inline std::int32_t _TimelineMonent = 0, _TimelineSeason = 0;

    /// The player is under the sky of a village, or makes a character, or still has the first quest to do.
    static bool CheckInWorld();
    static bool CheckAvatar();
    static bool CheckDoingNoobQuest();

    /// A command for the console: with 1 new players see the server's time of day, too.
    static void TimeSync(std::span<const std::string> args);

    // Called by the library

    static inline std::int32_t _ServerMonent = 0, _ServerSeason = 0;
    void UpdateTimeCS(std::int32_t moment, std::int32_t season);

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

protected:
    void Update() override;

private:
    /// Whose light the scene shows.
    enum class Status { CreatePlayer, NoobQuest, Timeline, SyncServer };

    void UpdateStatus();
    void SetStatus(Status status);
    void ShowWeather(const std::optional<WeatherAbout>& weather);
    void HandleWeatherLoaded(std::int32_t pkey, Object* effect);

    /// Of the village's weather, the present one.
    static std::optional<WeatherAbout> WeatherNow();

    // What was last shown
    static inline std::int32_t _CurMonent = 0, _CurSeason = 0;
    static inline std::optional<Chosen> _chosen;
    static inline std::int32_t _noobQuestID = 0;  // 0: not read yet, -1: there is none

    Status _status = Status::SyncServer;
    bool _initialSceneManager = false;  // this scene has its light
    std::optional<WeatherAbout> _weatherAbout;
    std::int32_t _loadingWeather = 0;  // row whose effect is on its way
};
