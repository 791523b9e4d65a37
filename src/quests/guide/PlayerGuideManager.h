#pragma once

#include <optional>
#include <vector>

#include "engine/core/life/Callback.h"
#include "engine/core/life/Ref.h"
#include "engine/math/Vector.h"
#include "events/QuestEvents.h"
#include "protocol/enums/ToolFuncType.h"
#include "protocol/records/QuestRecords.h"
#include "quests/guide/GuideTypes.h"

class Building;
class QuestGuidePoint;
struct MapAreaStronghold;
struct TradeBaseList;

/// Leads the player to what a quest, an event or a window speaks of. It hears `RequestGuidePlayer`, which any
/// room may raise:
///
///     ZOREvent::Raise(RequestGuidePlayer{static_cast<int>(eGuideType::ToNpc), npc});
///
/// Whoever is elsewhere is asked first whether they want to go there. Where the ways lead is in
/// `GuideTargets.cpp`.
namespace PlayerGuideManager {

using Deal = Callback<void()>;

void RequestGuidePlayer(const ::RequestGuidePlayer& e);
/// To whom has yet to ask for it, or waits for it, once it is complete; until then to what is to be done.
/// Some lead nowhere.
void GuideToQuest(const Protocol::Data::QuestData& quest);

// Runs the deed where it can be done: at once, or when the player has come there

void checkAtSelfVillage(const Deal& dealFunc);
void checkAtAnyVillage(const Deal& dealFunc);
void checkAtOtherVillage(const Deal& dealFunc);
/// Asks whether to go there. After a no the deed waits all the same.
void checkAtBigMap(const Deal& dealFunc);
/// Asks whether to go home. After a no the deed waits all the same.
void askToBackSelfVillage(const Deal& dealFunc, bool onlySelfVillage);

// The ways. What isn't there is told.

void GuideRunToNPC(std::int32_t pKeyNpc);
void GuideRunToPosition(std::int32_t pKeyScene, std::int32_t x, std::int32_t y);
/// To the nearest of them; without one, to the page on which one can be built.
void GuideRunToBuilding(const std::vector<Building*>& buildings, std::int32_t buildingGroup,
                        std::int32_t buildingGroupSort);
void GuideOpenUI(eGuideOpenUIType type, std::int32_t param1, std::int32_t param2);
/// A tool group of -1 means any, a block group of 0 all land.
void GuideToCollectPoint(std::int32_t toolGroup, std::uint32_t blockGroupId);
void GuideToNearestHarvest();
/// To one of the player's own fields, rather where the tool is of use; the plough beside them. Whoever has
/// none is led to the place.
void GuideToFarm(ToolFuncType tool, Vector3 firstField);
void GuideToNearestFishingPoint();
void GuideToDomainBlockNearestFishingPoint(std::uint32_t blockGroupId);
bool GuideToNearestQuestGuidePoint(const std::vector<Ref<QuestGuidePoint>>& points);
/// A level of -1 means any.
void GuideToDomainBlock(std::uint32_t blockGroupId, std::int32_t level);
void GuideToNearestFarmLock();
/// To any friend who has a village.
void GuideToFriendFarm();
/// To a crop in another player's village that can still be harvested, or watered.
void GuideToOtherVillageFarm(bool isBorrowElseWatering);

// On the big map. A place opens its window.

void GuideToDungeonByPKey(std::int32_t dungeonPKey);
void GuideToTradeBaseByPKey(std::int32_t tradeBasePkey);
/// A `TradeBaseList.Type`; 0 for any.
void GuideToNearestTradeBase(std::int32_t tradeBaseType);
/// False for a hidden place of which the player has no news.
bool CheckTradeBaseListIsAvailable(const MapAreaStronghold& strongholdData,
                                   const TradeBaseList& tradeBaseList);

/// The quest window gives way to where the player is led.
void checkToCloseQuestUi();

}  // namespace PlayerGuideManager
