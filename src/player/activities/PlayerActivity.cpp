/*
 * Keeps the feasts that the server names, the player's progress in each, and the badges that
 * follow from both. A list from the server adds, updates or drops entries; progress is then
 * requested for entries that lack it, and later messages about scores and claims change the same
 * entries. Step badges are worked out again from the score and the claimed marks after such a
 * change. The keys of open feasts are kept in the device's settings, so that a later start can
 * tell new feasts from known ones. They have to be loaded before the first list arrives, or known
 * feasts would count as new.
 */
#include "player/activities/PlayerActivity.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "engine/system/Settings.h"
#include "events/ActivityEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/activities/ActivityRequests.h"
#include "player/activities/ActivityTimes.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "ui/TutorialManager2.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerActivity);

using Protocol::eActivityStage;

// Whether there is something to see

bool PlayerActivity::ActivityOpen() {
    const auto lock = GameDataManager::GetData<TutorialUnlockUi>(
        static_cast<std::int32_t>(TutorialUILockType::Box_Event), Key::Full, false);
    // Only a lock row that exists can hold the feasts back; without one, a single open feast is
    // enough.
    if (lock && !TutorialManager2::chechTeachStep(lock->RecordIndex)) return false;
    return std::ranges::any_of(PlayerData::Of<PlayerActivity>().PlayerActivitDataDic,
                               &PlayerActivityItemData::open);
}

std::int32_t PlayerActivity::WhyNotOpen() {
    constexpr std::int32_t noEvent = 1900171;
    return ActivityOpen() ? 0 : noEvent;
}

bool PlayerActivity::IsActvitiyAvaliable(eActivityStage stage) {
    return stage != eActivityStage::Invalid && stage != eActivityStage::Close;
}

bool PlayerActivity::CheckActivityOpen(const ActivityList& activity) {
    // The declared time is in seconds and the server's in milliseconds, hence the factor:
    // 1'700'000'000 becomes 1'700'000'000'000. The very moment of the announcement already counts
    // as open.
    const std::int64_t declared = ActivityTimes(activity).declare * 1000;
    return static_cast<std::int64_t>(TimeComponent::GetServerTime()) >= declared;
}

// What this device remembers

void PlayerActivity::InitActivityData() {
    NewActivityKeyList.clear();
    LastActivityKeyList.clear();
    const std::int32_t count = Settings::GetInt(std::string(saveDataPrefix_ActivityCount));
    for (std::int32_t n = 0; n < count; ++n)
        LastActivityKeyList.push_back(
            Settings::GetInt(std::string(saveDataPrefix_ActivityID) + std::to_string(n)));
}

// Open feasts are numbered without gaps: when the first and third of three are open, their keys go
// under `activityID0` and `activityID1`, and the count is 2. Higher numbers from an earlier,
// longer list may remain, but `InitActivityData` reads no further than the count.
void PlayerActivity::SaveActvitiyData() const {
    std::int32_t count = 0;
    for (const PlayerActivityItemData& activity : PlayerActivitDataDic)
        if (activity.open)
            Settings::SetInt(std::string(saveDataPrefix_ActivityID) + std::to_string(count++), activity.key);
    Settings::SetInt(std::string(saveDataPrefix_ActivityCount), count);
}

// The list

PlayerActivityItemData* PlayerActivity::Find(std::int32_t activityKey) {
    // The pointer leads into the vector, so adding or erasing an entry may make it invalid. Look
    // the feast up again after either.
    const auto found = std::ranges::find(PlayerActivitDataDic, activityKey, &PlayerActivityItemData::key);
    return found == PlayerActivitDataDic.end() ? nullptr : &*found;
}
const PlayerActivityItemData* PlayerActivity::GetPlayerActivitData(std::int32_t activityKey) const {
    // The search itself changes nothing, and the result is const again on return, so one search
    // serves both.
    return const_cast<PlayerActivity*>(this)->Find(activityKey);
}

/// The tables are others by now: the game reads them anew, and asks again.
void PlayerActivity::BeginAnew() {
    // With 0, the next list is accepted whatever its version. The keys must be saved before the
    // list is cleared, since they are read from it; loading them back makes the feasts that were
    // open count as known.
    configVersion = 0;
    SaveActvitiyData();
    PlayerActivitDataDic.clear();
    InitActivityData();
    GameDataManager::ForgetLoading();
    StateManager::ChangeState<StateLoadGameData>();
}

void PlayerActivity::SetActivityDataAndVersion(std::int32_t version,
                                               const std::vector<Protocol::Data::sActivityObj>& activities) {
    // 0 means that no list has come yet, so the first one can't start this. With version 7 known
    // and 8 arriving, nothing of the new list is taken: it will be asked for again.
    if (configVersion != 0 && version != configVersion) return BeginAnew();
    bool changed = configVersion == 0;
    // `|=` calls `Take` for each feast even after one has reported a change; `||` would skip the
    // rest. Feasts that the answer doesn't mention keep their entries.
    for (const Protocol::Data::sActivityObj& activity : activities)
        changed |= Take(activity);
    SetPlayerActivityDataRedPoint();
    if (changed) SaveActvitiyData();
    configVersion = version;
    // Entries whose claims are known aren't asked about again; their score and claims are kept up
    // by the separate messages.
    for (const PlayerActivityItemData& activity : PlayerActivitDataDic)
        if (!activity.finish) ZORProtocol::Q_PlayerActivityData(activity.key);
    ZOREvent::Raise(OnGetActivityData{});
}

bool PlayerActivity::Take(const Protocol::Data::sActivityObj& activity) {
    const std::int32_t key = activity.PKeyActivityList;
    PlayerActivityItemData* known = Find(key);
    // A feast that is switched off, or in a stage without anything to show, loses its entry.
    // `known` is invalid after `Drop`, hence the return at once.
    if (!activity.EnableSwitch || !IsActvitiyAvaliable(activity.Stage)) {
        if (known) Drop(key);
        return false;
    }
    const auto row = GameDataManager::GetData<ActivityList>(key, Key::Any);
    if (!known) {
        if (row) Add(activity, *row);
        return true;
    }
    known->stage = activity.Stage;
    // `open` goes from false to true once and never back, so the key enters the new ones a single
    // time. This is how a feast listed before its announcement becomes visible with a later list.
    if (known->open || !row || !CheckActivityOpen(*row)) return false;
    known->open = true;
    NewActivityKeyList.push_back(key);
    return true;
}

void PlayerActivity::Add(const Protocol::Data::sActivityObj& activity, const ActivityList& row) {
    const std::int32_t key = activity.PKeyActivityList;
    PlayerActivityItemData& added = PlayerActivitDataDic.emplace_back();
    added.key = key;
    added.stage = activity.Stage;
    added.open = CheckActivityOpen(row);
    // The place of a step in this list is also its place in `finish`, so the order must not change
    // after progress has come.
    GameDataManager::LoopTable<ActivityCondition>([&](const ActivityCondition& step) {
        if (step.ConditionGroup == row.ConditionGroup) added.conditionList.push_back(step);
    });
    // A feast that isn't announced yet is left out here; `Take` adds its key once it opens. One
    // that this device remembers isn't new.
    if (!added.open || std::ranges::find(LastActivityKeyList, key) != LastActivityKeyList.end()) return;
    NewActivityKeyList.push_back(key);
}

/// What could be claimed in it can't be any more: its badges go along.
void PlayerActivity::Drop(std::int32_t activityKey) {
    std::erase_if(PlayerActivitDataDic,
                  [=](const PlayerActivityItemData& activity) { return activity.key == activityKey; });
    // A key left here would make the next list hang a "new" badge on a feast that is gone.
    std::erase(NewActivityKeyList, activityKey);
    RedPointActivityTab::SetStatusForCall(activityKey, false);
    RedPointMainUI::Get(MainUIType::Activity)->RemoveRefRedPoint(activityKey);
}

// How far the player is

std::int32_t PlayerActivity::GetConditionIndex(std::int32_t activityKey, std::int32_t conditionKey) const {
    const PlayerActivityItemData* activity = GetPlayerActivitData(activityKey);
    if (!activity) return 0;
    const auto& steps = activity->conditionList;
    // An unknown step gives the size of the list: among steps 501, 502 and 503, key 502 gives 1
    // and 999 gives 3. Callers must compare the result with the size before using it as an index.
    return static_cast<std::int32_t>(std::ranges::find(steps, conditionKey, &ActivityCondition::Pkey) -
                                     steps.begin());
}

void PlayerActivity::SetPlayerActivityData(std::int32_t activityKey,
                                           const Protocol::Data::sActivityData& data) {
    PlayerActivityItemData* activity = Find(activityKey);
    if (!activity) return Log::Error("SetPlayerActivityData {}, not exist", activityKey);
    // Starts with all steps unclaimed, so the answer replaces earlier marks instead of adding to
    // them. With steps 501, 502 and 503, a `FinishCondition` of 503 alone gives false, false,
    // true; keys that the feast hasn't are skipped.
    std::vector<bool> claimed(activity->conditionList.size());
    for (const std::int32_t condition : data.FinishCondition) {
        const auto place = static_cast<std::size_t>(GetConditionIndex(activityKey, condition));
        if (place < claimed.size()) claimed[place] = true;
    }
    activity->score = data.Score;
    // Must come before the badges are checked: without `finish` that check does nothing.
    activity->finish = std::move(claimed);
    CheckPlayerActivityDataRedPoint(*activity);
    ZOREvent::Raise(OnGetActivityPlayerData{activityKey});
}

void PlayerActivity::UpdatePlayerActivityScore(std::int32_t activityKey, std::uint32_t score) {
    PlayerActivityItemData* activity = Find(activityKey);
    if (!activity) return Log::Error("UpdatePlayerActivityScore , no activity Data");
    activity->score = score;
    CheckPlayerActivityDataRedPoint(*activity);
}

void PlayerActivity::UpdatePlayerActivityFinish(std::int32_t activityKey, std::int32_t conditionKey,
                                                bool finish) {
    PlayerActivityItemData* activity = Find(activityKey);
    if (!activity) return;
    const std::int32_t place = GetConditionIndex(activityKey, conditionKey);
    // While the claims aren't known there is nothing to mark; the full answer will bring them. The
    // comparison also rejects a step that the feast hasn't.
    if (activity->finish && place < std::ssize(*activity->finish))
        (*activity->finish)[static_cast<std::size_t>(place)] = finish;
    ZOREvent::Raise(OnUpdateActivityConditionData{activityKey, place});
    // Whoever hears the event may change the list, so the old pointer isn't used again.
    if (const PlayerActivityItemData* still = Find(activityKey)) CheckPlayerActivityDataRedPoint(*still);
}

// Badges: below the main button one for each feast, below that one for each step, and one for what is new

std::int32_t PlayerActivity::GetActivityConditionRedPointID(std::int32_t activityKey,
                                                            std::int32_t conditionKey) {
    // Joins the last three digits of both keys: feast 12003 and step 45017 give 17 + 3 * 1000 =
    // 3017. Keys must differ within those digits to get badges of their own.
    return conditionKey % 1000 + activityKey % 1000 * 1000;
}

void PlayerActivity::SetPlayerActivityDataRedPoint(const RedPoint& mainNode,
                                                   const PlayerActivityItemData& activity) {
    const RedPoint tab = RedPointActivityTab::Get(activity.key);
    mainNode->AddRefRedPoint(activity.key, tab);
    for (const ActivityCondition& step : activity.conditionList) {
        const std::int32_t id = GetActivityConditionRedPointID(activity.key, step.Pkey);
        tab->AddRefRedPoint(id, RedPointActivityUnit::Get(id));
    }
    CheckPlayerActivityDataRedPoint(activity);
}

/// After each answer: another login has made the tree anew.
void PlayerActivity::SetPlayerActivityDataRedPoint() {
    const RedPoint mainNode = RedPointMainUI::Get(MainUIType::Activity);
    // Feasts that aren't open yet get no tab badge. The loop over the new keys then adds one more
    // badge below the tabs of those not looked at.
    for (const PlayerActivityItemData& activity : PlayerActivitDataDic)
        if (activity.open) SetPlayerActivityDataRedPoint(mainNode, activity);
    for (const std::int32_t key : NewActivityKeyList)
        SetNewActivityRedPoint(key);
}

void PlayerActivity::SetNewActivityRedPoint(std::int32_t activityKey) {
    // The badge for "new" goes by the feast's own key, next to the steps' badges, which go by
    // joined ids.
    RedPointActivityTab::Get(activityKey)
        ->AddRefRedPoint(activityKey, RedPointActivityUnit::Get(activityKey));
    RedPointActivityUnit::SetStatusForCall(activityKey, true);
}

void PlayerActivity::See(std::int32_t activityKey) {
    // Without this, the next list would light the badge again.
    std::erase(NewActivityKeyList, activityKey);
    RedPointActivityUnit::SetStatusForCall(activityKey, false);
}

void PlayerActivity::CheckPlayerActivityDataRedPoint(const PlayerActivityItemData& activity) {
    // While the claims are unknown each step would pass for unclaimed, and badges would light for
    // rewards already taken.
    if (!activity.finish) return;
    for (std::size_t step = 0; step < activity.conditionList.size(); ++step) {
        const ActivityCondition& condition = activity.conditionList[step];
        // A step lights up when its reward can be claimed: with a `Value` of 100, a score of 99
        // leaves it dark and 100 lights it, until it is claimed. The score is widened first, so
        // that it isn't compared as unsigned.
        RedPointActivityUnit::SetStatusForCall(
            GetActivityConditionRedPointID(activity.key, condition.Pkey),
            !activity.IsClaimed(step) && std::int64_t{activity.score} >= condition.Value);
    }
}
