#include "ui/touch/UIDragItem.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/UIRect.h"
#include "ui/touch/UIDragManager.h"
#include "ui/touch/UIDropZone.h"

COMPONENT(UIDragItem);

void UIDragItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, IDX, canDrag, waitStartTime, DgManager);
}

void UIDragItem::Start() {
    if (!DgManager) DgManager = object->GetAbove<UIDragManager>();
    if (!DgManager) return Log::Write(Log::Level::Error, "DragItem no Manager", object);
    DgManager->AddDragItem(*this);
}

void UIDragItem::Destroyed() {
    if (DgManager) DgManager->RemoveDragItem(*this);
}

void UIDragItem::PointerDown(PointerEvent&) {
    if (!canDrag) return;
    _isPressing = true;
    _lastIsPressTime = 0;
}

void UIDragItem::Update() {
    if (_isPressing) _lastIsPressTime += Clock::Delta();
}

void UIDragItem::BeginDrag(PointerEvent& event) {
    // A fast finger is on its way in the frame in which it comes down.
    if (!canDrag || _lastIsPressTime < waitStartTime || !DgManager || !DgManager->IsMember(*this)) return;
    UIDropZone& zone = DgManager->DropZone();
    if (zone.IsDraging()) return;  // by another finger
    _isDraging = true;
    Object* copy = object->Clone(zone.object);
    copy->Get<UIDragItem>()->Destroy();                    // it is a mere picture
    copy->Rect()->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});  // one that fills its slot would fill the window
    copy->Rect()->TakeSize(object->Rect()->Size());
    zone.AddNewDropItem(*DgManager, *copy, IDX, event);
    if (!event.under) event.under = DgManager->object;  // which takes touches from now on
}

void UIDragItem::Drag(PointerEvent& event) {
    if (!_isDraging || DgManager->DropZone().IsDragedByOther(event.id)) return;
    DgManager->DropZone().Follow(event.position);
    if (!event.under) Drop(event);
}

void UIDragItem::PointerUp(PointerEvent& event) {
    _isPressing = false;
    if (_isDraging) return Drop(event);
    const bool isOver = event.under && (event.under == object || event.under->IsBelow(object));
    if (isOver && DgManager) DgManager->OnClick()(IDX);
}

/// Only the dragged item's own release ends its drag, and only by the finger that drags.
void UIDragItem::Drop(PointerEvent& event) {
    if (DgManager->DropZone().IsDragedByOther(event.id)) return;
    _isDraging = false;
    DgManager->CheckDrop(event, true);
}
