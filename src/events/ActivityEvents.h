#pragma once

#include <cstdint>

// Activities: keys are those of `ActivityList`.

/// The list of activities has come.
struct OnGetActivityData {};

/// The player's score and conditions of an activity have come.
struct OnGetActivityPlayerData {
    std::int32_t activityListKey = 0;
};

/// A condition is fulfilled. Its badges change afterwards.
struct OnUpdateActivityConditionData {
    std::int32_t activityListKey = 0;
    std::int32_t conditionIdx = 0;  // within the activity; the number of its conditions for an unknown one
};

// Achievements

/// An achievement's count or reward has changed.
struct OnUpdateAchievenmentInfo {
    std::int32_t index = 0;  // in the player's list
    std::int32_t rewardID = 0;
    bool playReward = false;  // its reward has just been taken
};

// Check-ins: what is known of them has changed. A change of the server's feature switches raises both.

struct OnGetPersonalCheckIn {};
struct OnGetDailyCheckIn {};
