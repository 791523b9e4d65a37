// What the player reads when something isn't built, or land isn't laid.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

// Ids of texts, named by what they tell the player. Several refusals share one, so changing a
// constant changes the answer to each of them.
constexpr std::int32_t needsMore = 1723002, notNow = 1723004, isThere = 1880026;

constexpr std::int32_t noMore = 1723003;
// Pairs an error id with its text. A missing item, for instance, gets the same text as missing
// money at the block maker.
const RefusalText buildings[] = {
    {Building_DomainSpace, 1723001}, {Building_ErrItem, needsMore},  {Building_CountLimit, noMore},
    {Building_IsLock, noMore},       {Building_DomainGroup, noMore}, {Building_InStorage, notNow},
    {Building_ErrObjState, notNow},  {Building_NoTimer, notNow},     {Building_NotForSale, 1723005},
    {Building_NoDomain, lookAgain},  {Building_NoObject, lookAgain}, {Building_ErrPKey, lookAgain},
};

constexpr std::int32_t farOff = 1900009;
// Land that is owned already and land that is unlocked already read the same to the player.
const RefusalText land[] = {
    {DomainBlock_PKeyIsExist, isThere},
    {DomainBlock_AlreadyUnlock, isThere},
    {DomainBlock_LevelMax, 1753051},
    {DomainBlock_LevelLimit, 1900114},
    {DomainBlock_SpaceNotOpen, farOff},
    {DomainBlock_ErrIndex, farOff},
    {DomainBlock_NoModify, 1753052},
    {DomainBlock_ModifyRemoveInvalid, 1810153},
    {DomainBlock_PlayerAuth, lookAgain},
    {DomainBlock_ErrPKeyDomainBlock, lookAgain},
    {DomainBlock_ErrDomainBlockSpaceNum, lookAgain},
    {DomainBlock_Fail, lookAgain},
};

constexpr std::int32_t isWorking = 1810739;
// A maker that is already at work and one whose time isn't up give the same answer, as the player
// can only wait in both cases.
const RefusalText blockMaker[] = {
    {Forge_AlreadyProduce, isWorking}, {Forge_TimeNotDone, isWorking},  {Forge_ProduceDone, 1811067},
    {Forge_StuffPlace, 1811064},       {Forge_StuffNotEnough, 1880018}, {Forge_NoMoney, needsMore},
    {Forge_NoProduce, 1749032},        {Forge_Data, lookAgain},
};

}  // namespace
