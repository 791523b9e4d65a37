#pragma once

#include "farm/production/BuildingCamera.h"
#include "protocol/records/farm/ProduceRecords.h"
#include "ui/UIBase.h"

class Animator;
class AutoRawImage;
class Text;
class TipOperate;
struct OnBuildingStarted;

/// A building that yields something by itself: how much waits there, and when there will be more. A tap on
/// the picture fetches it.
///
///     UIManager::OpenUI<UIReceive>(building.BuildingID);
class UIReceive : public UIBase {
public:
    void Open(std::uint64_t buildingID);
    /// The library's answer to a fetching.
    static void UpdateUI();

    void Bind(Binder& bind) override;

protected:
    void Init() override { _instance = this; }
    void RegisterEvent() override;
    void UnregisterEvent() override { _camera.LockCamera(0); }
    void Update() override;

private:
    using ReceiveData = ProduceRecords::ReceiveData;

    /// What has piled up, in cycles; seconds until the next one is finished.
    struct Pile {
        std::int64_t cycles, ready, next;
    };
    static Pile PileOf(const ReceiveData& data);
    ReceiveData Ask() const;

    /// With `isUpdateLoop` only what changes by itself.
    void UpdateData(bool isUpdateLoop);
    void ShowBuilding(const ReceiveData& data);
    void ShowPile(const ReceiveData& data);
    void Receive();
    void HandleBuilding(const OnBuildingStarted& event);
    void OpenLevelUp();

    static inline Ref<UIReceive> _instance;

    std::uint64_t _BuildingID = 0;
    BuildingCamera _camera;

    Ref<Text> _name, _level, _countNow, _countDownTime, _targetCount, _createTime, _receiveCountToday;
    Ref<AutoRawImage> _icon, _targetIcon;
    Ref<Animator> _iconMotion;
    Ref<Object> _iconFX, _infoFullRoot, _infoRoot, _levelUpButton;
    Ref<TipOperate> _targetTip;
};
