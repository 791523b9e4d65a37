// What the player reads when a quest or an order doesn't go on.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t lowLevel = 1900114;

constexpr std::int32_t enoughToDo = 1810238, isDone = 1773902;
const RefusalText quests[] = {
    {PlayerQuestProgress_Full, enoughToDo},     {PlayerQuestProgress_Limit, enoughToDo},
    {PlayerQuestProgress_NotComplete, 1773901}, {PlayerQuestProgress_Finish, isDone},
    {PlayerQuestProgress_Exist, 1773903},       {PlayerQuestProgress_NotGiveup, 1773904},
    {PlayerQuestProgress_PreQuest, 1770011},    {PlayerQuestProgress_LevelLower, lowLevel},
    {PlayerQuestProgress_LevelUpper, isDone},   {PlayerQuestProgress_NotFound, lookAgain},
    {PlayerQuestProgress_NotExist, lookAgain},  {PlayerDailyReward_AlreadyDone, isDone},
    {PlayerDailyReward_NotEnough, 1810970},     {PlayerDailyReward_OutOfRange, lookAgain},
    {PlayerDailyReward_NotFound, lookAgain},
};

// The board asks by itself for new orders and for those of others: nobody hears that they don't come.
constexpr std::int32_t isShared = 1776112, tooLate = 1900167, isHere = 1776111;
const RefusalText orders[] = {
    {Order_DailyLimit, 1810260},       {Order_CompleteConditionFail, 1620005},
    {Order_CheckRewardFail, 1810104},  {Order_CashNotEnough, 1723002},
    {Order_InHelp, isShared},          {Order_AlreadyAddHelp, isShared},
    {Order_HelpOrderTimes, 1776113},   {Order_NotAssistHelp, 1776114},
    {Order_NotAddHelp, tooLate},       {Order_AlreadyAssistHelp, tooLate},
    {Order_NoCooldown, isHere},        {Order_CooldownOver, isHere},
    {Order_OrderIsInvalid, lookAgain}, {Order_ErrIndex, lookAgain},
};

}  // namespace
