// The land editor: what may lie where, and the piece of land in the player's hand.

#include <algorithm>

#include "build/blocks/UIDBSetEditListItem.h"
#include "build/blocks/UIDomainblockGrid.h"
#include "build/blocks/UIDomainblockGridItem.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "data/GameDataManager.h"
#include "engine/sound/SoundSource.h"
#include "ui/dialog/UIPromptMessage.h"

using BlockData = DBSetManager::BlockData;

static DBSetManager* Manager() {
    return DBSetManager::_instance();
}

// What may lie where

bool UIDomainblockSetNew::CheckLockedPkey(std::int32_t pkey) {
    static std::int32_t _lockedDomainBlockPkey = 0;  // the highest of them
    constexpr std::int32_t locks = 17;
    // Read once and kept; 0 means it hasn't been read yet.
    if (_lockedDomainBlockPkey == 0) _lockedDomainBlockPkey = GameDataManager::GetVariableInteger(16, 0);
    const std::int32_t key = TableTool<DomainBlockList>::MakeFullID(pkey);
    // Both ends belong to the range: if the highest key were 500, the keys 483 to 500 would be
    // locked, 18 in all. The key is made full first, so that short and full keys compare alike.
    return key >= _lockedDomainBlockPkey - locks && key <= _lockedDomainBlockPkey;
}

bool UIDomainblockSetNew::CheckSpaceOpen(int index) {
    const auto space = GameDataManager::GetData<DomainBlockSpaceNum>(index + 1, Key::Row);
    return space && space->SpaceOpen != 0;
}

// The land is 4 by 4 slots, and an odd rotation swaps the block's sides. A block of 2 by 1 at
// index 3 needs columns up to 3 + 2 = 5 and is refused; turned once, it needs 3 + 1 = 4 columns
// and 0 + 2 = 2 rows and fits.
bool UIDomainblockSetNew::CheckInside(std::int32_t pkey, int index, int rotation) {
    const auto row = GameDataManager::GetData<DomainBlockList>(pkey, Key::Any);
    if (!row) return false;
    const bool isTurned = rotation % 2 != 0;
    return index % 4 + (isTurned ? row->SizeY : row->SizeX) <= 4 &&
           index / 4 + (isTurned ? row->SizeX : row->SizeY) <= 4;
}

// Looks only at the item whose own index is this one, not at larger blocks that merely cover the
// slot. A slot without such an item counts as OK, but without a window the answer is LicenceLock.
// The licence is tested before the rent.
UIDomainblockSetNew::PositionLockType UIDomainblockSetNew::CheckPositionLock(int index, bool checkRent) {
    if (!_instance) return PositionLockType::LicenceLock;
    const auto& items = _instance->_gridItemPool;
    const auto there = std::ranges::find_if(items, [&](const auto& item) { return item->_Index == index; });
    if (there == items.end()) return PositionLockType::OK;
    if (!(*there)->_Licence) return PositionLockType::LicenceLock;
    const auto rent =
        checkRent ? DBSetManager::GetRentData((*there)->_Pkey) : DBSetManager::GetRentDataResult{};
    return rent.Rent && rent.RemainTime == 0 ? PositionLockType::RentLock : PositionLockType::OK;
}

// The focus

UIDomainblockGridItem* UIDomainblockSetNew::_FocusGridItem() {
    return _instance ? _instance->_focusGridItem.Get() : nullptr;
}

void UIDomainblockSetNew::ClearFocus() {
    // The member is emptied first, while the local reference keeps the item at hand for the rest.
    const Ref<UIDomainblockGridItem> item = std::exchange(_focusGridItem, {});
    if (!item) return;
    item->SetFocus(false);
    // An item that SetFocusNew made exists only while it is held, so it leaves the pool and is
    // destroyed. One taken from the grid merely loses its focus.
    if (!item->_NewFocus) return;
    std::erase(_gridItemPool, item);
    item->object->Destroy();
}

// A negative index only lets go of what is held. The sound plays before the test for the same
// slot, so tapping the held block again is heard but changes nothing.
void UIDomainblockSetNew::SetFocusIndex(int index) {
    if (!_instance) return;
    UIDomainblockSetNew& window = *_instance;
    if (index >= 0) {
        window._soundPlayer->PlayOnce(window._soundPlayer->Clip());
        if (_IsFocus() && window._focusGridItem->_Index == index) return;
    }
    window.ClearFocus();
    if (index >= 0) window.Take(index);
    // Take may have refused the slot, so the remembered index is dropped whenever nothing ends up
    // in focus.
    if (!_IsFocus()) UIDomainblockRaycastItem::_PreIndex = -1;
    window.UpdateEditButton();
}

void UIDomainblockSetNew::Take(int index) {
    constexpr std::int32_t farOff = 1900009, timeIsOver = 1811390;
    const auto there =
        std::ranges::find_if(_gridItemPool, [&](const auto& item) { return item->CheckIndex(index); });
    // An empty or closed slot is passed over silently, while the refusals below tell the player
    // why.
    if (there == _gridItemPool.end() || !CheckSpaceOpen(index)) return;
    BlockData asked;
    asked.index = index;
    const BlockData data = DBSetManager::GetBlockDataC::Ask(Manager(), asked);
    // A slot without a licence may still be taken if it can be unlocked; only when both are 0 is
    // it too far off.
    if (data.licence == 0 && data.unlockable == 0) return UIPromptMessage::CenterMsg(farOff);
    const auto rent = DBSetManager::GetRentData((*there)->_Pkey);
    if (rent.Rent && rent.RemainTime == 0) return UIPromptMessage::CenterMsg(timeIsOver);
    _focusGridItem = *there;
    _focusGridItem->SetFocus(true);
}

void UIDomainblockSetNew::SetFocusNew(std::int32_t pkey, int index, int rotation) {
    // A new block needs a free hand: the caller has to clear the focus first, or nothing happens.
    if (!_instance || _IsFocus()) return;
    UIDomainblockSetNew& window = *_instance;
    const UIDomainblockGridSlot* slot = window._grid->GetSlot(index);
    if (!slot) return;
    BlockData data{index, GameDataManager::HalfKey(pkey), rotation};
    DBSetManager::AddBlockC::Do(Manager(), data);
    data.licence = 1;  // a block, not the lock of a slot
    UIDomainblockGridItem& item = window.MakeItem(data.pkey);
    item.Setup(data);
    item.MoveTo(*slot->object, false);
    // Marks the item for ClearFocus, which destroys it when it is let go.
    item._NewFocus = true;
    item.SetFocus(true);
    window._gridItemPool.emplace_back(&item);
    window._focusGridItem = &item;
    window.UpdateGrid();
    window.UpdateEditButton();
}

void UIDomainblockSetNew::MoveFocus(int index, int rotation) {
    UIDomainblockGridItem* focus = _FocusGridItem();
    if (!focus || CheckLockedPkey(focus->_Pkey)) return;
    // The trial placement is withdrawn before the block is added at its new index; otherwise the
    // set would still hold it at the old one.
    DBSetManager::SetDataCancelC::Do(Manager());
    focus->_Index = index;
    focus->_Rotate = rotation;
    DBSetManager::AddBlockC::Do(Manager(), {index, focus->_Pkey, rotation});
    _instance->UpdateGrid();
    _instance->UpdateEditButton();
}
