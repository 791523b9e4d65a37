/*
 * Runs the older editor of the land. The plan lies with the library, while _EditBlockData holds
 * the one block in hand and _EditBlockIndex the slot it was taken from, -1 for a new one.
 * UpdateEditData tries the block out on the plan; OK, cancel and recycle then keep the trial or
 * drop it, and submitting sends the plan off. After each such step UpdateDomainBlock reads every
 * slot back and redraws grid, overlay, bar, submit button and markers, so the change to the plan
 * has to come first.
 */
#include "build/blocks/oldeditor/UIDomainblockSetC.h"

#include <algorithm>
#include <set>

#include "build/blocks/oldeditor/UIDomainBlockItem.h"
#include "build/blocks/oldeditor/UIDomainBlockListItem.h"
#include "build/blocks/oldeditor/UIDomainBlockUpgrade.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/GridLayout.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/badges/UIRedPointCount.h"
#include "ui/dialog/UIHint.h"
#include "ui/look/ClearList.h"

COMPONENT(UIDomainblockSet);
COMPONENT(UIDomainblockSetC);

// Four rows of four: a slot is its column plus 4 times its row.
static constexpr int slots = 16;

// The library calls these methods by the given names, so the strings have to stay as it knows
// them.
REACHED_BY_LIBRARY(UIDomainblockSetC) {
    table.Function("ResetDataCS", &UIDomainblockSetC::ResetDataCS);
    table.Function("UpdateRedPointCS", &UIDomainblockSetC::UpdateRedPointCS);
}

void UIDomainblockSetC::Bind(Binder& bind) {
    BIND_FIELDS(bind, _toggleParam, _domainBlockRoot, _domainBlocIndexkRoot, _domainBlocEditorRoot,
                _domainBlockItem, _domainBlockIndexItem, _listItem, _editorPreview, _listScrollRect,
                _textTypeCount, _removeBuildingRoot, _removeBuildingItem, _editorDragEvent, _editorBarRoot,
                _editorRecycle, _editorInfo, _editorUpgrade, _editorOK, _submit, _tabToggles, _upgrade,
                _RedPoints, nothing);
    BIND_HANDLERS(bind, ShowParams, ChoosePage, BtnClick_Exit, BtnClick_OK, BtnClick_Cancel, BtnClick_Recycle,
                  BtnClick_Rotate, BtnClick_Upgrade, BtnClick_Submit);
}

void UIDomainblockSetC::Created() {
    NativeSingleton::Created();
    // Static, so it would outlast the window, while the toggle starts switched off.
    _ShowParam = false;
    // Each slot gets two objects in the same order: one that tells which slot is under the
    // pointer, and one that draws it.
    for (int slot = 0; slot < slots; ++slot) {
        Object* index = _domainBlockIndexItem->object->Clone(_domainBlocIndexkRoot->object);
        index->SetActive(true);
        index->Get<UIDomainBlockIndexItem>()->_Index = slot;
        Object* cell = _domainBlockItem->object->Clone(_domainBlockRoot->object);
        auto* item = cell->Get<UIDomainBlockItem>();
        item->_Index = slot;
        // Lets the slot be tapped. The copy in UpdateOverlay leaves this false and shows arrows
        // instead.
        item->_EditMode = true;
        cell->SetActive(true);
        _blockItemList.emplace_back(item);
    }
    const auto light = [this](DomainBlockTabType tab, std::size_t badge) {
        const auto show = [this, badge](RedPointResults results) {
            _RedPoints.at(badge)->ShowResults(results);
        };
        RedPointDomainBlock::AddItemCallBack(tab, {this, show}, true);
    };
    light(DomainBlockTabType::DomainBlock_LevelUp, 0);
    light(DomainBlockTabType::DomainBlock_NewDomain, 1);
}

void UIDomainblockSetC::Enabled() {
    // Comes first, so that a block still in hand when the window was closed isn't drawn again.
    EndEdit();
    ResetDataC::Do(this);
    _toggleParam->SetValue(false);
    _upgrade->object->SetActive(false);
    _curPage = 0;
    _tabToggles->Toggles().front()->SetValueQuietly(true);
    UpdateList();
    UpdateDomainBlock();
}

void UIDomainblockSetC::EndEdit() {
    _EditBlockData.reset();
    _EditBlockIndex = -1;
}

void UIDomainblockSetC::ResetDataCS() {
    // While hidden there is nothing to redraw; Enabled fetches the data anew when the window is
    // shown.
    if (!object->IsShown()) return;
    _upgrade->object->SetActive(false);
    UpdateList();
    EndEdit();
    SetDataCancelC::Do(this);
    UpdateDomainBlock();
    UpdateRedPointCS();
}

void UIDomainblockSetC::UpdateRedPointCS() {
    ZOREvent::Raise(OnDomainBlockItemChanged{});
}

UIDomainblockSetC::BlockData& UIDomainblockSetC::SetEditBlockData(int index, std::int32_t pkey,
                                                                  int rotation) {
    // Existing data is reused, and fields not set here keep their values. The returned reference
    // holds until EndEdit.
    if (!_EditBlockData) _EditBlockData = std::make_unique<BlockData>();
    _EditBlockData->index = index;
    _EditBlockData->pkey = pkey;
    _EditBlockData->rotation = rotation;
    return *_EditBlockData;
}

void UIDomainblockSetC::UpdateEditData() {
    if (!_EditBlockData) return;
    // Each trial starts from the plan as last kept, so blocks that made way at the previous
    // position come back when the block moves on.
    SetDataCancelC::Do(this);
    // Lifts the block from its old slot, which would otherwise show it twice. A new block has
    // none.
    if (_EditBlockIndex >= 0) RemoveBlocksByIndex::Do(this, _EditBlockIndex);
    // The licence is set on a copy; the block in hand keeps its own.
    BlockData covers = *_EditBlockData;
    covers.licence = 1;
    RemoveBlocksByBlockData::Do(this, covers);
}

void UIDomainblockSetC::OpenUpgrade(const DomainBlockList& row) {
    _upgrade->Setup(row);
}

// What is seen

void UIDomainblockSetC::UpdateDomainBlock() {
    for (const auto& item : _blockItemList) {
        BlockData asked;
        asked.index = item->_Index;
        const BlockData data = GetBlockDataC::Ask(this, asked);
        item->_Lock = data.licence == 0;
        item->_Unlockable = data.unlockable != 0;
        // A closed slot never carries a block, whatever the library reports for it.
        item->_Pkey = item->_Lock ? 0 : data.pkey;
        item->_Rotation = data.rotation;
        item->UpdateData();
    }
    UpdateOverlay();
    UpdateEditBar();
    UpdateSubmit();
    UpdateMarkers();
}

/// The edited block above its slot.
void UIDomainblockSetC::UpdateOverlay() {
    Object* overlay = _domainBlocEditorRoot->object;
    overlay->DestroyChildren();
    if (!_EditBlockData) return;
    for (int slot = 0; slot < slots; ++slot) {
        // Empty objects take the other places, so that a block in slot 5 is also child 5 of the
        // overlay and lines up with the grid.
        if (slot != _EditBlockData->index) {
            Object::Create("empty", overlay)->GetOrAdd<UIRect>();
            continue;
        }
        Object* cell = _domainBlockItem->object->Clone(overlay);
        auto* item = cell->Get<UIDomainBlockItem>();
        item->_Index = slot;
        item->_Pkey = _EditBlockData->pkey;
        item->_Rotation = _EditBlockData->rotation;
        cell->SetActive(true);
        item->UpdateData();
    }
    // Stricter than moving, which is refused only for 0: a block may lie where the answer is
    // neither 0 nor 1, but can't be confirmed there.
    _editorOK->SetUsable(CheckAddBlockC::Ask(this, *_EditBlockData).licence == 1);
}

void UIDomainblockSetC::UpdateEditBar() {
    _editorBarRoot->SetActive(_EditBlockData != nullptr);
    _editorDragEvent->SetActive(_EditBlockData != nullptr);
    // Only a block taken from the grid can be put back into the list, and only it offers the
    // upgrade or, when that isn't possible, the info.
    const bool wasLaid = _EditBlockIndex >= 0;
    _editorRecycle->SetActive(wasLaid);
    const auto row = _EditBlockData
                         ? GameDataManager::GetData<DomainBlockList>(_EditBlockData->pkey, Key::Any)
                         : std::nullopt;
    const bool canGrow =
        row && row->NextLevel != 0 &&
        PlayerData::Of<PlayerItems>().GetSingleStorageItem(row->DomainFragments2).Num >= row->LevelCost;
    _editorUpgrade->SetActive(wasLaid && canGrow);
    _editorInfo->SetActive(wasLaid && !canGrow);
    if (!row) return;
    _editorPreview->_Own = CheckOwnPkeyC::Ask(this, row->Pkey) != 0;
    _editorPreview->_Data = *row;
    _editorPreview->UpdateData();
}

void UIDomainblockSetC::UpdateSubmit() {
    // A block in hand is still a trial, so it has to be confirmed or cancelled before the plan can
    // be submitted.
    _submit->SetUsable(!_EditBlockData && CheckSubmitC::Ask(this) == 1);
}

/// Buildings that would go into storage, on a plan of the village.
void UIDomainblockSetC::UpdateMarkers() {
    // Turns cells of the village into units of the plan: a building at (4, 2) that is 3 wide lies
    // at (28, 14) and is 21 wide.
    constexpr float cell = 7;
    _removeBuildingRoot->SetActive(!_EditBlockData);
    if (_EditBlockData) return;
    ClearList(*_removeBuildingRoot, {_removeBuildingItem});
    // The library has to work out its list first; the loop then passes each entry back to get the
    // next, until null.
    UpdateRemoveBuildingIDsC::Do(this);
    for (NPtr next = LoopRemoveBuildingIDsC::Ask(this); next.IsNotNull();
         next = LoopRemoveBuildingIDsC::Ask(this, next)) {
        const auto building = next.ToStruct<RemoveBuildingData>();
        Object* marker = _removeBuildingItem->Clone(_removeBuildingRoot);
        marker->SetActive(true);
        marker->Rect()->SetSizeDelta(Vector2(building.width, building.height) * cell);
        marker->Rect()->SetAnchoredPosition(Vector2(building.x, building.y) * cell);
    }
}

void UIDomainblockSetC::ShowParams(bool show) {
    _ShowParam = show;
    // Reaches the items that exist now, the overlay's too; later ones read _ShowParam in
    // UpdateData.
    for (auto* item : object->GetAllBelow<UIDomainBlockItem>(true))
        item->ShowParams(show);
}

// The list

void UIDomainblockSetC::ChoosePage(int page) {
    if (page < 0) return;
    _curPage = page;
    UpdateList();
}

/// The last page offers what the player hasn't, one of each group; the others show what they have.
bool UIDomainblockSetC::BelongsOnPage(const DomainBlockList& row, std::vector<std::int32_t>& seen) const {
    // Bits of DomainTab: a row with 3 can appear on both kinds of page.
    constexpr std::int32_t isOwned = 1, isOffered = 2;
    auto* self = Instance();
    const bool isLast = _curPage + 1 == static_cast<int>(_tabToggles->Toggles().size());
    if (isLast) {
        if ((row.DomainTab & isOffered) == 0 || CheckOwnGroupC::Ask(self, row.GroupId) != 0 ||
            std::ranges::count(seen, row.GroupId) > 0)
            return false;
        // The first fitting row in the table's order stands for its group. If the group is in use,
        // the check below turns it down, as it would any later row of it.
        seen.push_back(row.GroupId);
    } else if ((row.DomainTab & isOwned) == 0 || CheckOwnPkeyC::Ask(self, row.Pkey) == 0) {
        return false;
    }
    // Land that already lies on the grid is on no page.
    return CheckBlockGroupInUseC::Ask(self, row.GroupId) == 0;
}

void UIDomainblockSetC::UpdateList() {
    Object* content = _listScrollRect->Content()->object;
    ClearList(*content, {_listItem->object});
    // Bare land gets no card and doesn't count towards the total.
    const std::int32_t bare = GameDataManager::GetVariableInteger(16, 0);
    std::vector<std::int32_t> seen;
    std::set<std::int32_t> owned;
    std::int32_t highest = 0;
    bool isEmpty = true;
    GameDataManager::LoopTable<DomainBlockList>([&](const DomainBlockList& row) {
        const bool owns = CheckOwnGroupC::Ask(this, row.GroupId) != 0;
        if (row.Pkey != bare && row.DomainTab != 0) highest = std::max(highest, row.GroupId);
        // A set, so a group counts once however many of its levels have a row.
        if (owns) owned.insert(row.GroupId);
        if (row.Pkey == bare || row.DomainTab == 0 || !BelongsOnPage(row, seen)) return;
        Object* made = _listItem->object->Clone(content);
        auto* card = made->Get<UIDomainBlockListItem>();
        // The card is filled before it is activated, because its Start draws from these fields.
        card->_Data = row;
        card->_Own = owns;
        made->SetActive(true);
        isEmpty = false;
    });
    nothing->SetActive(isEmpty);
    // The second number is the highest GroupId and not a count, so it equals the number of groups
    // only while they run from 1 without gaps.
    _textTypeCount->SetText(std::to_string(owned.size()) + "/" + std::to_string(highest));
}

// Buttons

void UIDomainblockSetC::BtnClick_Rotate() {
    if (!_EditBlockData) return;
    BlockData& block = *_EditBlockData;
    block.rotation = (block.rotation + 1) % 4;
    if (const auto row = GameDataManager::GetData<DomainBlockList>(block.pkey, Key::Any)) {
        const bool isTurned = block.rotation % 2 != 0;
        // Pushes the corner back until the turned block fits. A block of 2 by 1 in slot 13, column
        // 1 and row 3, becomes 1 by 2: the column stays 1, the row drops to 4 - 2 = 2, and the
        // slot is 9.
        block.index = std::min(block.index % 4, 4 - (isTurned ? row->SizeY : row->SizeX)) +
                      4 * std::min(block.index / 4, 4 - (isTurned ? row->SizeX : row->SizeY));
    }
    UpdateEditData();
    UpdateDomainBlock();
}

void UIDomainblockSetC::BtnClick_OK() {
    if (!_EditBlockData) return;
    // UpdateEditData has already cleared the ground. The block has to be added before EndEdit
    // destroys its data, and SetDataOKC then keeps the result.
    AddBlockC::Do(this, *_EditBlockData);
    EndEdit();
    SetDataOKC::Do(this);
    UpdateDomainBlock();
    UpdateList();
}

void UIDomainblockSetC::BtnClick_Cancel() {
    EndEdit();
    // Undoes the trial, so the block is back in its old slot and those it covered return.
    SetDataCancelC::Do(this);
    UpdateDomainBlock();
    UpdateList();
}

void UIDomainblockSetC::BtnClick_Recycle() {
    if (_EditBlockIndex < 0) return;
    // The trial is undone first, so that blocks which made way come back and only the chosen one
    // is removed. EndEdit has to wait, as it sets the index to -1.
    SetDataCancelC::Do(this);
    RemoveBlocksByIndex::Do(this, _EditBlockIndex);
    SetDataOKC::Do(this);
    EndEdit();
    UpdateDomainBlock();
    UpdateList();
}

void UIDomainblockSetC::BtnClick_Upgrade() {
    if (!_EditBlockData) return;
    if (const auto row = GameDataManager::GetData<DomainBlockList>(_EditBlockData->pkey, Key::Any))
        OpenUpgrade(*row);
}

void UIDomainblockSetC::BtnClick_Submit() {
    constexpr std::int32_t busyTitle = 1810152, busy = 1810153, storeTitle = 810137, store = 810141;
    // A building that is still producing stops the submission, before the question about storage
    // comes up.
    if (CheckBuildingProducingC::Ask(this, 0) > 0) return UIHint::ShowHint(HintType::Yes, busyTitle, busy);
    // UpdateMarkers left one child for each building to be stored, beside the sample: 2 children
    // mean one building, and the player is asked.
    if (_removeBuildingRoot->ChildCount() <= 1) return Submit();  // only the sample
    UIHint::ShowHint(HintType::YesNo, storeTitle, store, {this, &UIDomainblockSetC::Submit});
}

void UIDomainblockSetC::Submit() {
    SubmitC::Do(this);
    // Keeps a second tap from sending the plan again; the next UpdateDomainBlock decides anew.
    _submit->SetUsable(false);
}

void UIDomainblockSetC::BtnClick_Exit() {
    constexpr std::int32_t title = 810181, leave = 810182;
    const auto close = [] { UIManager::CloseUI<UIDomainblockSet>(); };
    // Without changes the window closes at once; otherwise the player has to agree.
    if (CheckModifyC::Ask(this) != 1) return close();
    UIHint::ShowHint(HintType::YesNo, title, leave, {this, close});
}
