#include "ivra/time/Calendar.h"

#include "data/rows/SystemRows.h"
#include "ivra/tables/Tables.h"

namespace calendar {
namespace {

std::int64_t DaysOf(std::int32_t season) {
    for (const TimeList& row : tables::Rows<TimeList>())
        if (row.SeasonType == season && row.SeasonGameDay > 0) return row.SeasonGameDay;
    return 7;
}

/// When dawn, day, dusk and night begin, and the day ends.
constexpr float begins[] = {0, 0.1f, 0.55f, 0.65f, 1};

}  // namespace

Date At(std::uint64_t serverTime) {
    Date date;
    date.day = static_cast<std::int64_t>(serverTime / dayLength);
    const std::uint64_t time = serverTime % dayLength;
    date.toNextDay = dayLength - time;

    const float done = static_cast<float>(time) / dayLength;
    while (date.moment < Night && done >= begins[date.moment + 1])
        ++date.moment;
    date.momentDone = (done - begins[date.moment]) / (begins[date.moment + 1] - begins[date.moment]);

    std::int64_t day = date.day % (DaysOf(Spring) + DaysOf(Summer) + DaysOf(Fall) + DaysOf(Winter));
    while (day >= DaysOf(date.season))
        day -= DaysOf(date.season++);
    date.seasonDone = (day + done) / DaysOf(date.season);
    return date;
}

}  // namespace calendar
