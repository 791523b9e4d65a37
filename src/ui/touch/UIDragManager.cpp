/*
 * Keeps the items that may be dragged, the window's callbacks and the zone that carries the copy.
 * Items register here and start drags through the zone, which calls back through this manager.
 */
#include "ui/touch/UIDragManager.h"

#include <algorithm>

#include "engine/ui/UIRect.h"
#include "engine/ui/layout/TouchArea.h"
#include "ui/touch/UIDragItem.h"
#include "ui/touch/UIDropZone.h"

COMPONENT(UIDragManager);

void UIDragManager::Bind(Binder& bind) {
    bind.AddField("dropZone", _dropZone);
}

void UIDragManager::Init(DragEvent begin, DragEvent draging, DropEvent end, DragEvent click) {
    _BeginDrag = std::move(begin);
    _OnDraging = std::move(draging);
    _EndDrag = std::move(end);
    _OnClick = std::move(click);
}

void UIDragManager::Start() {
    // Called to have the zone found or made before the first drag.
    DropZone();
    dropImage = object->Get<UIEmptyRaycast>();
    if (!dropImage) {
        dropImage = object->Add<UIEmptyRaycast>();
        // Only an area added here is stretched over the parent; one already present keeps its
        // size.
        object->Rect()->FillParent();
    }
    DropDetect(false);
}

// Looks for a bound zone, then one below the parent, then adds its own, and keeps the result for
// later calls.
UIDropZone& UIDragManager::DropZone() {
    if (!_dropZone && object->Parent()) _dropZone = object->Parent()->GetBelow<UIDropZone>(true);
    if (!_dropZone) _dropZone = object->Add<UIDropZone>();
    return *_dropZone;
}

void UIDragManager::DropDetect(bool detect) {
    if (dropImage) dropImage->touchable = detect;
}

void UIDragManager::AddDragItem(UIDragItem& item) {
    if (!IsMember(item)) DragEntity.push_back(&item);
    item.DgManager = this;
}

void UIDragManager::RemoveDragItem(const UIDragItem& item) {
    // Also sweeps out references whose item is gone.
    std::erase_if(DragEntity, [&](const Ref<UIDragItem>& member) { return !member || member == &item; });
}

bool UIDragManager::IsMember(const UIDragItem& item) const {
    return std::any_of(DragEntity.begin(), DragEntity.end(),
                       [&](const Ref<UIDragItem>& member) { return member == &item; });
}

void UIDragManager::CheckDrop(PointerEvent& event, bool force) {
    // Unforced, a pointer over some other object leaves the drag running.
    if (force || !event.under || event.under == DropZone().object) DropZone().OnDrop(&event);
}
