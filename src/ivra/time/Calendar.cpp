#include "ivra/time/Calendar.h"

namespace calendar {
namespace {

constexpr std::int64_t daysOfSeason = 7;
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

    date.season = static_cast<std::int32_t>(date.day / daysOfSeason % 4);
    date.seasonDone = (date.day % daysOfSeason + done) / daysOfSeason;
    return date;
}

}  // namespace calendar
