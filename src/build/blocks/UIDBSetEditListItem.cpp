/*
 * Fills one card of land and turns touches on its icon into a description or into a drag onto the
 * grid. Setup gives the icon a plain click when the land is in use, and otherwise a drag whose
 * touch-down also counts as a press. Both ways lead to Press, which tells the open editor and
 * moves a highlight that all cards share. Drag passes the running gesture on to a grid slot, so
 * the card is out of play from then on.
 */
#include "build/blocks/UIDBSetEditListItem.h"

#include "build/DBSetManager.h"
#include "build/blocks/UIDBSetAllListItem.h"
#include "build/blocks/UIDomainblockGrid.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "data/StringReader.h"
#include "engine/input/Handlers.h"
#include "engine/motion/Animator.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "ui/TutorialManager2.h"
#include "ui/look/IconManager.h"
#include "ui/touch/EventListener.h"
#include "ui/touch/FloatDragEvent.h"

COMPONENT(UIDBSetEditListItem);

void UIDBSetEditListItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _typeIcon, _name, _level, _rentTimeText, _usedMark, _upgradeMark, _levelMark,
                _focusMark, _rentRoot, _bg);
}

void UIDBSetEditListItem::Setup(const DomainBlockList& row, bool used, std::uint64_t rentRemain) {
    // Both this flag and the key have to be in place before ShowMarks below, which reads nothing
    // else of the card.
    _isRented = rentRemain != 0;
    _pkey = row.Pkey;
    IconManager::GetRawImageIcon(_icon, row.DomainIcon2._String());
    if (used) {
        EventListener::Get(_icon->object)->onClick = {this, [this](Object*) { Press(); }};
    } else {
        auto* drags = _icon->object->GetOrAdd<FloatDragEvent>();
        drags->_DirectionType = DirectionType::UP;
        drags->_OnDown = {this, &UIDBSetEditListItem::Press};
        drags->_OnDrag = {this, &UIDBSetEditListItem::Drag};
    }
    _name->SetText(StringReader::GetString(row.DomainName));
    IconManager::GetRawImageIcon(_typeIcon, row.SizeIcon._String());
    _level->SetText(std::to_string(row.DomainLevel));
    _usedMark->SetActive(used);
    TintUsed(*_bg, *_icon, used);
    ShowMarks();
    if (auto* animator = object->Get<Animator>()) animator->SetOn(!used);
    // Land that lies nowhere goes back to its owner.
    Callback<void()> over;
    if (!used) over = &UIDomainblockSetNew::OpenAgain;
    UIDBSetAllListItem::SetRentRemainTime(rentRemain, _rentRoot, _rentTimeText, std::move(over));
}

// Rented land shows neither mark. Otherwise exactly one is on: the upgrade mark for owned land
// that can grow, the level mark for the rest.
void UIDBSetEditListItem::ShowMarks() {
    const auto status = DBSetManager::CheckDomainBlockStatus(_pkey);
    const bool canGrow = status.own && status.buyOrUpgrade;
    _upgradeMark->SetActive(canGrow && !_isRented);
    _levelMark->SetActive(!canGrow && !_isRented);
}

// The old card loses its mark before the new one gets it, so at most one is lit through here. Null
// only puts the light out.
void UIDBSetEditListItem::SetFocus(UIDBSetEditListItem* card) {
    if (card == _focus) return;
    if (_focus) _focus->_focusMark->SetActive(false);
    _focus = card;
    if (card) card->_focusMark->SetActive(true);
}

void UIDBSetEditListItem::Press() {
    if (UIDomainblockSetNew::Instance()) UIDomainblockSetNew::Instance()->SetInfo(_pkey);
    SetFocus(this);
}

/// Over the first slot that takes it, the land itself goes on with the drag.
void UIDBSetEditListItem::Drag(PointerEvent& event) {
    // Runs for each drag event and leaves the gesture with the card until a slot passes every
    // check. The null test comes first because the others read the slot's index.
    const Ref<UIDomainblockRaycastItem> slot = UIDomainblockRaycastItem::RaycastObj(event);
    if (!slot || UIDomainblockSetNew::_IsFocus() ||
        !UIDomainblockSetNew::CheckInside(_pkey, slot->_Index, 0) ||
        UIDomainblockSetNew::CheckPositionLock(slot->_Index, false) !=
            UIDomainblockSetNew::PositionLockType::OK)
        return;
    Handlers::Run(event.dragTarget.Get(), &TakesEndDrag::EndDrag, event);  // the card goes back into its list
    UIDomainblockSetNew::SetFocusNew(_pkey, slot->_Index, 0);
    UIDomainblockRaycastItem::_PreIndex = slot->_Index;
    // Must follow EndDrag above, which needs the card as target; swapped, the slot would be told
    // that its drag had ended.
    event.dragTarget = slot->object;
    TutorialManager2::CheckStepFinish(TeachConditionType::DomainBlockSwitch);
}
