/*
 * Turns a request for guidance into a deed and sees that it runs where it can.
 * `RequestGuidePlayer`, raised as an event or called by `GuideToQuest`, looks the type up in a
 * table that pairs a check of the player's whereabouts with the function that leads. The check
 * runs the deed at once, refuses it, or puts it in `Waiting` and asks the player to travel. When
 * the game changes to basic control or to the big map, the listeners run what waits there.
 */
#include "quests/guide/PlayerGuideManager.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "bigmap/WorldList.h"
#include "data/GameDataManager.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/RegEvent.h"
#include "events/WorldEvents.h"
#include "farm/gathering/CollectEntity.h"
#include "player/CacheLoginData.h"
#include "player/PlayerPart.h"
#include "player/PlayerUnit.h"
#include "quests/QuestService.h"
#include "session/StateManager.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/domain/Building.h"

namespace PlayerGuideManager {
namespace {

using Request = ::RequestGuidePlayer;

// Deeds that wait until the player is there

struct Waiting {
    // The flag is kept with the deed because basic control is also reached in other players'
    // villages, where some deeds have to go on waiting.
    struct One {
        Deal deal;
        bool onlySelfVillage;
    };
    std::vector<One> all;  // in the order of asking
    // No flag is needed here: whatever waits for the big map can run as soon as it is reached.
    std::vector<Deal> onBigMap;
};

/// A dungeon isn't, although the last village is still known there.
bool IsInSelfVillage() {
    return CacheLoginData::UnitType == eBigMapUnitType::Village && CacheLoginData::IsSelfVillage();
}

void GoOn(const OnChangedToBasicControlState&) {
    auto& waiting = PlayerData::Of<Waiting>().all;
    // The list is emptied before any deed runs, as a deed may itself ask for guidance and add to
    // it; adding to the list being walked would invalidate the loop. In another player's village,
    // deeds for home go back into the list in their old order and the rest run.
    for (const Waiting::One& one : std::exchange(waiting, {}))
        if (one.onlySelfVillage && !IsInSelfVillage())
            waiting.push_back(one);
        else
            one.deal();
}
void GoOnOnBigMap(const OnChangedToBigMapState&) {
    // Emptied first for the same reason as above. A deed that is queued meanwhile waits for the
    // next change to the big map.
    for (const Deal& deal : std::exchange(PlayerData::Of<Waiting>().onBigMap, {}))
        deal();
}
// Registers the handlers when the program starts; nothing else in this file connects them to their
// events.
const RegEvent listeners[] = {&GoOn, &GoOnOnBigMap, &RequestGuidePlayer};

// What leads where

constexpr std::int32_t anyTool = -1, anyLevel = -1;

// Land groups are unsigned in the functions that lead, whereas the parameters of a request are
// signed.
std::uint32_t Group(const Request& e) {
    return static_cast<std::uint32_t>(e.Param1);
}

// `check` is given the finished deed and decides whether and when it runs; `lead` does the leading
// and can assume that the player is in the right place.
struct Guidance {
    eGuideType type;
    void (*check)(const Deal& dealFunc);
    void (*lead)(const Request& e);
};

// Tool group and land are template arguments because the table holds plain function pointers,
// which can't capture anything. Without `onLand` the group passed is 0, which stands for all land.
template <std::int32_t tools, bool onLand>
void ToCollectPoint(const Request& e) {
    GuideToCollectPoint(tools, onLand ? Group(e) : 0);
}

constexpr auto home = &checkAtSelfVillage, anywhere = &checkAtAnyVillage, away = &checkAtOtherVillage;

// Searched by type, so the order is free and gaps in the enum do no harm. A new `eGuideType` needs
// a row here, or its requests end as a log entry.
const Guidance guidances[] = {
    {eGuideType::ToNpc, home, [](const Request& e) { GuideRunToNPC(e.Param1); }},
    {eGuideType::OpenUI, anywhere,
     [](const Request& e) { GuideOpenUI(static_cast<eGuideOpenUIType>(e.Param1), e.Param2, e.Param3); }},
    {eGuideType::ToPosition, home,
     [](const Request& e) { GuideRunToPosition(e.Param1, e.Param2, e.Param3); }},
    {eGuideType::ToBuildingByGroup, home,
     [](const Request& e) {
         GuideRunToBuilding(Building::GetBuildingByLevelGroup(e.Param1), e.Param2, e.Param3);
     }},
    {eGuideType::ToBuildingByPKey, home,
     [](const Request& e) { GuideRunToBuilding(Building::GetBuildingByPkey(e.Param1), e.Param2, e.Param3); }},
    {eGuideType::ToProductBuilding, home,
     [](const Request& e) {
         const auto type = static_cast<eBuildingType>(e.Param1);
         GuideRunToBuilding(Building::GetBuildingByBuildingType(type), e.Param2, e.Param3);
     }},
    {eGuideType::ToNearestHarvestFarm, home, [](const Request&) { GuideToNearestHarvest(); }},
    {eGuideType::ToFarm, home,
     [](const Request& e) {
         // The second and third number are the x and z of the fallback place, used when the player
         // has no field.
         GuideToFarm(static_cast<ToolFuncType>(e.Param1),
                     {static_cast<float>(e.Param2), 0, static_cast<float>(e.Param3)});
     }},
    {eGuideType::ToNearestFishingPoint, anywhere, [](const Request&) { GuideToNearestFishingPoint(); }},
    {eGuideType::ToDomainBlockNearestFishingPoint, anywhere,
     [](const Request& e) { GuideToDomainBlockNearestFishingPoint(Group(e)); }},
    {eGuideType::ToNearestCollectPoint_Mine, anywhere,
     &ToCollectPoint<CollectEntity::MINING_TOOL_GROUP, false>},
    {eGuideType::ToDomainBlockNearestCollectPoint_Mine, anywhere,
     &ToCollectPoint<CollectEntity::MINING_TOOL_GROUP, true>},
    {eGuideType::ToNearestCollectPoint_Wood, anywhere,
     &ToCollectPoint<CollectEntity::WOOD_TOOL_GROUP, false>},
    {eGuideType::ToDomainBlockNearestCollectPoint_Wood, anywhere,
     &ToCollectPoint<CollectEntity::WOOD_TOOL_GROUP, true>},
    {eGuideType::ToNearestCollectPoint_Glove, anywhere,
     &ToCollectPoint<CollectEntity::PICK_TOOL_GROUP, false>},
    {eGuideType::ToDomainBlockNearestCollectPoint_Glove, anywhere,
     &ToCollectPoint<CollectEntity::PICK_TOOL_GROUP, true>},
    {eGuideType::ToNearestCollectPoint_Any, anywhere, &ToCollectPoint<anyTool, false>},
    {eGuideType::ToDomainBlock, home, [](const Request& e) { GuideToDomainBlock(Group(e), anyLevel); }},
    {eGuideType::ToDomainBlockWithLevel, home,
     [](const Request& e) { GuideToDomainBlock(Group(e), e.Param2); }},
    {eGuideType::ToNearestFarmLock, home, [](const Request&) { GuideToNearestFarmLock(); }},
    {eGuideType::ToFriendFarm, [](const Deal& dealFunc) { dealFunc(); },
     [](const Request&) { GuideToFriendFarm(); }},
    {eGuideType::ToDungeonByPKey, &checkAtBigMap, [](const Request& e) { GuideToDungeonByPKey(e.Param1); }},
    {eGuideType::ToTradeBaseByPKey, &checkAtBigMap,
     [](const Request& e) { GuideToTradeBaseByPKey(e.Param1); }},
    {eGuideType::ToNearestTradeBase, &checkAtBigMap,
     [](const Request& e) { GuideToNearestTradeBase(e.Param1); }},
    {eGuideType::ToBigMap, &checkAtBigMap, [](const Request&) { Log::Info("到達大地圖～"); }},
    {eGuideType::ToOtherVillageHarvestFarm, away, [](const Request&) { GuideToOtherVillageFarm(true); }},
    {eGuideType::ToOtherVillageWateringFarm, away, [](const Request&) { GuideToOtherVillageFarm(false); }},
};

/// Land and buildings are changed at home only, and only there hang the player's orders.
bool OpensAtHomeOnly(const Request& e) {
    using enum eGuideOpenUIType;
    const auto window = static_cast<eGuideOpenUIType>(e.Param1);
    // The type has to be tested as well, because `Param1` means a window only for `OpenUI`. For
    // `ToNpc` a 9 is a villager's key, not `UIBuild`.
    return static_cast<eGuideType>(e.GuideType) == eGuideType::OpenUI &&
           (window == UIDomainblockSetNew || window == UIBuild || window == UIOrder);
}

}  // namespace

void RequestGuidePlayer(const Request& e) {
    try {
        // Points into the table, or to its end for an unknown type. The deed made below holds its
        // own copy of the request, since it may run long after the event is gone.
        const auto* found =
            std::ranges::find(guidances, static_cast<eGuideType>(e.GuideType), &Guidance::type);
        if (found == std::end(guidances))
            Log::Error("例外的引導類型：{}", e.GuideType);
        else
            (OpensAtHomeOnly(e) ? home : found->check)(
                {UIManager::instance(), [lead = found->lead, e] { lead(e); }});
        // Reached once the check has returned, so the step is reported even while the deed still
        // waits for the player to arrive.
        TutorialManager2::CheckStepFinish(TeachConditionType::GuideProcess);
    } catch (const std::exception& error) {
        // Catches what the check throws, and the deed too if it ran at once, so that a failed
        // request doesn't reach whoever raised it.
        Log::Error("新手導引出錯！{} ({}, {}, {}), errMes:{}", e.GuideType, e.Param1, e.Param2, e.Param3,
                   error.what());
    }
}

void GuideToQuest(const Protocol::Data::QuestData& quest) {
    const auto row = GameDataManager::GetData<QuestList>(quest.PKeyQuest, Key::Full, false);
    if (!row) return;
    const bool isUntold = QuestService::CheckAcceptQuest(quest.PKeyQuest, eQuestDataType::None);
    // A quest that is under way but not complete leads to its own goal. One not yet accepted, or
    // complete, leads to the villager in `ReturnBiology`. A 0 in the field concerned means there
    // is nowhere to lead.
    if (!isUntold && !QuestService::CheckQuestComplete(quest.PKeyQuest)) {
        if (row->GuideType != 0)
            RequestGuidePlayer({row->GuideType, row->GuideParam01, row->GuideParam02, row->GuideParam03});
    } else if (row->ReturnBiology != 0) {
        RequestGuidePlayer({static_cast<std::int32_t>(eGuideType::ToNpc), row->ReturnBiology});
    }
}

// Where the player has to be

void checkAtSelfVillage(const Deal& dealFunc) {
    // Both are needed: being at home isn't enough while the game is in another state, and basic
    // control may also be had elsewhere.
    if (StateManager::IsState<StateBasicControl>() && IsInSelfVillage()) return dealFunc();
    askToBackSelfVillage(dealFunc, true);
}

void checkAtAnyVillage(const Deal& dealFunc) {
    if (StateManager::IsState<StateBasicControl>()) return dealFunc();
    askToBackSelfVillage(dealFunc, false);
}

void checkAtOtherVillage(const Deal& dealFunc) {
    constexpr std::int32_t visitSomebody = 1810916;
    // The big map is excluded separately, as the village test alone doesn't tell that the player
    // has left. There is nothing to wait for here: the player is told to visit somebody, and the
    // deed is dropped.
    if (!StateManager::IsState<StateBigMap>() && !CacheLoginData::IsSelfVillage()) return dealFunc();
    UIPromptMessage::CenterMsg(visitSomebody);
}

void checkAtBigMap(const Deal& dealFunc) {
    constexpr std::int32_t goToMap = 1810903;
    if (StateManager::IsState<StateBigMap>()) return dealFunc();
    // If the map is refused, the deed is dropped before it gets into the list, and no question is
    // asked.
    if (UIPromptMessage::Refuse(PlayerData::Of<PlayerUnit>().WhyNoMap())) return;
    // Queued before the question is shown, so it is in place whenever the map opens, by this
    // answer or later by another way.
    PlayerData::Of<Waiting>().onBigMap.push_back(dealFunc);
    UIHint::ShowHint(
        HintType::YesNo, goToMap, +[] { ZORProtocol::Q_QueryWorldList(); });
}

void askToBackSelfVillage(const Deal& dealFunc, bool onlySelfVillage) {
    constexpr std::int32_t goHome = 1810915;
    // The deed stays queued whatever the answer. It runs at the next change to basic control that
    // satisfies `onlySelfVillage`, and asking twice queues it twice.
    PlayerData::Of<Waiting>().all.push_back({dealFunc, onlySelfVillage});
    UIHint::ShowHint(HintType::YesNo, goHome, &CacheLoginData::EnterOwnVillage);
}

}  // namespace PlayerGuideManager
