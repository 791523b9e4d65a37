#pragma once

#include <optional>

#include "player/PlayerData.h"
#include "protocol/records/CheckInRecords.h"

/// The gifts of the day: `CheckIns()`. Seven for the player's first week, of which a missed one can be made
/// up for, then a cycle of five. Days count from 0.
class PlayerCheckIns {
public:
    /// None before the player is in the village for the first time.
    std::optional<Protocol::Data::sPersonalCheckIn> personalCheckIn;
    Protocol::Data::sDailyCheckIn dailyCheckIn;
    std::optional<Protocol::Outer::CheckIn::GroupPKeys> dailyCheckInPKeys;

    // For the chain after the login: what is still to be asked today, and whether the answer is on its way
    bool checkPersonal = true, checkDaily = true, isAsking = false;

    // The first week

    /// The present day; below 0 or from 7 on the week isn't now.
    std::int32_t GetPersonTodayPos() const;
    bool IsPersonalOutOfDate() const;
    bool IsPersonalTodayFinish() const;
    /// Taken for every day that there is.
    bool IsPersonalFinish() const { return IsTakenUntil(lastDay); }
    /// Taken for every day up to today.
    bool IsPersonalCanCheckFinish() const { return IsTakenUntil(GetPersonTodayPos()); }
    /// The first day without its gift; 0 when there is none.
    std::int32_t GetFirstMakeUpDayPos() const;

    // The cycle

    /// Today's gift was taken.
    bool IsDailyFinish() const;

private:
    static constexpr std::int32_t lastDay = Protocol::Constant::cFlagPersonalCheckInMax - 1;

    bool IsTakenUntil(std::int32_t day) const;
};

inline PlayerCheckIns& CheckIns() {
    return PlayerData::Of<PlayerCheckIns>();
}
