#pragma once

#include <optional>
#include <string>
#include <vector>

#include "partners/window/UIPartnerData.h"
#include "protocol/records/PlayerRecords.h"
#include "ui/UIBase.h"

class BlockEntity;
class ObjectEntity;
class Text;
class TradeStationTimerCtrl;
class UIPartnerPanel_Abstract;
class UIPartnerRotationCtrl;

/// Shows the player's animals: what they can do, which one is saddled, who of them lives in the village. The
/// chosen one stands on a stage of its own in the place where the player is, and can be turned around. What
/// was changed is sent when the window closes.
class UIPartnerNew : public UIBase {
public:
    /// Asks first how often partners may be cared for. -1: the first one that the player has.
    static void ShowPartnerUI(std::optional<PartnerType> targetType, std::int32_t partnerId);
    void Open(std::optional<PartnerType> targetType, std::int32_t partnerId);

    UIPartnerData nowData;
    /// The player's rented ride, and the countdown to the end of that.
    const std::optional<Protocol::Data::RentData>& rentRideData() const { return _rentRideData; }
    TradeStationTimerCtrl* timerCtrl() const { return _timerCtrl; }

    void showInfoMode() { ShowPanels(UIMode::Info); }
    void showFeedMode() { ShowPanels(UIMode::Feed); }
    /// A row of `MotionList`, and the address of an effect, if there is one.
    void play3DModelAnim(std::int32_t motionListPKey, const std::string& fxPath);
    /// What the player reads when nothing can be given any more today.
    static std::int32_t NoGiftsLeft(PartnerType type);

    /// Back from the feed page, else closes the window.
    void BtnClick_Close();

    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Quitting() override;

private:
    enum class UIMode { Info, Feed };
    enum class ChildPanelEnum { List, Detail, Interact, Feed };

    void ShowPanels(UIMode mode);
    void LookForRentedRide();
    void onRentRideEndFunc();
    void ShowVillage(bool show);

    void ShowTitle();
    void ShowModel();
    void RemoveModel();
    void OnModelLoaded(ObjectEntity& model);

    Ref<Text> titleText;
    std::vector<Ref<UIPartnerPanel_Abstract>> _childPanels;  // by ChildPanelEnum
    Ref<UIPartnerRotationCtrl> _entityRotateCtrl;

    UIMode _nowMode = UIMode::Info;
    Vector3 _entityPos{0, 0, 0};
    float _entityDir = 0;
    Ref<BlockEntity> _modelEntity;
    bool _keepEntityRotate = false;  // the next one stands as the player has turned the one before
    std::optional<Protocol::Data::RentData> _rentRideData;
    Ref<TradeStationTimerCtrl> _timerCtrl;
};
