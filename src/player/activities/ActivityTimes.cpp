#include "player/activities/ActivityTimes.h"

#include "data/rows/QuestsRows.h"
#include "session/clock/TimeConvert.h"

ActivityTimes::ActivityTimes(const ActivityList& activity) {
    constexpr std::int32_t longest = 315'359'999;
    std::tm date{};
    date.tm_year = activity.DeclareDateYear - 1900;
    date.tm_mon = activity.DeclareDateMonth - 1;
    date.tm_mday = activity.DeclareDateDay;
    date.tm_hour = activity.DeclareDateHour;
    date.tm_min = activity.DeclareDateMinute;
    const auto after = [](std::uint64_t time, std::int32_t delay) {
        return time + static_cast<std::uint64_t>(delay);
    };
    declare = static_cast<std::uint64_t>(TimeConvert::UtcTimeToSeconds(date));
    start = after(declare, activity.StartDelay);
    end = after(start, activity.EndDelay);
    reward = after(end, activity.RewardDelay);
    close = after(reward, activity.CloseDelay);
    isPermanent = activity.EndDelay > longest;
}
