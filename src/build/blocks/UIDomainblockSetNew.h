#pragma once

#include <vector>

#include "build/DBSetManager.h"
#include "engine/core/time/Routine.h"
#include "ui/UIBase.h"
#include "ui/badges/RedPointBase.h"

class Button;
class ScrollView;
class SoundSource;
class UIDBSetAllList;
class UIDBSetBuildings;
class UIDBSetEditListItem;
class UIDBSetInfo;
class UIDBSetUnlock;
class UIDBSetVideo;
class UIDomainblockGrid;
class UIDomainblockGridItem;

/// Where the player lays out the land of the village. One block at a time has the focus: it is moved, turned,
/// and then kept or not; a slot that is still closed is opened instead. All of it is tried on a copy, which
/// the game library keeps; the village follows once it is submitted.
class UIDomainblockSetNew : public UIBase {
public:
    static UIDomainblockSetNew* Instance() { return _instance; }

    // Without a window

    /// The lock of a closed slot, or bare land: nothing to be laid.
    static bool CheckLockedPkey(std::int32_t pkey);
    static bool CheckSpaceOpen(int index);
    /// With its corner in that slot all of it is on the grid.
    static bool CheckInside(std::int32_t pkey, int index, int rotation);

    // The focus. Without a window nothing happens.

    static bool _IsFocus() { return _FocusGridItem(); }
    static UIDomainblockGridItem* _FocusGridItem();
    enum class PositionLockType { OK, LicenceLock, RentLock };
    /// Whether something may be laid there: not over a closed slot, nor over land whose rent is over if
    /// `checkRent`.
    static PositionLockType CheckPositionLock(int index, bool checkRent);
    /// What lies in that slot; -1 for nothing.
    static void SetFocusIndex(int index);
    /// Something new, which isn't laid before it is confirmed.
    static void SetFocusNew(std::int32_t pkey, int index, int rotation);
    static void MoveFocus(int index, int rotation);

    /// Shows the buildings that suit this land.
    static void OpenDBBuildings(std::int32_t pkey);
    /// Runs the next time that the window is shown, once.
    static Signal<>& _OnEnableEvent();
    /// Closes it and opens it in the next frame, if it is open.
    static void OpenAgain();

    // Told by the library's side

    /// The land is another.
    void ResetDataCS();
    /// 0: the player has got this land, 1: it has grown.
    void PlayVideo(int type, std::int32_t pkey);
    /// Shows what is known of a block; nothing for 0.
    void SetInfo(std::int32_t pkey);
    /// A sample in each slot, to see how they lie.
    void PreviewGrid();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    // Badges
    void ListenToBadges();
    void cbDomainBlockRedPoint(RedPointResults results);
    void cbLevelUpCount(RedPointResults results);
    void cbNewDomainCanGetCount(RedPointResults results);

    // The grid
    void UpdateGrid();
    void UpdateRemoveBuilding();
    UIDomainblockGridItem& MakeItem(std::int32_t pkey);
    /// Gives the focus to what lies in that slot, unless it can't be moved.
    void Take(int index);
    void ClearFocus();
    void DiscardParked();
    void ShowWhatCanBePaid();
    void HandleReadyGame();

    // Buttons
    void UpdateEditButton();
    void BtnClick_Exit();
    void BtnClick_OK();
    void BtnClick_Cancel();
    void BtnClick_Rotate();
    void BtnClick_Submit();
    void BtnClick_AllList();

    // The list of what the player has
    void UpdateEditList();
    void UpdatePageButtons();
    void MovePageLeft() { TurnPage(-1); }
    void MovePageRight() { TurnPage(1); }
    void TurnPage(int by);
    void SettlePage();
    int PageCount() const;
    void MoveList(bool smooth);

    static inline Ref<UIDomainblockSetNew> _instance;

    Ref<Object> _exit, _flyToListTarget, _editorBarRoot, _tipProducing, _overProductBuildingMark,
        _editListRoot, _editListPage, _pageButtonL, _pageButtonR, RedPoint_BtnAll;
    Ref<Button> _editorOK, _submit, _btnAllList;
    Ref<ScrollView> _editList;
    Ref<UIDomainblockGrid> _grid;
    Ref<UIDomainblockGridItem> _gridItem, _gridLockedItem;
    Ref<UIDBSetEditListItem> _editListItem;
    Ref<UIDBSetVideo> _video;
    Ref<UIDBSetUnlock> _unlock;
    Ref<UIDBSetInfo> _info, _infoUnlock;
    Ref<UIDBSetAllList> _allList;
    Ref<UIDBSetBuildings> _DBBuildings;
    Ref<SoundSource> _soundPlayer;

    std::vector<DBSetManager::RemoveBuildingData> _removeBuildingPool;  // what the change puts into storage
    std::vector<Ref<UIDomainblockGridItem>> _gridItemPool;              // on the grid, then those off it
    Ref<UIDomainblockGridItem> _focusGridItem;
    int _curPage = 0;
    RoutineHandle _scrolling;
};
