/*
 * Turns server time into the day, moment and season of the game's year. Days are counted from
 * `firstYear`, which is kept with the player's state, and the lengths of the seasons come from the
 * tables.
 */
#include "ivra/time/Calendar.h"

#include "data/rows/SystemRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace calendar {
namespace {

// The first row of the season with a positive number of days counts; without one it is a week.
std::int64_t DaysOf(std::int32_t season) {
    for (const TimeList& row : tables::Rows<TimeList>())
        if (row.SeasonType == season && row.SeasonGameDay > 0) return row.SeasonGameDay;
    return 7;
}

std::int64_t DayOfYear(std::int64_t day) {
    return day % (DaysOf(Spring) + DaysOf(Summer) + DaysOf(Fall) + DaysOf(Winter));
}

/// When dawn, day, dusk and night begin, and the day ends.
constexpr float begins[] = {0, 0.1f, 0.65f, 0.75f, 1};

/// When the player's first year began: whoever is new comes on a bright morning in spring.
std::uint64_t firstYear = 0;

const state::Part keptCalendar(
    "calendar", [] { return ToJson(firstYear); },
    [](const Json& json) {
        // A tenth of the day and a second more, 145000 ms: the first day is then just past dawn.
        constexpr auto morning = static_cast<std::uint64_t>(dayLength * begins[Day]) + 1000;
        firstYear = json.is_null() ? servertime::Now() - morning : 0;
        FromJson(json, firstYear);
        servertime::MoveAlong(firstYear);
    });

}  // namespace

Date At(std::uint64_t serverTime) {
    if (serverTime >= firstYear) serverTime -= firstYear;  // else the clock was put back
    Date date;
    date.day = static_cast<std::int64_t>(serverTime / dayLength);
    const std::uint64_t time = serverTime % dayLength;
    date.toNextDay = dayLength - time;

    const float done = static_cast<float>(time) / dayLength;
    // Stops at Night, so that there is always a next beginning to measure against. At 0.7 of the
    // day it is Dusk, half done: 0.05 of 0.1.
    while (date.moment < Night && done >= begins[date.moment + 1])
        ++date.moment;
    date.momentDone = (done - begins[date.moment]) / (begins[date.moment + 1] - begins[date.moment]);

    // Less than a whole year, so the loop ends within the four seasons. With 7 days each, day 30
    // becomes day 2, in spring.
    std::int64_t day = DayOfYear(date.day);
    while (day >= DaysOf(date.season))
        day -= DaysOf(date.season++);
    date.seasonDone = (day + done) / DaysOf(date.season);
    return date;
}

Season SeasonOf(std::int64_t day) {
    std::int32_t season = Spring;
    for (day = DayOfYear(day); day >= DaysOf(season); ++season)
        day -= DaysOf(season);
    return static_cast<Season>(season);
}

}  // namespace calendar
