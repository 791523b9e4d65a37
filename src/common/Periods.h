#pragma once

#include <chrono>
#include <cstdint>

/// When days, weeks and months begin anew after a time. All in milliseconds since 1970, on a clock with the
/// player's time zone in it.
namespace periods {

constexpr std::uint64_t day = 24 * 60 * 60 * 1000;

constexpr std::chrono::sys_days DateOf(std::uint64_t time) {
    return std::chrono::sys_days(std::chrono::days(time / day));
}
constexpr std::uint64_t BeginOf(std::chrono::sys_days date) {
    return static_cast<std::uint64_t>(date.time_since_epoch().count()) * day;
}

constexpr std::uint64_t NextDay(std::uint64_t time) {
    return (time / day + 1) * day;
}
constexpr std::uint64_t NextMonday(std::uint64_t time) {
    const unsigned weekday = std::chrono::weekday(DateOf(time)).iso_encoding();  // from 1, Monday, to 7
    return BeginOf(DateOf(time) + std::chrono::days(8 - weekday));
}
constexpr std::uint64_t NextMonth(std::uint64_t time) {
    const std::chrono::year_month_day date(DateOf(time));
    return BeginOf((date.year() / date.month() + std::chrono::months(1)) / 1);
}

}  // namespace periods
