/*
 * Keeps the bar in step with the place the player is in, and folds the tray in and out. Requests
 * from the tray button, the RequestSystemTray event and the static calls all end in
 * OpenSystemTray, which lets through only a change of isTrayOpen. UpdateSystemTray then brings
 * background, layer, buttons and animation in line with that flag. The buttons come from the
 * TutorialUnlockUi table, read on opening and again on OnLocksChanged.
 */
#include "hud/UISystemInfo.h"

#include <string>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/motion/Animator.h"
#include "events/LessonEvents.h"
#include "events/PlayerEvents.h"
#include "events/WorldEvents.h"
#include "hud/SystemInfoBtn.h"
#include "player/CacheLoginData.h"
#include "ui/TutorialManager2.h"

// What its buttons do is in SystemFunctions.cpp.

COMPONENT(UISystemInfo);

static constexpr int coveredLayer = 3;  // by the open tray

void UISystemInfo::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, selfObject, otherObject, wayOut, worldButtonRedPoint, BuildRedPoint, SystemRedPoint,
                AutoMoveTextObj, systemTrayAni, trayBack, systemBtnList);
    BIND_HANDLERS(bind, click_World, click_BtnSystemTray, click_OpenShop, click_Build, click_Home,
                  click_Ride);
}

void UISystemInfo::Init() {
    _instance = this;
    ListenToBadges();
    AutoMoveTextObj->SetActive(false);
    ZOREvent::Register<OnAutoMove>(this, &UISystemInfo::HandleAutoMove);
    ZOREvent::Register<OnLocksChanged>(this, &UISystemInfo::UpdateSystemBtnList);
    ZOREvent::Register<RequestSystemTray>(this, &UISystemInfo::ForceOpenSystemTray);
    // On a new bar the tray is closed and its count 0, so this hides the background and plays
    // SystemTrayClose_0.
    UpdateSystemTray();
    TutorialManager2::UpdateAllLockUI();
}

void UISystemInfo::RegisterEvent() {
    selfObject->SetActive(CacheLoginData::IsSelfVillage());
    otherObject->SetActive(CacheLoginData::IsOtherVillage());
    wayOut->SetActive(CacheLoginData::has_dungeon_id());
}

void UISystemInfo::HandleAutoMove(const OnAutoMove& event) {
    AutoMoveTextObj->SetActive(event.IsMoving);
}

// The tray

void UISystemInfo::ForceOpenSystemTray() {
    if (_instance) _instance->OpenSystemTray(true);
}

void UISystemInfo::ForceCloseSystemTray() {
    if (_instance) _instance->OpenSystemTray(false);
}

void UISystemInfo::OpenSystemTray(bool open) {
    // Asking for the state it already has must do nothing, or the layer would be added twice and
    // the animation played again.
    if (isTrayOpen == open) return;
    isTrayOpen = open;
    UpdateSystemTray();
}

void UISystemInfo::UpdateSystemTray() {
    trayBack->SetActive(isTrayOpen);
    if (isTrayOpen) {
        systemBtnCount = UpdateSystemBtnList();
        AddOverLayer(coveredLayer);
    } else {
        RemoveOverLayer(coveredLayer);
    }
    // The clip is chosen by the number of buttons: a tray opened with three plays
    // SystemTrayOpen_3, and later SystemTrayClose_3 from the kept count.
    systemTrayAni->Play((isTrayOpen ? "SystemTrayOpen_" : "SystemTrayClose_") +
                        std::to_string(systemBtnCount));
}

int UISystemInfo::UpdateSystemBtnList() {
    constexpr std::int32_t inTray = 1;
    for (const auto& button : systemBtnList)
        button->Clear();
    std::size_t count = 0;
    GameDataManager::LoopTable_Break<TutorialUnlockUi>([&](const TutorialUnlockUi& row) {
        // Returning true ends the loop. This stands before the filters and the index below, so
        // rows beyond the last slot are dropped.
        if (count == systemBtnList.size()) return true;
        if (row.PosType != inTray) return false;
        // A LockShow of 0 shows the button without asking for the lesson's step.
        if (row.LockShow != 0 && !TutorialManager2::chechTeachStep(row.RecordIndex)) return false;
        if (row.FriendShow != 1 && !CacheLoginData::IsSelfVillage()) return false;
        const auto type = static_cast<TutorialUILockType>(row.Pkey);
        // Slots fill from the front, so rows that are filtered out leave no gaps.
        systemBtnList[count++]->Show(type, row.Icon._String(), IsBadgeLit(type));
        return false;
    });
    return static_cast<int>(count);
}
