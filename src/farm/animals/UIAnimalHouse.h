#pragma once

#include <vector>

#include "farm/production/BuildingCamera.h"
#include "farm/tools/Pager.h"
#include "protocol/records/farm/AnimalRecords.h"
#include "ui/touch/UIDragCheck.h"

class AnimalContractGrid;
class AnimalStatus;
class Building;
class ProduceTip;
class Text;
class UIDragManager;

/// One of the player's animal houses: who lives there, and contracts that are pulled in so that somebody
/// comes.
///
///     UIManager::OpenUI<UIAnimalHouse>(building.BuildingID);
class UIAnimalHouse : public UIDragCheck {
public:
    void Open(std::uint64_t animalHouseID);
    /// Null while it isn't loaded.
    static UIAnimalHouse* Instance() { return _instance; }
    /// The house on show; 0 for none.
    static std::uint64_t HouseId() { return _instance ? _instance->_AnimalHouseId : 0; }

    /// Something is different: it is shown anew in the next frame.
    static void refreshMainUI();
    /// A rare animal has moved in: it is welcomed as soon as its slot is shown.
    static void SetVariative(std::uint64_t animalHouseID, std::int32_t AnimalID);
    static void ResetVariative() { SetVariative(0, 0); }

    static void BuySlot(std::uint64_t animalHouseID);
    void onCloseUI() { Close(); }

    // For the contracts

    Ref<ProduceTip> Tip;
    void ShowLockTip(std::int32_t itemPkey, std::int32_t lockLv, Vector3 place);
    void CloseLockTip() { LockTip->SetActive(false); }
    void ClickContractItem(std::int32_t idx);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;
    void Update() override;

private:
    void UpdateUI();
    void SortOutContract();
    void refreshContract();
    void refreahAnimal();
    /// One to the left or to the right, of those that the client has made.
    void getNextAnimalHouse(int way);
    void onContractUp() { TurnPage(-1); }
    void onContractDown() { TurnPage(1); }
    void TurnPage(int by);

    void BeginDragContractItem();
    void EndDragContractItem(std::int32_t idx, bool isInside);
    /// A contract is let go on a place that is free.
    bool IsFreePlace(Vector2 point) const;
    bool HasEmptySlot() const;

    static inline Ref<UIAnimalHouse> _instance;
    static inline std::uint64_t VanimalHouseID = 0;
    static inline std::int32_t VanimalID = 0;

    std::uint64_t _AnimalHouseId = 0;
    bool isUpdateUI = false;
    BuildingCamera _camera;
    Pager _contracts;

    Ref<UIDragManager> DragManager;
    Ref<Text> uiTitle, LockTipText, LockTipTitleText;
    Ref<Object> noContractText, LockTip, DragGuide, LeftAnimalHouseBtnObj, RightAnimalHouseBtnObj, leftBtn,
        rightBtn;
    std::vector<Ref<AnimalContractGrid>> AnimalContractList;
    std::vector<Ref<AnimalStatus>> AnimalStatusList;
};
