#pragma once

#include <memory>
#include <vector>

#include "engine/core/time/Routine.h"
#include "farm/production/BuildingCamera.h"
#include "farm/tools/Pager.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class Image;
class ProduceTip;
class ScreenLock;
class ScrollView;
class Text;
class UIProductQueueItem;
class slotProductBase;
struct OnBuildingStarted;
struct PointerEvent;

/// Says from which level on something can be made.
class UIProduceLockTip : public Component {
public:
    void Setup(std::int32_t productPkey);
    void Bind(Binder& bind) override;

private:
    Ref<Text> _title, _desc;
};

/// Up to five products beside each other.
class UIProductPage : public Component {
public:
    std::vector<Ref<slotProductBase>> entries;
    void Bind(Binder& bind) override;
};

/// A workshop: what it can make, and its queue. What is pulled up from the list is made next.
///
///     UIManager::OpenUI<UIProduct>(building.BuildingID);
class UIProduct : public UIBase {
public:
    static constexpr std::int32_t slotPrices =
        1;  // game variable: diamonds by slot, one for each that there is

    void Open(std::uint64_t buildingID);
    /// Null while it isn't loaded.
    static UIProduct* Instance() { return _instance; }
    /// The building on show; 0 for none.
    static std::uint64_t FocusBuildingID() { return _instance ? _instance->_FocusBuildingID : 0; }

    /// The library has changed something. While it isn't shown there is nothing to do.
    static void UpdateUI();
    void CreateQueueList();
    /// The next workshop, or the one before, in the order of the build window.
    static void SelectNextBuilding(bool next);
    /// While a lesson points at something in the list, its pages can't be turned.
    static void SetLockScrollView(bool lock);

    /// The level of a building, and the button that opens what comes next; each hidden when there is none.
    static void SetupLevelUp(std::int32_t buildingPkey, Text& levelText, Object& levelUpButton);

    // For the entries of the list

    void SetMaterial(slotProductBase& entry);
    /// Whoever only taps it hears how it is done.
    void TellToPull(slotProductBase&);
    void BeginDrag(slotProductBase&);
    void Drag(Vector2 pointer);
    /// Without an event when it was hidden while it was dragged.
    void EndDrag(slotProductBase& entry, PointerEvent* event);
    void ShowLockTip(slotProductBase& entry);
    void HideTips();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    void ShowSwitches();
    void ShowCounts();
    void Setup();
    void CreateProduceList();
    std::vector<std::int32_t> FindProducts() const;
    void HandleIcon(int build);
    void ShowList();
    void HideMaterial();
    bool RaycastDragArea(Vector2 pointer) const;
    void Produce(std::int32_t product);
    void ShowNext(bool next);
    void HandleBuilding(const OnBuildingStarted& event);
    void OpenLevelUp();

    void MovePageLeft() { MovePage(-1); }
    void MovePageRight() { MovePage(1); }
    void MovePage(int by);
    void SettlePage();
    void GlideToPage();
    void UpdatePageButtons();

    static inline Ref<UIProduct> _instance;
    static inline bool _LockScrollView = false;

    std::uint64_t _FocusBuildingID = 0;
    BuildingCamera _camera;
    Pager _products;
    int _build = 0, _pendingIcons = 0;  // of the newest list
    bool _isListOld = false;            // it waits until what was pulled out of it is let go
    std::unique_ptr<ScreenLock> _iconLock;
    RoutineHandle _scrolling;

    Ref<Text> _textTitle, _level;
    CloneList<UIProductPage> _produceBasePage;
    Ref<ScrollView> _listProduce;
    Ref<ProduceTip> _tip;
    Ref<UIProduceLockTip> _tipLock;
    Ref<Object> _pageButtonL, _pageButtonR, _openLevelUp, _switchBuildingR, _switchBuildingL;
    Ref<Object> _dropArea;
    std::vector<Ref<Image>> _dropAreaImages;
    std::vector<Ref<UIProductQueueItem>> _queueItems;
};
