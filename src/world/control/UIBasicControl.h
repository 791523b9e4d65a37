#pragma once

#include "protocol/records/MeishiRecords.h"
#include "ui/UIBase.h"

class BlockEntity;
class Button;
class CollectEntity;
class ControlByRaycastV3;
class Picture;
class Text;
class UIJoyStickTouch;
struct OnInfoBlackUpdate;
struct OnSearchMeishi;
struct RequestSelectCollectionPoint;

/// The lowest window of a village: the touch area over the world, the joystick, and a few small things that
/// float over the village. It opens the panels around it.
class UIBasicControl : public UIBase {
public:
    /// None outside of a village.
    static UIBasicControl* Instance() { return _instance; }

    Ref<UIJoyStickTouch> touchMove;
    Ref<ControlByRaycastV3> touchControl;
    /// Who walks.
    void SetEntity(BlockEntity* entity);

    // Takes what the player has set: "ctrl_move", "camera_rotate", "camera_scale"

    void ResetTouchMove();
    void ResetSpeedRotate();
    void ResetSpeedScale();

    // The card of another player who was tapped. It comes once the server has told who that is.

    void ShowProfile(std::uint32_t playerId);
    void CloseProfile();

    // The tip of the place to gather that the player has chosen. The village fills it.

    Ref<Object> CollectionTip, CollectionGuest;
    Ref<Text> CollectPointName, CollectPointLv, CollectGuestCount;

    /// Darkens the corners of the screen, for devices that are quick enough.
    static void Set_VignettingMaskOn(bool on);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Update() override;

private:
    void HandleSearchMeishi(const OnSearchMeishi& found);
    void HandleUpdateBlack(const OnInfoBlackUpdate&);
    void BtnClick_SendFriendInvite();
    void BtnClick_AddBlackList();

    void HandleSelectCollectionPoint(const RequestSelectCollectionPoint& request);
    void ClickCollectInfo();
    void click_OpenFriend();
    void click_Ride();
    void click_ShootScreen();

    static inline Ref<UIBasicControl> _instance;
    static inline bool _vignettingMaskOn = true;

    Ref<Object> TargetInfo;
    Ref<Picture> TargetIcon;
    Ref<Text> TargetRoleName;
    Ref<Button> SendBtn, BlackListBtn;
    std::uint32_t _profileId = 0;  // whose card is wanted; 0: nobody's
    Protocol::Outer::Meishi::MeishiSocial meishiSocial;

    Ref<CollectEntity> _collectPoint;

    Ref<Text> showServerTime;
    std::uint64_t _shownMinute = 0;
    Ref<Object> _vignettingMask;
};
