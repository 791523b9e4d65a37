/*
 * Hides a button, or takes its touches away, by the record of lessons done. Created enters it in
 * TutorialManager2 under its UIType, refreshUI works out the lock anew, also each time the node is
 * enabled, and Destroyed takes it out.
 */
#include "tutorial/marks/TeachUILock.h"

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/ui/Graphic.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "player/activities/PlayerActivity.h"
#include "ui/TutorialManager2.h"

COMPONENT(TeachUILock);

void TeachUILock::Bind(Binder& bind) {
    BIND_FIELDS(bind, UIType, icon);
}

void TeachUILock::Created() {
    if (!icon) icon = object->Get<Graphic>();
    if (UIType != TutorialUILockType::none) TutorialManager2::AddTeachControlUI(UIType, *this);
}

void TeachUILock::Destroyed() {
    TutorialManager2::RemoveTeachControlUI(UIType, *this);
}

void TeachUILock::refreshUI() {
    if (!object->IsShownItself() && !isLock) return;  // somebody else has hidden it
    const auto row = GameDataManager::GetData<TutorialUnlockUi>(static_cast<std::int32_t>(UIType), Key::Full);
    if (!row) return SetActive(false);
    // The big map has to know the player's village.
    const bool hasPlace =
        UIType != TutorialUILockType::BigMapEnter || PlayerData::Of<PlayerUnit>().MapId != 0;
    isLock = !TutorialManager2::chechTeachStep(row->RecordIndex) || !hasPlace;
    // With LockShow 0 a locked button stays in sight and only loses its touches; with another
    // value it is hidden.
    SetActive(!isLock || row->LockShow == 0);
    if (icon)
        icon->touchable = !isLock;
    else if (isLock && row->LockShow == 0)
        Log::Error("Icon 是空的");
}

void TeachUILock::SetActive(bool active) {
    const bool shown = active && (UIType != TutorialUILockType::Box_Event || PlayerActivity::ActivityOpen());
    // Acts only on a difference, since refreshUI also runs from Enabled, when the node has just
    // been switched on.
    if (object->IsShownItself() != shown) object->SetActive(shown);
}
