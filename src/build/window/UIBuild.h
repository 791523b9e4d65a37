#pragma once

#include <array>
#include <deque>
#include <optional>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "engine/core/time/Routine.h"
#include "protocol/enums/BuildMode.h"
#include "ui/UIBase.h"

class Building;
class Button;
class ScrollView;
class Text;
class Toggle;
class UIBuildTouch;
class UIBuildingAvatar;
class UIBuildingCard;
class UIRedPointCount;
class UISync3DPosition;
struct OnAnyCurrencyChanged;
struct RequestBuildingBlockMask;
struct RequestBuildingLooks;

/// Where the player builds the village. Its list offers buildings to buy, or those in storage; the one that
/// is chosen, or that stood there already, is then dragged about with a group of buttons below it.
///
///     UIManager::OpenUI<UIBuild>(UIBuild::OpenType::Edit, static_cast<int>(building.connectType));
///
/// The lists are in UIBuildList.cpp, what the buttons do with a building in UIBuildEdit.cpp.
class UIBuild : public UIBase {
public:
    enum class OpenType {
        OpenBuild,       // the first page
        Edit,            // the building that has been taken up; its connect type
        OpenBuildByType  // page, sub page
    };
    using Mode = UIBuildMode;

    /// None while it isn't loaded.
    static UIBuild* Instance() { return _instance; }
    static bool IsOpen() { return _instance && _instance->isShow(); }

    bool Show(bool show, const Opening& open = nullptr) override;
    void Open(OpenType type, std::optional<int> first = {}, std::optional<int> second = {});

    // The list

    void SetMode(Mode mode, bool updateList);
    /// Pages count from 0; the fourth is for storage only. Sub page 0 shows the whole page.
    void SetPageIndex(int index, int subIndex);
    /// What the next list goes on from.
    void KeepListPos();
    void UpdateList(bool resetPos);
    void CreateStorageList(bool resetPos);
    void UpdateCreateBuildingList() { UpdateList(false); }
    static std::string GetStorageSubButtonText(int index);
    /// Without those on their way out, which the library counts until it answers.
    std::int64_t CountStored(std::int32_t kind) const;
    /// A lesson holds the list at its beginning.
    static bool _LockScrollView() { return _lockScrollView; }
    static void SetLockScrollView(bool lock);
    /// The player has gone to get more money: the list is made anew when it comes.
    static inline bool _BuyingCoinCash = false;

    // A building that is being placed, or moved (`editMode`)

    static void SetBuildMode(bool enable, bool editMode, bool rotation);
    /// Whether single ones of a connect type can be turned.
    static bool MayTurn(std::int32_t connectType);
    static bool _IsEditMode() { return _instance && _instance->_editMode; }
    bool IsEditBuilding() const { return _editMode; }
    /// The button can be pressed where the building may stand.
    static void UpdateButtonOK();
    bool CheckBtnBuildOK() const;
    void OnBtnBuildOK();
    void OnBtnBuildCancel();
    /// The group of buttons follows it; null holds the group in the middle.
    static void SetFocusBuildObject(Building* building);
    void LockCamera(bool lock);

    /// Keeps touches away from the whole window.
    static void ShowBlockMask(bool show);
    /// The same until the window has come that is on its way.
    static void ShowBlockMaskWhileLoading();
    static void ShowBuildingAvatar(bool show);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;
    void Update() override;

private:
    /// A line of the shop, with what stands in its way.
    struct UpdateListSortData {
        std::int32_t HaveCount = 0, LimitCount = 0, NextLevel = 0, DomainBlockGroup = 0, HaveDomainBlock = 0;
        std::int32_t Layer = 0;  // 0: can be built, 1: can't yet, 2: there are as many as there may ever be
        BuildingListList Data;
        std::optional<BuildingListCombine> CombineData;
    };
    struct Leaving {
        std::int32_t kind = 0;
        double lapses = 0;  // after that it was refused
    };
    /// Makes one card of the list.
    using MakeCard = std::function<void()>;

    // Modes
    bool IsListShown() const;
    void ApplyModeSwitch();
    void ApplyButtonRule();
    void SwitchOn(int page, int subPage);
    void ChoosePage(int page);
    void ChooseSubPage(int subPage);
    void UpdateSubPageToggles();
    void ShowShop() { SetMode(Mode::Shop, true); }
    void ShowStorage() { SetMode(Mode::Storage, true); }
    void OnBtnViewSwitch();
    void OnBtnExitBuild();

    // Badges
    void ListenToBadges();
    void ShowPageBadges();
    void ApplyBadgeRule();
    void ClearPageBadges() const;

    // The list
    static UpdateListSortData SortDataOf(const BuildingListList& row);
    UIBuildingCard& AddCard(UIBuildingCard& base, const BuildingListList& row);
    void KeepListPosOfCards();
    void ClearList();
    void MakeList(std::vector<MakeCard> cards, float place);
    Routine MakeCards(std::vector<MakeCard> cards, float place);

    // The building
    void LeaveBuilding(bool restorePos);
    void MoveHeld();
    void PlaceNew(Building& building);
    void OnBtnBuildRotate();
    void OnBtnBuildRemove();
    void OnBtnBuildSelectConnect();
    void OnBtnBuildSell();
    void SellHeld();
    void OnBtnAvatar();
    void OnBtnFullEditMode();
    void OnBtnExitFullEditMode();
    void OnBtnFullEditModeStorage();

    void HandleCurrency(const OnAnyCurrencyChanged&);
    void ShowWhetherOK() { UpdateButtonOK(); }
    void HandleLooks(const RequestBuildingLooks& request);
    void HandleBlockMask(const RequestBuildingBlockMask& request);

    static inline Ref<UIBuild> _instance;
    static inline bool _lockScrollView = false;

    bool _fullEditMode = false;  // the window stays, for one building after the other
    Mode _mode = Mode::Shop;
    int _pageIndex = -1, _pageSubIndex = -1;  // -1: none has been chosen yet
    float _preListPos = 0;
    bool _editMode = false;                 // the building stood there already
    std::array<std::int32_t, 3> _heldAt{};  // cell and turn of the one in hand, when last seen
    std::deque<Leaving> _leaving;           // on their way out of storage
    bool _maskIsBrief = false;              // until nothing is loading any more
    std::vector<Ref<Object>> _cards;
    RoutineHandle _making;

    std::vector<Ref<UIRedPointCount>> GroupRedPoints, PageRedPoints;
    Ref<UIRedPointCount> GotoStorageRedPoint, GotoShopdRedPoint;

    Ref<Object> _BlockMask, _fullMask;
    Ref<UIBuildTouch> _buildTouch;
    Ref<Object> _list;  // all of it, with its tabs
    Ref<ScrollView> _scrollView;
    Ref<UIBuildingCard> _itemBase_Build, _itemBase_Locked, _itemBase_Storage;
    Ref<Object> _itemBase_End, _nothingHere;
    std::vector<Ref<Toggle>> _togglePages, _toggleSubPages;
    std::vector<Ref<Text>> _subPageNames;
    Ref<Object> _switchShop, _switchStorage, _btnViewSwitch, _btnExitBuild;

    Ref<UISync3DPosition> _buildButtonsRoot, _textNotOK;
    Ref<Button> _btnBuildOK;
    Ref<Object> _btnBuildRotate, _btnBuildRemove, _btnBuildSelectConnect, _btnBuildSell, _btnAvatar;
    Ref<Text> _whyNotOK;
    Ref<Object> _btnFullEditMode, _btnExitFullEditMode, _btnFullEditModeStorage;
    Ref<UIBuildingAvatar> _buildingAvatar;
};
