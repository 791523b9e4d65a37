#pragma once

#include <vector>

#include "protocol/enums/TutorialUILockType.h"
#include "ui/UIBase.h"

class Animator;
class SystemInfoBtn;
struct OnAutoMove;

/// The bar at the village's lower edge: the big map, the shop, building or the way home, the ride; and a tray
/// that folds out with all that the tutorial has unlocked.
class UISystemInfo : public UIBase {
public:
    /// None outside of villages and dungeons.
    static UISystemInfo* Instance() { return _instance; }

    static void ForceOpenSystemTray();
    static void ForceCloseSystemTray();

    /// Fills the tray anew. Gives the number of its buttons.
    int UpdateSystemBtnList();
    /// What a button of the tray does.
    void OpenFunction(TutorialUILockType function);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void OpenSystemTray(bool open);
    void UpdateSystemTray();
    void HandleAutoMove(const OnAutoMove& event);

    /// What the buttons of the tray do, and which badges they have.
    struct Function;
    static const Function functions[];
    static bool IsBadgeLit(TutorialUILockType function);
    void ListenToBadges();
    void SetSystemRedPoint(TutorialUILockType function, bool shown);

    // The bar's buttons

    void click_World();
    void click_BtnSystemTray() { OpenSystemTray(!isTrayOpen); }
    void click_OpenShop();
    void click_Build();
    void click_Home();
    void click_Ride();

    // The tray's

    void click_OpenGuild();
    void click_OpenFriend();
    void click_OpenPartner();
    void click_OpenTalent();
    void click_OpenDomainBlockSet();
    void click_OpenWarehouse();
    void click_OpenSet();
    void click_BlockMaker();
    void click_OpenMail();
    void click_ShootScreen();

    static inline Ref<UISystemInfo> _instance;

    Ref<Object> selfObject, otherObject;  // for the own village, for those of others
    Ref<Object> wayOut;                   // of a dungeon: says so at the button to the map
    Ref<Object> worldButtonRedPoint, BuildRedPoint, SystemRedPoint;
    Ref<Object> AutoMoveTextObj;

    Ref<Animator> systemTrayAni;
    Ref<Object> trayBack;  // there while the tray is open: the back key closes it
    std::vector<Ref<SystemInfoBtn>> systemBtnList;
    bool isTrayOpen = false;
    int systemBtnCount = 0;  // when it was last opened
};
