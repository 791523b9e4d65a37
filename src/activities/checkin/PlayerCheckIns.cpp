/*
 * Works out from the server's clock and the stored records which day of the first week it is,
 * which gifts were taken and whether today's gift of the cycle is still to be had.
 */
#include "activities/checkin/PlayerCheckIns.h"

#include <algorithm>

#include "player/PlayerPart.h"
#include "session/TimeComponent.h"

PLAYER_PART(PlayerCheckIns);

std::int32_t PlayerCheckIns::GetPersonTodayPos() const {
    constexpr std::uint64_t day = 86'400'000;
    const std::uint64_t begin = personalCheckIn ? personalCheckIn->BeginCheckInTime : 0;
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Without a beginning the day is 0, not the huge number that counting from 0 would give.
    if (begin == 0) return 0;
    // The comparison comes first because the subtraction is unsigned and would wrap. 36 hours
    // after the beginning, 129,600,000 / 86,400,000 gives day 1.
    return now < begin ? -1 : static_cast<std::int32_t>((now - begin) / day);
}

bool PlayerCheckIns::IsPersonalOutOfDate() const {
    const std::int32_t today = GetPersonTodayPos();
    return today < 0 || today > lastDay;
}

bool PlayerCheckIns::IsPersonalTodayFinish() const {
    return !IsPersonalOutOfDate() && personalCheckIn && personalCheckIn->IsTaken(GetPersonTodayPos());
}

bool PlayerCheckIns::IsTakenUntil(std::int32_t day) const {
    // A day below 0 checks nothing and gives true, as does a missing record; a day past the week
    // is cut to the last one.
    for (std::int32_t one = 0; personalCheckIn && one <= std::min(day, lastDay); ++one)
        if (!personalCheckIn->IsTaken(one)) return false;
    return true;
}

std::int32_t PlayerCheckIns::GetFirstMakeUpDayPos() const {
    for (std::int32_t day = 0; day <= lastDay; ++day)
        if (personalCheckIn && !personalCheckIn->IsTaken(day)) return day;
    return 0;
}

bool PlayerCheckIns::IsDailyFinish() const {
    return dailyCheckIn.NextCheckInTime > TimeComponent::GetServerTime();
}
