// What the player reads when something can't be done with their things, or isn't unlocked.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

// One text for two errors in things: PlayerItem_NotEnough and Treasure_NoItem.
constexpr std::int32_t noneLeft = 1748001;

// Each row pairs an error id with the number of its text. Errors with lookAgain share one text, so
// the player can't tell them apart.
const RefusalText things[] = {
    {PlayerItem_Full, 1810053},       {PlayerItem_NotEnough, noneLeft}, {PlayerItem_NotFound, lookAgain},
    {PlayerItem_PriceError, 1723005}, {PlayerItem_Unusable, 1768052},   {PlayerCurrency_NotEnough, 1723002},
    {Treasure_NoItem, noneLeft},      {Treasure_NoChoice, 1768011},     {Treasure_NoTreasure, lookAgain},
    {Treasure_NoDrop, lookAgain},     {Treasure_TypeErr, lookAgain},
};

// Here only Unlock_NotExist and Unlock_UnlockDataFailed share a text; the other five each have
// their own.
const RefusalText unlocks[] = {
    {Unlock_AlreadyDone, 1880026},        {Unlock_FrontFailed, 1770011},    {Unlock_QuestFailed, 1770012},
    {Unlock_LevelNotEnough, 1900114},     {Unlock_ItemDataFailed, 1880018}, {Unlock_NotExist, lookAgain},
    {Unlock_UnlockDataFailed, lookAgain},
};

const RefusalText likes[] = {
    {Friendship_LikePushNum, 1811034},
    {Friendship_NoTarget, 1810074},
};

}  // namespace
