/*
 * Checks that the next day, Monday and month begin at midnight and lie strictly after the given
 * time, across year ends and a leap day.
 */
#include "common/Periods.h"

#include <gtest/gtest.h>

namespace {

using namespace std::chrono;

std::uint64_t At(year_month_day date, std::uint64_t hour = 0) {
    // Hours become milliseconds, the unit of the period functions.
    return periods::BeginOf(date) + hour * 3'600'000;
}

TEST(Periods, BeginAnewAtMidnight) {
    struct Case {
        year_month_day today, monday, month;
    };
    constexpr Case cases[] = {
        {2026y / 12 / 26, 2026y / 12 / 28, 2027y / 1 / 1},  // a Saturday
        {2026y / 12 / 27, 2026y / 12 / 28, 2027y / 1 / 1},
        {2026y / 12 / 28, 2027y / 1 / 4, 2027y / 1 / 1},
        {2028y / 2 / 29, 2028y / 3 / 6, 2028y / 3 / 1},
    };
    for (const auto& [today, monday, month] : cases)
        for (const std::uint64_t hour : {0, 23}) {
            EXPECT_EQ(periods::NextDay(At(today, hour)), At(today) + periods::day);
            EXPECT_EQ(periods::NextMonday(At(today, hour)), At(monday));
            EXPECT_EQ(periods::NextMonth(At(today, hour)), At(month));
        }
}

}  // namespace
