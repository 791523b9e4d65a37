/*
 * Converts without the device's own time zone playing any part.
 */
#pragma once

#include <cstdint>
#include <ctime>

/// Between Unix seconds and dates in UTC.
struct TimeConvert {
    static constexpr std::int64_t DayTotalSeconds = 86400;

    // Takes a copy, since `timegm` may rewrite the fields it is given.
    static std::int64_t UtcTimeToSeconds(std::tm dateTime) { return timegm(&dateTime); }
    static std::tm SecondsToUtcTime(std::int64_t seconds) {
        std::tm date{};
        gmtime_r(&seconds, &date);
        return date;
    }
};
