#pragma once

#include <vector>

#include "world/control/UIPlaceControl.h"

class Graphic;
class Text;
class UIMiniMap;

/// What lies over the farm by the sea: joystick, small map, a like, the ways home and to the big map. The
/// other buttons of a village are closed here.
class UIGuideFarm_T1 : public UIPlaceControl {
public:
    /// None elsewhere.
    static UIGuideFarm_T1* Instance() { return _instance; }

    void InitMiniMapInfo();
    void ClickLike() { ShowLike(true); }
    /// The like can be given again.
    void ResetLike() { ShowLike(false); }

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    void ShowLike(bool isGiven);
    void ClickHome();
    void ClickBigMap();

    static void TellClosed();
    void ClickMiniMap() { TellClosed(); }
    void ClickStore() { TellClosed(); }
    void ClickRide() { TellClosed(); }
    void ClickMail() { TellClosed(); }
    void ClickDailyQuest() { TellClosed(); }
    void ClickPlayerInfo() { TellClosed(); }

    static inline Ref<UIGuideFarm_T1> _instance;

    Ref<::UIMiniMap> UIMiniMap;
    Ref<Text> villageName;
    Ref<Object> LikeObj, FinishLikeObj;
    std::vector<Ref<Graphic>> closedButtons;
    Ref<Graphic> worldButton;
};
