// What the player reads when something on the farm isn't done.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

// Both serve more than one cause: isReady stands for a plot whose speed-up would cost nothing and
// for animals that have already finished.
constexpr std::int32_t lowLevel = 1900114, isReady = 1748012;

// Causes that several requests on a plot have in common. The protocol has a separate code for each
// request, the player reads the same sentence.
constexpr std::int32_t noField = 1748008, notYours = 1748009, isInUse = 1748010;
// Pairs the code of a refusal with the id of its text. A missing field gives 1748008 whether the
// player wanted to speed up, water, harvest or clear it, so a further code for that cause should
// take noField and not a number of its own. The text 1111000 for a tool of too low a level is
// shared with the gathering table below.
const RefusalText plots[] = {
    {Plant_FarmCountReachMax, 1748002},
    {Plant_DomainSpace, 1748003},
    {Plant_Q_Format_ToolLevelNotEnough, 1111000},
    {Plant_Q_Planting_PlayerLevelNotEnough, 1748004},
    {Plant_NoDomain, noField},
    {Plant_DomainObjNotFound, noField},
    {Plant_PlayerNotOwner, notYours},
    {Plant_InvalidPlantType, isInUse},
    {Plant_GetLevelListFail, lookAgain},
    {Plant_Q_SpeedUp_DomainObjNotFound, noField},
    {Plant_Q_SpeedUp_PlayerNotOwner, notYours},
    {Plant_Q_SpeedUp_PriceIsZero, isReady},
    {VillagePlantingQWatering_AlreadyWatering, 1748005},
    {VillagePlantingQWatering_NotInGrowing, 1748011},
    {VillagePlantingQWatering_DomainObjNotFound, noField},
    {VillagePlantingQWatering_PlayerNotOwner, notYours},
    {VillagePlantingQWatering_PlayerNotGuest, lookAgain},
    {VillagePlantingQWatering_GetWateringDataFail, lookAgain},
    {VillagePlantingQ_Harvest_FinishTimeCheckFail, 1748006},
    {VillagePlantingQ_Harvest_AlreadyHarvest, 1748007},
    {VillagePlantingQ_Harvest_StateCheckFail, 1748013},
    {VillagePlantingQ_Harvest_DomainObjNotFound, noField},
    {VillagePlantingQ_Harvest_PlayerNotOwner, notYours},
    {VillagePlantingQ_Harvest_PlayerNotGuest, lookAgain},
    {VillagePlantingQ_Harvest_GetPlantDataFail, lookAgain},
    {VillagePlantingQ_RemoveFormated_DomainObjNotFound, noField},
    {VillagePlantingQ_RemoveFormated_PlayerNotOwner, notYours},
    {VillagePlantingQ_RemoveFormated_NotFormated, isInUse},
};

// The list of what there is to gather is asked for without a tap: nobody hears that it doesn't come.
const RefusalText gathering[] = {
    {Collect_DomainNotFound, 1746011}, {Collect_ErrPKeyCollect, 1746011}, {Collect_NoCollectTimes, 1746012},
    {Collect_ErrPKeyTool, 1746013},    {Collect_ErrToolLevel, 1111000},   {Collect_ErrPKeyItem, lookAgain},
    {Friendship_NoActionPt, 1900030},  {Friendship_HelpNum, 1748024},
};

// The animals below use nothingYet and noMorePlaces too, so a change of either id changes what is
// read there as well.
constexpr std::int32_t notHere = 1749031, nothingYet = 1749032, noMorePlaces = 1749034;
// A wrong key and a wrong group both read as notHere, because the player can't tell them apart.
// Too low a level has a text of its own.
const RefusalText production[] = {
    {ProduceBuilding_NoBuilding, lookAgain},    {ProduceBuilding_ErrPKey, notHere},
    {ProduceBuilding_ErrGroup, notHere},        {ProduceBuilding_ErrLevel, lowLevel},
    {ProduceBuilding_ProduceFail, 1810109},     {ProduceBuilding_NoProduce, nothingYet},
    {ProduceBuilding_NoProductItem, 1810283},   {ProduceBuilding_ErrSpeedingCard, 1749033},
    {ProduceBuilding_UnlockFail, noMorePlaces},
};

// One animal that is finished and a whole house of them give the same text. A full house and a
// house with no more slots to add are kept apart: 1749035 for the first, noMorePlaces for the
// second.
const RefusalText animals[] = {
    {AnimalProduceManager_AnimalHouseNotExist, lookAgain},
    {AnimalProduceManager_AnimalNotExist, lookAgain},
    {AnimalProduceManager_GetTableDataAnimalListFail, lookAgain},
    {AnimalProduceManager_AnimalProduceIsFinish, isReady},
    {AnimalProduceManager_AllAnimalInHouseProduceFinish, isReady},
    {AnimalProduceManager_AnimalCountInHouseReachMax, 1749035},
    {AnimalProduceManager_AnimalSlotCountReachMax, noMorePlaces},
    {AnimalProduceManager_HouseHaveAnimal, 1749036},
    {AnimalProduce_GatherProduct_NoProductCanGet, nothingYet},
};

}  // namespace
