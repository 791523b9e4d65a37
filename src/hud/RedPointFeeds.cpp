// The badges that no other feature sets.

#include <algorithm>

#include "activities/LoginEventService.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "events/ActivityEvents.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "ui/badges/RedPointKinds.h"
#include "world/World.h"

// Buildings and land blocks

void RedPointManager::RegisterEvent() {
    // UnregisterEvent has to name the same pairs of event and method; one added here must be added
    // there too.
    ZOREvent::Register<OnLevelChanged>(this, &RedPointManager::UpdateRedPoint_LevelChange);
    ZOREvent::Register<OnDomainBlockItemChanged>(this, &RedPointManager::UpdateRedPoint_DomainBlockUpdate);
}

void RedPointManager::UnregisterEvent() {
    ZOREvent::Unregister<OnLevelChanged>(this, &RedPointManager::UpdateRedPoint_LevelChange);
    ZOREvent::Unregister<OnDomainBlockItemChanged>(this, &RedPointManager::UpdateRedPoint_DomainBlockUpdate);
}

namespace {

/// The player has the land that the building belongs to.
bool HasLandFor(const BuildingListList& building) {
    // A group below 1 means that the building needs no land, so the world isn't asked.
    if (building.DomainGroupId < 1) return true;
    World::GetBuildingLockInfoData asked;
    asked.pkey = building.Pkey;
    const auto lock = World::GetBuildingLockInfo::Ask(World::Instance(), asked);
    // Both must hold: the answer is about the very group this building names, and the player has
    // at least one block of it.
    return lock.domainBlockGroup == building.DomainGroupId && lock.haveDomainBlock >= 1;
}

}  // namespace

void RedPointManager::UpdateRedPoint_LevelChange(const OnLevelChanged& levelData) {
    if (!World::Instance()) return;
    // The old level is left out and the new one counts. Going from 4 to 6 at once lights what
    // opens at 5 or 6, but not what opened at 4.
    const auto isNew = [&](std::int64_t level) {
        return level > levelData.OldLevel && level <= levelData.NewLevel;
    };
    GameDataManager::LoopTable<BuildingListList>([&](const BuildingListList& row) {
        // Buildings without a group or a place in it are passed over.
        if (row.BuildingGroup < 1 || row.BuildingGroupSort < 1) return;
        const auto levels = row.UnlockLevel.GetArray<std::int32_t>();
        // The land comes last, because it takes a question to the world, and then only for
        // buildings whose level fits. The badge is only ever lit here, not put out.
        if (levels && std::any_of(levels->begin(), levels->end(), isNew) && HasLandFor(row))
            RedPointBuildUnit::SetStatusForCall(row.Pkey, true);
    });
}

void RedPointManager::UpdateRedPoint_DomainBlockUpdate(const OnDomainBlockItemChanged&) {
    using enum DomainBlockTabType;
    // Both counts are worked out anew and set, not added to, so the event's content isn't needed.
    RedPointDomainBlock::SetCountForCall(DomainBlock_LevelUp, World::GetDomainBlockCanLevelUpCount());
    RedPointDomainBlock::SetCountForCall(DomainBlock_NewDomain, World::GetDomainBlockCanCanBuyCount());
}

/// A building has come into storage.
static void AddBuildStorageRedPointCS(std::int32_t building) {
    Log::Info("AddBuildStorageRedPointCS {}", building);
    RedPointBuildUnit::SetStatusForCall(building, true);
}

// Makes the function above callable from the World library under this name.
REACHED_BY_LIBRARY(World) {
    table.Function("AddBuildStorageRedPointCS", &AddBuildStorageRedPointCS);
}

// Check-ins

void RedPointMapInfoUI::initRelation() {
    ZOREvent::Register<OnGetDailyCheckIn>(&onGetDailyCheckIn);
    ZOREvent::Register<OnGetPersonalCheckIn>(&onGetPersonalCheckIn);
    // The check-ins may have arrived before anybody listened, so both badges are worked out once
    // right away. The handlers don't look at the event, and an empty one will do.
    onGetDailyCheckIn({});
    onGetPersonalCheckIn({});
}

void RedPointMapInfoUI::OnLogout() {
    // Takes back what initRelation registered, before the base class does its own part of the
    // logout.
    ZOREvent::Unregister<OnGetDailyCheckIn>(&onGetDailyCheckIn);
    ZOREvent::Unregister<OnGetPersonalCheckIn>(&onGetPersonalCheckIn);
    RedPointKind::OnLogout();
}

/// A button that isn't there yet, or not any more, mustn't light the one that all of them hang under.
static void LightCheckIn(MapUiBtnType button, Protocol::eTurnOnFeatureType feature, bool isFinished) {
    // Without the service the badge is left as it was. With it, a feature that is switched off
    // puts the badge out, even if a gift is still waiting.
    if (LoginEventService::Instance())
        RedPointMapInfoUI::SetStatusForCall(button, LoginEventService::CheckFlag(feature) && !isFinished);
}

void RedPointMapInfoUI::onGetDailyCheckIn(const OnGetDailyCheckIn&) {
    LightCheckIn(MapUiBtnType::DailyCheckIn, Protocol::eTurnOnFeatureType::DailyCheckIn,
                 CheckIns().IsDailyFinish());
}

void RedPointMapInfoUI::onGetPersonalCheckIn(const OnGetPersonalCheckIn&) {
    LightCheckIn(MapUiBtnType::PersonalCheckIn, Protocol::eTurnOnFeatureType::PersonalCheckIn,
                 CheckIns().IsPersonalCanCheckFinish());
}

/// There is another gift.
static const RegEvent newDay = +[](const OnNewDay&) {
    RedPointMapInfoUI::onGetDailyCheckIn({});
    RedPointMapInfoUI::onGetPersonalCheckIn({});
};
