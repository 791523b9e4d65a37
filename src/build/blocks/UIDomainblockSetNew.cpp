/*
 * Runs the window where the player lays, turns and submits land blocks on a grid of 4 × 4 slots.
 * DBSetManager holds the layout being tried; a button changes it there, and UpdateGrid then reads
 * it back slot by slot and makes the items in _gridItemPool agree. _focusGridItem is the block
 * being edited, and UpdateEditButton decides from it which buttons and panels are open. Blocks
 * that left the grid wait under _flyToListTarget until DiscardParked removes them, so UpdateGrid
 * has to come before it. The list below shows the player's blocks in pages and is built anew after
 * a change.
 */
#include "build/blocks/UIDomainblockSetNew.h"

#include <algorithm>

#include "build/blocks/UIDBSetAllList.h"
#include "build/blocks/UIDBSetBuildings.h"
#include "build/blocks/UIDBSetEditListItem.h"
#include "build/blocks/UIDBSetInfo.h"
#include "build/blocks/UIDBSetUnlock.h"
#include "build/blocks/UIDBSetVideo.h"
#include "build/blocks/UIDomainblockGrid.h"
#include "build/blocks/UIDomainblockGridItem.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/core/time/Timers.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/PlayerEvents.h"
#include "events/SessionEvents.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/ClearList.h"

COMPONENT(UIDomainblockSetNew);

using BlockData = DBSetManager::BlockData;

static DBSetManager* Manager() {
    return DBSetManager::_instance();
}

void UIDomainblockSetNew::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _exit, _flyToListTarget, _editorBarRoot, _tipProducing, _overProductBuildingMark,
                _editListRoot, _editListPage, _pageButtonL, _pageButtonR, RedPoint_BtnAll, _editorOK, _submit,
                _btnAllList, _editList, _grid, _gridItem, _gridLockedItem, _editListItem, _video, _unlock,
                _info, _infoUnlock, _allList, _DBBuildings);
    BIND_HANDLERS(bind, BtnClick_Exit, BtnClick_OK, BtnClick_Cancel, BtnClick_Rotate, BtnClick_Submit,
                  BtnClick_AllList, MovePageLeft, MovePageRight);
}

// Its life

void UIDomainblockSetNew::Init() {
    // The static calls, such as OpenAgain and OpenDBBuildings, reach the window through this and
    // do nothing while it is null.
    _instance = this;
    _editList->letGo.Add({this, &UIDomainblockSetNew::SettlePage});
    constexpr std::int32_t touched = 89000048;
    _soundPlayer = object->Add<SoundSource>();
    _soundPlayer->SetGroup(Mixer::Group::Interface);
    // The sound may arrive later, so the source is made first and gets its clip when the load
    // completes.
    const auto take = [this](std::shared_ptr<const Sound> sound) { _soundPlayer->SetClip(std::move(sound)); };
    LoadFileManager::Load<Sound>(AddressReader::GetAddress(touched)).Completed.Add({this, take});
    ListenToBadges();
}

void UIDomainblockSetNew::ListenToBadges() {
    using enum DomainBlockTabType;
    RedPointDrawerSub::AddItemCallBack(DrawerSubType::DomainBlock,
                                       {this, &UIDomainblockSetNew::cbDomainBlockRedPoint}, true);
    RedPointDomainBlock::AddItemCallBack(DomainBlock_LevelUp, {this, &UIDomainblockSetNew::cbLevelUpCount},
                                         true);
    RedPointDomainBlock::AddItemCallBack(DomainBlock_NewDomain,
                                         {this, &UIDomainblockSetNew::cbNewDomainCanGetCount}, true);
}

static bool IsLit(RedPointResults results) {
    return results[RedPointSlot::Shown] != 0;
}

void UIDomainblockSetNew::cbDomainBlockRedPoint(RedPointResults results) {
    // The same result lights the button that opens the full list and the badge within it; the two
    // callbacks below light one badge each.
    RedPoint_BtnAll->SetActive(IsLit(results));
    _allList->UpdateAllRedPoint(IsLit(results));
}

void UIDomainblockSetNew::cbLevelUpCount(RedPointResults results) {
    _allList->UpdateStorageRedPoint(IsLit(results));
}

void UIDomainblockSetNew::cbNewDomainCanGetCount(RedPointResults results) {
    _allList->UpdateStoreRedPoint(IsLit(results));
}

Signal<>& UIDomainblockSetNew::_OnEnableEvent() {
    // Made on first use and never destroyed, so it can be used whatever the order in which other
    // statics are made or destroyed.
    static auto& actions = *new Signal<>;
    return actions;
}

void UIDomainblockSetNew::RegisterEvent() {
    _curPage = 0;
    DBSetManager::ResetDataC::Do(Manager());
    // The slots must exist before UpdateGrid, which uses what GetSlot returns without a check.
    _grid->Setup();
    UpdateGrid();
    SetFocusIndex(-1);
    UpdateEditList();
    // The actions are taken out before they run, so each runs for one opening, and one added
    // meanwhile waits for the next. They come after the grid and the list are built and can work
    // on both.
    const Signal<> actions = std::exchange(_OnEnableEvent(), {});
    actions();
    _video->object->SetActive(false);
    DBSetManager::Q_GetThemeBuildingList::Do(Manager());
    Listen<OnAnyCurrencyChanged, OnStorageItemModified, OnLevelChanged>(
        &UIDomainblockSetNew::ShowWhatCanBePaid);
    Listen<OnReadyGame>(&UIDomainblockSetNew::HandleReadyGame);
}

/// What was tried and not submitted is forgotten: others ask the library what lies in the village.
void UIDomainblockSetNew::UnregisterEvent() {
    DBSetManager::ResetDataC::Do(Manager());
    _gridItemPool.clear();
    // This destroys the slots along with the blocks in them, so Setup makes a new set at the next
    // opening.
    _grid->ClearSlot();
    _flyToListTarget->DestroyChildren();
    for (Object* panel : {_allList->object, _DBBuildings->object})
        panel->SetActive(false);
}

void UIDomainblockSetNew::OpenAgain() {
    if (!_instance || !_instance->isShow()) return;
    UIManager::CloseUI<UIDomainblockSetNew>();
    // The opening is put off until the closing call has returned, and it is tied to the manager
    // because the window itself is being closed.
    CallLater(Manager(), 0, [] { UIManager::OpenUI<UIDomainblockSetNew>(); });
}

void UIDomainblockSetNew::ResetDataCS() {
    if (!object->IsShown()) return;
    SetFocusIndex(-1);
    UpdateGrid();
    // UpdateGrid has just set _Index to -1 for what is no longer laid, which is how this call
    // finds it.
    DiscardParked();
    UpdateEditList();
    if (_allList->object->IsShown()) _allList->ResetDataCS();
    _allList->UpdateCount();
}

/// The old connection may have taken along what has become of the land.
void UIDomainblockSetNew::HandleReadyGame() {
    // The block being edited is given up first, so that the rebuild below reads the layout without
    // it.
    DBSetManager::SetDataCancelC::Do(Manager());
    ResetDataCS();
    if (_DBBuildings->object->IsShown()) _DBBuildings->UpdateData();
}

/// A chest for buildings may hold what the land still lacked, and what is spent on one lacks for another.
void UIDomainblockSetNew::ShowWhatCanBePaid() {
    // Marks are redrawn on the items that exist. Neither UpdateGrid nor UpdateEditList is called,
    // so the focused block and the open page stay as they are.
    for (const auto& item : _gridItemPool)
        if (item) item->ShowMarks();
    for (UIDBSetEditListItem* card : _editList->Content()->object->GetAllBelow<UIDBSetEditListItem>(true))
        card->ShowMarks();
    _info->Renew();
    _unlock->Renew();
    if (_allList->object->IsShown()) _allList->Renew();
}

void UIDomainblockSetNew::PlayVideo(int type, std::int32_t pkey) {
    _video->Setup(static_cast<UIDBSetVideo::TYPE>(type), pkey);
}

void UIDomainblockSetNew::SetInfo(std::int32_t pkey) {
    // A key of 0 closes the panel; callers use SetInfo(0) for that.
    _info->object->SetActive(pkey != 0);
    _info->Setup(pkey);
}

void UIDomainblockSetNew::OpenDBBuildings(std::int32_t pkey) {
    if (!_instance) return;
    _instance->_DBBuildings->object->SetActive(true);
    _instance->_DBBuildings->Setup(pkey);
}

// The grid

UIDomainblockGridItem& UIDomainblockSetNew::MakeItem(std::int32_t pkey) {
    const auto& sample = CheckLockedPkey(pkey) ? _gridLockedItem : _gridItem;
    // The copy starts off the grid, with _Index at -1; UpdateGrid sets it up and moves it into its
    // slot.
    Object* made = sample->object->Clone(_flyToListTarget);
    made->SetActive(true);
    return *made->Get<UIDomainblockGridItem>();
}

void UIDomainblockSetNew::UpdateGrid() {
    // Old items are matched to the new layout by key so that they can fly to their new slot. If
    // block 7 went from slot 2 to slot 5, slot 2 no longer reports it, slot 5 finds its item in
    // `before`, and MoveTo carries it over.
    auto before = std::exchange(_gridItemPool, {});
    std::erase_if(before, [](const auto& item) { return !item; });
    for (int slot = 0; slot < _grid->Count(); ++slot) {
        BlockData asked;
        asked.index = slot;
        const BlockData data = DBSetManager::GetBlockDataC::Ask(Manager(), asked);
        if (data.pkey == 0) continue;
        const auto known =
            std::ranges::find_if(before, [&](const auto& item) { return item->_Pkey == data.pkey; });
        // A new item has no earlier place on the grid to fly from, and locks change place without
        // a flight.
        const bool flies = known != before.end() && !CheckLockedPkey(data.pkey);
        const Ref<UIDomainblockGridItem> item = known == before.end() ? &MakeItem(data.pkey) : known->Get();
        // A matched item is taken out, so two slots with the same key get two items. What is left
        // at the end is no longer laid. The reference was copied above because this ends the
        // iterator.
        if (known != before.end()) before.erase(known);
        _gridItemPool.push_back(item);
        // An unchanged item is left alone, which spares its picture and rent watch. The focused
        // one is set up regardless.
        if (item->_Index == data.index && item->_Rotate == data.rotation && item != _focusGridItem) continue;
        item->Setup(data);
        item->MoveTo(*_grid->GetSlot(slot)->object, flies);
    }
    for (const auto& item : before) {
        item->_Index = -1;
        item->MoveTo(*_flyToListTarget, !CheckLockedPkey(item->_Pkey));
        // It stays in the pool with _Index at -1, so a later call can bring it back if the block
        // is laid again before DiscardParked runs.
        _gridItemPool.push_back(item);
    }
    // The order depends on which blocks lie in the slots, so it is settled after the last move.
    _grid->SortByY();
    UpdateRemoveBuilding();
}

void UIDomainblockSetNew::PreviewGrid() {
    _grid->ClearSlot();
    _grid->Setup();
    for (int slot = 0; slot < _grid->Count(); ++slot) {
        // These copies do not enter _gridItemPool, so UpdateGrid neither moves nor removes them.
        Object* item = _gridItem->object->Clone(_grid->GetSlot(slot)->object);
        item->transform.SetLocalPosition({0, 0, 0});
        item->SetActive(true);
    }
}

void UIDomainblockSetNew::DiscardParked() {
    // Locks are kept even off the grid. The items are used unchecked here, which holds after
    // UpdateGrid has dropped the empty references from the pool.
    std::erase_if(_gridItemPool, [](const Ref<UIDomainblockGridItem>& item) {
        if (item->_Index >= 0 || CheckLockedPkey(item->_Pkey)) return false;
        item->object->Destroy();
        return true;
    });
}

void UIDomainblockSetNew::UpdateRemoveBuilding() {
    _removeBuildingPool.clear();
    DBSetManager::UpdateRemoveBuildingIDsC::Do(Manager());
    // The first call has no predecessor and gives the first entry; later ones pass the last entry
    // to get the next, until null. The entries are copied, so the pool does not hold the manager's
    // pointers.
    for (NPtr next = DBSetManager::LoopRemoveBuildingIDsC::Ask(Manager()); next.IsNotNull();
         next = DBSetManager::LoopRemoveBuildingIDsC::Ask(Manager(), next))
        _removeBuildingPool.push_back(next.ToStruct<DBSetManager::RemoveBuildingData>());
}

// Buttons

void UIDomainblockSetNew::UpdateEditButton() {
    const UIDomainblockGridItem* focus = _focusGridItem;
    // While a block is being edited there is no way out but to confirm or cancel it.
    _exit->SetActive(!focus);
    // A focused lock offers the unlocking of the next slot in place of the editing bar, the list
    // and the submit button.
    if (focus && CheckLockedPkey(focus->_Pkey)) {
        for (Object* hidden : {_editorBarRoot.Get(), _editListRoot.Get(), _overProductBuildingMark.Get()})
            hidden->SetActive(false);
        _btnAllList->SetUsable(false);
        _submit->SetUsable(false);
        _unlock->object->SetActive(true);
        const auto next = GameDataManager::GetData<DomainBlockSpaceUnlock>(
            UIDBSetUnlock::GetNextDomainSpacePkey(), Key::Row, false);
        if (next) {
            _infoUnlock->object->SetActive(true);
            _infoUnlock->Setup(next->Domain);
        }
        return SetInfo(0);
    }
    DBSetManager::UpdateRemoveBuildingIDsC::Do(Manager());
    const bool isBusy = DBSetManager::CheckBuildingProducingC::Ask(Manager()) > 0;
    _editorBarRoot->SetActive(focus);
    _editListRoot->SetActive(!focus);
    _unlock->object->SetActive(false);
    const auto mayLie = [&] {
        const BlockData data{focus->_Index, focus->_Pkey, focus->_Rotate};
        // The answer comes back in the licence field: anything but 0 means that the block may lie
        // there.
        return DBSetManager::CheckAddBlockC::Ask(Manager(), data).licence != 0;
    };
    // The order matters: mayLie reads the focused item, so it must not run without one.
    _editorOK->SetUsable(focus && !isBusy && mayLie());
    _tipProducing->SetActive(isBusy);
    _overProductBuildingMark->SetActive(isBusy);
    // A layout can be submitted once no block is being edited and no production is running.
    _submit->SetUsable(!focus && !isBusy && DBSetManager::CheckSubmitC::Ask(Manager()) != 0);
    SetInfo(focus ? focus->_Pkey : 0);
    _infoUnlock->object->SetActive(false);
    _btnAllList->SetUsable(!focus);
}

void UIDomainblockSetNew::BtnClick_OK() {
    DBSetManager::SetDataOKC::Do(Manager());
    // Touches pass !_NewFocus to CheckPositionLock, so from now on this counts as a block that was
    // laid before. It is cleared while the item still has the focus.
    if (_focusGridItem) _focusGridItem->_NewFocus = false;
    SetFocusIndex(-1);
    UpdateGrid();
    UpdateEditList();
    DiscardParked();
}

void UIDomainblockSetNew::BtnClick_Cancel() {
    DBSetManager::SetDataCancelC::Do(Manager());
    SetFocusIndex(-1);
    // The manager has dropped the edit by now, so UpdateGrid brings a moved block back to its old
    // slot and parks one that is no longer laid.
    UpdateGrid();
    UpdateEditList();
    DiscardParked();
}

/// It turns on the spot, and is pushed back onto the grid.
void UIDomainblockSetNew::BtnClick_Rotate() {
    const auto row = _focusGridItem
                         ? GameDataManager::GetData<DomainBlockList>(_focusGridItem->_Pkey, Key::Any)
                         : std::nullopt;
    if (!row) return;
    const int rotation = _focusGridItem->_Rotate >= 3 ? 0 : _focusGridItem->_Rotate + 1;
    const bool isTurned = rotation % 2 != 0;
    // The corner goes back just far enough for the turned size to fit. A block of 1 × 2 at slot 11
    // (x 3, y 2) becomes two wide at rotation 1, so x falls to 2 and it lands on slot 10.
    const int x = std::min(_focusGridItem->_Index % 4, 4 - (isTurned ? row->SizeY : row->SizeX)),
              y = std::min(_focusGridItem->_Index / 4, 4 - (isTurned ? row->SizeX : row->SizeY));
    MoveFocus(x + 4 * y, rotation);
}

/// Until the answer nothing else is tried, nor forgotten with the window.
static void Submit() {
    DBSetManager::SubmitC::Do(Manager());
    AnswerLock<DBSetManager::SubmitC>::Begin();
}

void UIDomainblockSetNew::BtnClick_Submit() {
    constexpr std::int32_t busyTitle = 1810152, busy = 1810153, storeTitle = 810137, store = 810141;
    if (DBSetManager::CheckBuildingProducingC::Ask(Manager()) > 0)
        return UIHint::ShowHint(HintType::Yes, busyTitle, busy);
    // UpdateGrid filled this pool last. When it is empty no building is affected and nothing needs
    // to be asked.
    if (_removeBuildingPool.empty()) return Submit();
    UIHint::ShowHint(HintType::YesNo, storeTitle, store, {Manager(), &Submit});
}

void UIDomainblockSetNew::BtnClick_Exit() {
    constexpr std::int32_t title = 810181, leave = 810182;
    // With no change there is nothing to lose. Otherwise the player is asked, since
    // UnregisterEvent drops what was not submitted.
    if (DBSetManager::CheckModifyC::Ask(Manager()) != 1) return Close();
    UIHint::ShowHint(HintType::YesNo, title, leave, {this, &UIDomainblockSetNew::Close});
}

void UIDomainblockSetNew::BtnClick_AllList() {
    _allList->object->SetActive(true);
}

// The list

void UIDomainblockSetNew::UpdateEditList() {
    constexpr int perPage = 5, isOwned = 1;  // bit of `DomainTab`
    Object* pages = _editList->Content()->object;
    // The sample page lies among the pages and must survive, as it is cloned below; PageCount
    // takes it off the count.
    ClearList(*pages, {_editListPage});

    std::vector<DBSetManager::DomainBlockSortData> lines;
    const std::int32_t bare = GameDataManager::GetVariableInteger(16, 0);
    GameDataManager::LoopTable<DomainBlockList>([&](const DomainBlockList& row) {
        // The block whose key stands in that variable gets no card here, even if it is owned.
        if (row.Pkey != bare && (row.DomainTab & isOwned) != 0 && DBSetManager::Owns(row))
            lines.emplace_back().Setup(row);
    });
    const std::uint64_t now = TimeComponent::GetServerTime();
    for (const auto& rent : PlayerData::Of<PlayerPartners>().rents) {
        // Leaving out ended rents also protects the subtraction below, which is unsigned and would
        // wrap to a huge time left.
        if (rent.Type != Protocol::eRentType::DomainBlock || rent.ExpiredTime <= now) continue;
        if (const auto row = GameDataManager::GetData<DomainBlockList>(rent.PKey, Key::Row))
            lines.emplace_back().SetupRent(*row, rent.ExpiredTime - now);
    }
    DBSetManager::DomainBlockSortList(lines);

    Object* page = nullptr;
    int cards = 0;
    for (const auto& line : lines) {
        // A page begins with every fifth card, so 12 lines make pages of 5, 5 and 2, and an empty
        // list makes none.
        if (cards++ % perPage == 0) {
            page = _editListPage->Clone(pages);
            page->SetActive(true);
        }
        Object* card = _editListItem->object->Clone(page);
        card->SetActive(true);
        card->Get<UIDBSetEditListItem>()->Setup(line.Value, DBSetManager::IsInUse(line.Value.GroupId),
                                                line.RentRemainTime);
    }
    // The page stays open if it still exists: on page 2 with 10 cards left there are two pages,
    // and it becomes 1. The inner maximum keeps the upper bound at 0 for an empty list, as
    // std::clamp needs bounds in order.
    _curPage = std::clamp(_curPage, 0, std::max(PageCount() - 1, 0));
    UpdatePageButtons();
    MoveList(false);
}

int UIDomainblockSetNew::PageCount() const {
    return _editList->Content()->object->ChildCount() - 1;  // without the sample
}

void UIDomainblockSetNew::UpdatePageButtons() {
    _pageButtonL->SetActive(_curPage > 0);
    _pageButtonR->SetActive(_curPage + 1 < PageCount());
    // The chosen card may be on a page that is no longer in view, so the choice is dropped.
    UIDBSetEditListItem::SetFocus(nullptr);
}

void UIDomainblockSetNew::TurnPage(int by) {
    // A step beyond the first or last page is ignored.
    if (_curPage + by < 0 || _curPage + by >= PageCount()) return;
    _curPage += by;
    MoveList(true);
    UpdatePageButtons();
    SetInfo(0);
}

/// Whoever pulls the list sees a whole page in the end, too.
void UIDomainblockSetNew::SettlePage() {
    // A pull too short to change the page gives 0, and the list glides back to the page it was on.
    const int by = _editList->PageAfterPull(_curPage, PageCount()) - _curPage;
    by != 0 ? TurnPage(by) : MoveList(true);
}

void UIDomainblockSetNew::MoveList(bool smooth) {
    // A glide still running would pull against the new place.
    _scrolling.Stop();
    // The place runs from 0 at the first page to 1 at the last: page 1 of three is at 0.5. A
    // single page would divide by zero, so it is put at 0.
    const float place =
        PageCount() > 1 ? static_cast<float>(_curPage) / static_cast<float>(PageCount() - 1) : 0;
    if (smooth)
        _scrolling = StartRoutine(ScrollView::GlideTo(_editList, place));
    else
        _editList->SetPlace({place, 0});
}
