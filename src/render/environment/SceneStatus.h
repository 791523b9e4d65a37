/*
 * A small value that names one look of a scene, by default a spring day in normal weather.
 */
#pragma once

#include <cstdint>

/// What a scene looks like: season, time of day and weather.
struct SceneStatus {
    // The order counts: tables find their cell by season * 4 + time, starting from 0.
    enum class Season : std::int32_t { Spring, Summer, Fall, Winter };
    enum class Time : std::int32_t { Dawn, Day, Dusk, Night };
    enum class Weather : std::int32_t { Normal, Rain, Snowing, Dark };

    Season season = Season::Spring;
    Time time = Time::Day;
    Weather weather = Weather::Normal;

    bool InSecondHalf() const { return season == Season::Fall || season == Season::Winter; }
    bool IsNight() const { return time == Time::Night; }
    bool IsWinter() const { return season == Season::Winter; }

    // Weather is compared too, so new weather alone starts a change.
    friend bool operator==(const SceneStatus&, const SceneStatus&) = default;
};
