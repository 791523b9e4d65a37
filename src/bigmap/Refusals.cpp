// What the player reads when something on the big map isn't done. Why the village can't move is told by its
// own dialog.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t cantBeKept = 1754203, cantBeReached = 1810346, mapIsClosed = 1900002;

const RefusalText places[] = {
    {BigMap_Shutdown, mapIsClosed},         {BigMap_BookMarkFail_Idx, lookAgain},
    {BigMap_BookMarkFail_Grid, cantBeKept}, {BigMap_BookMarkFail_Type, cantBeKept},
    {BigMap_BookMarkFail, cantBeKept},
};

const RefusalText looks[] = {
    {VillageSkin_PKey, lookAgain},      {VillageSkin_Item, 1900114},     {VillageSkin_ItemPrice, lookAgain},
    {VillageSkin_AlreadyHave, 1754201}, {VillageSkin_DontHave, 1754202}, {VillageSkin_Money, 1900138},
};

/// What isn't here is told by the window that asks, or nobody has asked for it.
const RefusalText trade[] = {
    {BigMap_SendCaravanFail_NoIdleHorse, 1800326},
    {BigMap_SendCaravanFail_NoHorseData, 1900066},
    {BigMap_SendCaravanFail_Rent, 1811387},
    {BigMap_SendCaravanFail_RentExpire, 1811276},
    {BigMap_SendCaravanFail_NoIdleCaravan, 1810135},
    {BigMap_SendCaravanFail_Limit, 1900114},  // the player's level
    {BigMap_SendCaravanFail_NoMissionData, cantBeReached},
    {BigMap_SendCaravanFail_NoEntity, cantBeReached},
    {BigMap_SendCaravanFail_CantStay, 1810339},  // at so many stations
    {BigMap_SendCaravanFail_CantFlash, 1754522},
    {BigMap_SendCaravanFail_CheatNum, 1900119},  // more than the animal carries
    {BigMap_SendCaravanFail_RideDis, 1811049},
    {BigMap_SendCaravanFail_CDTime, 1754521},
    {BigMap_SendCaravanFail, 1810345},  // it rests where it may no longer be
    {BigMap_CaravanPluckFail_CantReturn, 1810053},
    {BigMap_UseInfoFail_NoEntity, cantBeReached},
    {BigMap_UseInfoFail_NoInfoComp, 1900114},
    {BigMap_UseInfoFail_CheatNum, 1754523},
    {BigMap_CancelStayUnitFail, lookAgain},
};

}  // namespace
