// What the player reads when a gift, a step or a star isn't given.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

// The feasts and the stars share isTaken, and both check-ins share takenToday, so a changed number
// shows in each of these places.
constexpr std::int32_t notYet = 1810970, takenToday = 1759093, isTaken = 1759094;

// A closed and a disabled activity read the same to the player. Rows that can't be found give
// lookAgain.
const RefusalText feasts[] = {
    {PlayerActivity_ActivityClosed, 1759091},
    {PlayerActivity_ActivityDisable, 1759091},
    {PlayerActivity_ScoreNotEnough, 1759092},
    {PlayerActivity_AlreadyFinish, isTaken},
    {PlayerActivity_PKeyActivityListNotFound, lookAgain},
    {PlayerActivity_PKeyActivityConditionNotFound, lookAgain},
};

// Both check-ins say takenToday when today's gift is gone; a wrong position, range or group, or a
// feature that is off, gives lookAgain.
const RefusalText gifts[] = {
    {PlayerPersonalCheckIn_AlreadyCheckIn, takenToday},   {PlayerPersonalCheckIn_OutOfRange, lookAgain},
    {PlayerPersonalCheckIn_ErrMakeUpPosition, lookAgain}, {PlayerPersonalCheckIn_NotTurnOnFeature, lookAgain},
    {PlayerDailyCheckIn_TimeIsNotUp, takenToday},         {PlayerDailyCheckIn_ErrGroup, lookAgain},
    {PlayerDailyCheckIn_NotTurnOnFeature, lookAgain},
};

// CountLimit is the only one here that tells the player to go on; the two isTaken entries cover a
// star that was taken.
const RefusalText stars[] = {
    {PlayerAchievement_CountLimit, notYet},       {PlayerAchievement_AlreadyReward, isTaken},
    {PlayerAchievement_RewardStarLimit, isTaken}, {PlayerAchievement_NoReward, lookAgain},
    {PlayerAchievement_NoAchievement, lookAgain},
};

}  // namespace
