/*
 * Turns events of the game into tracking reports. A feature raises its event, the handler for that
 * type picks a name and the keys worth sending, and Track adds who the player is before passing it
 * all to InitFlowHelper. The array at the end ties the handlers to their events, so the features
 * needn't know about tracking. Code without a fitting event may call Track directly.
 */
#include "hud/PlayReports.h"

#include <array>

#include <fmt/format.h>

#include "account/sdk/BraskData.h"
#include "data/GameDataManager.h"
#include "data/rows/QuestsRows.h"
#include "events/BigMapEvents.h"
#include "events/BuildingEvents.h"
#include "events/FarmEvents.h"
#include "events/LessonEvents.h"
#include "events/QuestEvents.h"
#include "events/RegEvent.h"
#include "events/ShopEvents.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/enums/quests/QuestDataType.h"

void PlayReports::Track(const std::string& event, const TrackedValues& more) {
    const auto& player = PlayerData::Of<PlayerProfile>();
    TrackedValues values{{"PID", std::to_string(player.PlayerId())},
                         {"Level", std::to_string(player.data.Level)}};
    // Appended after id and level, so those two lead in every report, even when the event brings
    // no values of its own.
    values.insert(values.end(), more.begin(), more.end());
    InitFlowHelper::SharedInstance().OnGameTrack(event, values, true);
}

namespace {

using PlayReports::Track;

void TrackBuilding(const OnBuildingOrdered& order) {
    Track("Behavior_Building", {{"PKey", std::to_string(order.BuildingPkey)}});
}
void TrackCatch(const OnCatchSeen&) {
    Track("Behavior_FishEnd");
}
void TrackOrder(const OnOrderDelivering& order) {
    Track("Behavior_Instant_Orderl_0", {{"PKey", std::to_string(order.PKeyOrder)}});
}
void TrackGuildQuest(const OnQuestCompleted& done) {
    const auto quest = GameDataManager::GetData<QuestList>(done.PKeyQuest, Key::Full, false);
    // Only guild quests are reported. A quest missing from the table is passed over, and the row
    // keeps its type as a plain number, hence the cast.
    if (quest && quest->Type == static_cast<std::int32_t>(eQuestDataType::Guild))
        Track("Behavior_GuildQuest", {{"PKey", std::to_string(done.PKeyQuest)}});
}
void TrackExchange(const OnExchangeClaimed& claim) {
    Track("Behavior_Exchange", {{"PKey", std::to_string(claim.PKeyExchange)}});
}
void TrackSpeedUp(const OnSpeedUp& done) {
    // The place is the value of done.What, which must therefore lie between 0 and 3. A new kind of
    // speed-up needs its name added here, at the same place.
    constexpr std::array names{"", "Product", "Build", "Animal"};
    const bool byCard = done.CardPKey != 0;
    // With What at 2 and card 5 the name is Behavior_Instant_Build_1, and spPKey carries 5.
    // Without a card it ends in 0 and spPKey is left out.
    const std::string event =
        fmt::format("Behavior_Instant_{}_{}", names[static_cast<std::size_t>(done.What)], byCard ? 1 : 0);
    TrackedValues values{{"PKey", std::to_string(done.PKey)}};
    if (byCard) values.emplace_back("spPKey", std::to_string(done.CardPKey));
    Track(event.c_str(), values);
}
void TrackLand(const OnLandOrdered& order) {
    Track(order.IsUpgrade ? "Behavior_Domainblock_up" : "Behavior_Domainblock",
          {{"Pkey", std::to_string(order.BlockPkey)}});
}
void TrackDeparture(const OnTradePointOrderStarted&) {
    Track("Behavior_Trade_Start");
}
void TrackCaravan(const OnCaravanPlucked&) {
    Track("Behavior_Trade_GetReward");
}
void TrackWayToMap(const OnLeaveForBigMap&) {
    const std::uint32_t own = PlayerData::Of<PlayerProfile>().village.VillageId;
    // Both the kind of place and its id must fit, as the id alone could belong to something other
    // than a village. If the player's own is 12, being in village 12 gives Behavior_World, and
    // being in village 30 gives Behavior_Visit_World.
    const bool isHome = CacheLoginData::UnitType == eBigMapUnitType::Village &&
                        CacheLoginData::village_id() == static_cast<std::int32_t>(own);
    Track(isHome ? "Behavior_World" : "Behavior_Visit_World");
}
void TrackWayHome(const OnHomeFromBigMap&) {
    Track("Behavior_World_Back");
}
void TrackVisit(const OnVisitFromBigMap&) {
    Track("Behavior_Visit");
}
void TrackStep(const OnLessonStepFinished& step) {
    Track("Tutorial", {{"RecordIdx", std::to_string(step.RecordIdx)}});
}
void TrackSkip(const OnLessonSkipped& lesson) {
    Track("Tutorial_Skip",
          {{"Tid", std::to_string(lesson.Tid)}, {"RecordIdx", std::to_string(lesson.RecordIdx)}});
}

/// Somebody who knows the game a little is asked what they think of it.
void AskForRating(const OnLessonRecorded& step) {
    constexpr std::int32_t stepThatAsks = 159;
    // The fallback of -1 keeps a missing variable from matching an ordinary step.
    if (step.RecordIdx == GameDataManager::GetVariableInteger(stepThatAsks, -1))
        BraskData::Instance().AppRating();
}

// The handlers can't be reached from outside this source file, so one that isn't listed here never
// runs.
const RegEvent listeners[] = {&TrackBuilding, &TrackCatch, &TrackOrder,     &TrackGuildQuest, &TrackExchange,
                              &TrackSpeedUp,  &TrackLand,  &TrackDeparture, &TrackCaravan,    &TrackWayHome,
                              &TrackWayToMap, &TrackVisit, &TrackStep,      &TrackSkip,       &AskForRating};

}  // namespace
