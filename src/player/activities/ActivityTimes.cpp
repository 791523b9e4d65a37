/*
 * Works out the moments at which a feast changes its stage, from the date parts and the delays in
 * its table row.
 */
#include "player/activities/ActivityTimes.h"

#include "data/rows/QuestsRows.h"
#include "session/clock/TimeConvert.h"

ActivityTimes::ActivityTimes(const ActivityList& activity) {
    constexpr std::int32_t longest = 315'359'999;
    std::tm date{};
    // `std::tm` counts years from 1900 and months from 0: March 2024 becomes 124 and 2.
    date.tm_year = activity.DeclareDateYear - 1900;
    date.tm_mon = activity.DeclareDateMonth - 1;
    date.tm_mday = activity.DeclareDateDay;
    date.tm_hour = activity.DeclareDateHour;
    date.tm_min = activity.DeclareDateMinute;
    declare = TimeConvert::UtcTimeToSeconds(date);
    // Each delay counts from the stage before, so the order matters: declare 1000, `StartDelay`
    // 100 and `EndDelay` 500 give start 1100 and end 1600.
    start = declare + activity.StartDelay;
    end = start + activity.EndDelay;
    reward = end + activity.RewardDelay;
    close = reward + activity.CloseDelay;
    // An `EndDelay` of 315'359'999 still counts as an end; one second more makes the feast
    // permanent.
    isPermanent = activity.EndDelay > longest;
}
