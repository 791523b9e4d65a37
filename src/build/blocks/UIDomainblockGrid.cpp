/*
 * Places the slots of the land editor along two axes, decides which slot is drawn over which, and
 * turns touches into moves of the block being edited. Setup makes the slots, UpdatePos places them
 * and SortByY orders them. SortByY looks at the blocks in the slots, so it has to run again once a
 * block has moved or turned. The touch cells are separate objects that know a slot by its number
 * and hand presses and drags to UIDomainblockSetNew, which holds the focused block. They share
 * _PreIndex, whichever of them gets the event.
 */
#include "build/blocks/UIDomainblockGrid.h"

#include <algorithm>

#include <fmt/format.h>

#include "build/blocks/UIDomainblockGridItem.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "engine/core/Log.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/GridLayout.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIDomainblockGrid);
COMPONENT(UIDomainblockGridSlot);
COMPONENT(UIDomainblockRaycast);
COMPONENT(UIDomainblockRaycastItem);

void UIDomainblockGrid::Bind(Binder& bind) {
    BIND_FIELDS(bind, _GridCountX, _GridCountY, _axisX, _axisY);
}

void UIDomainblockGrid::Setup() {
    // A full set of slots is kept together with the blocks in it; any other number of children is
    // cleared and built again.
    if (object->ChildCount() != Count()) {
        ClearSlot();
        for (int y = _GridCountY - 1; y >= 0; --y)
            for (int x = _GridCountX - 1; x >= 0; --x) {
                Object* node = Object::Create(fmt::format("slot_{}_{}", x, y), object);
                node->GetOrAdd<UIRect>()->SetSizeDelta({0, 0});
                auto* slot = node->Add<UIDomainblockGridSlot>();
                slot->_X = x;
                slot->_Y = y;
            }
    }
    UpdatePos();
}

UIDomainblockGrid::RectSize UIDomainblockGrid::GetRectSize(bool fullSize) const {
    // The box goes around the slots' anchor points and the origin. With axes (50, 25) and (-50,
    // 25) on a 4 × 4 grid the full corners are (150, 75), (-150, 75) and (0, 150), so it runs from
    // (-150, 0) to (150, 150).
    const Vector2 a = fullSize ? GetSlotPos(_GridCountX - 1, 0) : _axisX,
                  b = fullSize ? GetSlotPos(0, _GridCountY - 1) : _axisY;
    RectSize around{{0, 0}, {0, 0}};
    for (const Vector2& corner : {a, b, a + b}) {
        around.start = glm::min(around.start, corner);
        around.end = glm::max(around.end, corner);
    }
    return around;
}

void UIDomainblockGrid::UpdatePos() {
    // Slanted axes can lead to negative places, so the start of the box is taken off. With the
    // axes (50, 25) and (-50, 25), slot 0,0 ends up at (150, 0) and slot 0,3 at (0, 75).
    const Vector2 start = GetRectSize(true).start;
    for (auto* slot : object->GetAllBelow<UIDomainblockGridSlot>(true))
        slot->object->transform.SetLocalPosition(Vector3(GetSlotPos(slot->_X, slot->_Y) - start, 0));
    SortByY();
}

void UIDomainblockGrid::SortByY() {
    std::vector<UIDomainblockGridSlot*> slots = object->GetAllBelow<UIDomainblockGridSlot>(true);
    std::ranges::reverse(slots);
    // A block of two rows covers the slot beside its upper one, which would lie beneath it.
    std::vector<std::pair<UIDomainblockGridSlot*, UIDomainblockGridSlot*>> tall;
    for (UIDomainblockGridSlot* slot : slots) {
        const auto* item = slot->object->GetBelow<UIDomainblockGridItem>(true);
        // After an odd turn a block of 1 × 2 lies along one row and needs no correction.
        if (!item || item->_Height() != 2 || item->_Rotate % 2 != 0) continue;
        if (auto* beside = GetSlot(slot->_X + 1, slot->_Y + 1)) tall.emplace_back(slot, beside);
    }
    // The greater y comes first and gets the lower sibling index, so what is further down the
    // picture is drawn later. At the same y the greater _X goes beneath.
    std::ranges::sort(slots, std::greater(), [](const UIDomainblockGridSlot* slot) {
        return std::pair(slot->object->transform.LocalPosition().y, slot->_X);
    });
    for (std::size_t place = 0; place < slots.size(); ++place)
        slots[place]->object->SetSiblingIndex(static_cast<int>(place));
    // This has to follow the loop above, which gives every slot a new index.
    for (const auto& [slot, beside] : tall)
        beside->object->SetSiblingIndex(slot->object->SiblingIndex());
}

// Coordinates off the grid match no child and give null, which SortByY relies on for blocks at the
// edge.
UIDomainblockGridSlot* UIDomainblockGrid::GetSlot(int x, int y) const {
    for (const Object* child : object->Children()) {
        auto* slot = child->Get<UIDomainblockGridSlot>();
        if (slot && slot->_X == x && slot->_Y == y) return slot;
    }
    return nullptr;
}

bool UIDomainblockGrid::SetItem(int x, int y, Object& child, Object::Keep keep) {
    const UIDomainblockGridSlot* slot = GetSlot(x, y);
    if (!slot) return false;
    // The slot is emptied first, so the child must not already lie in it.
    slot->object->DestroyChildren();
    child.SetParent(slot->object, keep);
    return true;
}

bool UIDomainblockGrid::AddItem(int x, int y, Object& child) {
    const UIDomainblockGridSlot* slot = GetSlot(x, y);
    if (slot) child.SetParent(slot->object);
    return slot;
}

// Touches

void UIDomainblockRaycast::Start() {
    const auto* cells = object->GetBelow<GridLayout>(true);
    if (!cells) return;
    for (Object* cell : cells->object->Children()) {
        auto* touched = cell->GetOrAdd<UIDomainblockRaycastItem>();
        // The cells must stand in slot order, x first: with four columns the seventh cell gets 6,
        // which is x 2, y 1.
        touched->_Index = cell->SiblingIndex();
    }
}

UIDomainblockRaycastItem* UIDomainblockRaycastItem::RaycastObj(const PointerEvent& event) {
    // A hit that belongs to no cell is passed over, so a picture lying over the cells does not end
    // the search.
    for (const Object* hit : Interface::ObjectsAt(event.position))
        if (auto* slot = hit->GetAbove<UIDomainblockRaycastItem>()) return slot;
    return nullptr;
}

int UIDomainblockRaycastItem::Raycast(const PointerEvent& event) {
    const UIDomainblockRaycastItem* slot = RaycastObj(event);
    return slot ? slot->_Index : -1;
}

void UIDomainblockRaycastItem::PointerDown(PointerEvent&) {
    constexpr std::int32_t timeIsOver = 1811390;
    Log::Info("UIDomainblockRaycastItem {}", _Index);
    // Noted even if the press is refused below, so a drag that stays within the pressed slot moves
    // nothing.
    _PreIndex = _Index;
    const UIDomainblockGridItem* focus = UIDomainblockSetNew::_FocusGridItem();
    if (!focus) return UIDomainblockSetNew::SetFocusIndex(_Index);
    if (!UIDomainblockSetNew::CheckInside(focus->_Pkey, _Index, focus->_Rotate)) return;
    using enum UIDomainblockSetNew::PositionLockType;
    const auto lock = UIDomainblockSetNew::CheckPositionLock(_Index, !focus->_NewFocus);
    if (lock == OK) UIDomainblockSetNew::MoveFocus(_Index, focus->_Rotate);
    // The player is told about this refusal; the others pass in silence.
    if (lock == RentLock) UIPromptMessage::CenterMsg(timeIsOver);
}

void UIDomainblockRaycastItem::Drag(PointerEvent& event) {
    const UIDomainblockGridItem* focus = UIDomainblockSetNew::_FocusGridItem();
    if (!focus || UIDomainblockSetNew::CheckLockedPkey(focus->_Pkey)) return;
    const int slot = Raycast(event);
    if (slot < 0 || slot == _PreIndex ||
        !UIDomainblockSetNew::CheckInside(focus->_Pkey, slot, focus->_Rotate) ||
        UIDomainblockSetNew::CheckPositionLock(slot, !focus->_NewFocus) !=
            UIDomainblockSetNew::PositionLockType::OK)
        return;
    UIDomainblockSetNew::MoveFocus(slot, focus->_Rotate);
    // Noted after a move has been made, so a refused slot is tested again at the next drag event.
    // Pressed at 5 and dragged to 6, the block moves and the value becomes 6; a refusal at 7
    // leaves it at 6.
    _PreIndex = slot;
    Log::Info("Raycast OnDrag {}", slot);
}
