#include "ui/touch/FloatDragEvent.h"

#include <cmath>

#include "engine/input/Handlers.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/UIManager.h"

COMPONENT(floatDraging);
COMPONENT(FloatDragEvent);

void floatDraging::Drag(PointerEvent& event) {
    if (event.id != pointerId) return;
    UIManager::SetLocalPositionByScreen(object, event.position);
    _OnDrag(event);
}

void FloatDragEvent::Bind(Binder& bind) {
    BIND_FIELDS(bind, _DirectionType);
}

void FloatDragEvent::Created() {
    _floatDraging = object->GetOrAdd<floatDraging>();
    _floatDraging->SetOn(false);
    _floatDraging->_OnEndDrag = {this, [this](PointerEvent& event) { Restore(&event); }};
}

/// Hidden while it floated, it never saw the end of the drag.
void FloatDragEvent::Enabled() {
    if (_isFloating) Restore(nullptr);
}

void FloatDragEvent::PointerDown(PointerEvent& event) {
    if (_isFloating) return;
    _backupPos = event.position;
    _floatDraging->_OnDrag = _OnDrag;
    _OnDown();
}

/// The entry doesn't take drags: when one begins it is let go, and the list has the drag. It has only that of
/// a second finger that came down while it floated.
void FloatDragEvent::PointerUp(PointerEvent& event) {
    if (!event.dragging || _isFloating || event.dragTarget == object) return;
    _OnDragMove();
    if (LeavesList(event.position - _backupPos)) Float(event);
}

bool FloatDragEvent::LeavesList(Vector2 moved) const {
    const bool isUpright = std::abs(moved.x) <= std::abs(moved.y);
    const auto* list = object->GetAbove<ScrollView>();
    if (_DirectionType != DirectionType::NONE && list && !list->HasMore()) return true;
    switch (_DirectionType) {
        case DirectionType::NONE:
            return false;
        case DirectionType::UP:
            return moved.y >= 0 && isUpright;
        case DirectionType::DOWN:
            return moved.y <= 0 && isUpright;
        case DirectionType::RIGHT:
            return moved.x >= 0 && !isUpright;
        case DirectionType::LEFT:
            return moved.x <= 0 && !isUpright;
    }
    return false;
}

void FloatDragEvent::Float(PointerEvent& event) {
    Handlers::Run(event.dragTarget.Get(), &TakesEndDrag::EndDrag, event);
    _isFloating = true;
    _backupLocalPos = object->transform.LocalPosition();
    _list = object->Parent();
    _place = object->SiblingIndex();
    // Among other nodes it takes no room, and one that filled the list doesn't fill them.
    UIRect& rect = *object->Rect();
    const Vector2 size = rect.Size();
    _backupAnchorMin = rect.AnchorMin();
    _backupAnchorMax = rect.AnchorMax();
    _wasFree = rect.IsFree();
    rect.SetFree(true);
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.TakeSize(size);
    if (const auto* scroll = object->GetAbove<ScrollView>())
        object->SetParent(scroll->object->Parent(), Object::Keep::World);
    _floatDraging->pointerId = event.id;
    _floatDraging->SetOn(true);
    event.dragTarget = object;
    _OnBeginDrag();
}

void FloatDragEvent::Restore(PointerEvent* event) {
    _isFloating = false;
    _floatDraging->SetOn(false);
    if (!_list) return object->Destroy();  // the list has been made anew meanwhile
    if (object->Parent() != _list) {
        object->SetParent(_list);
        object->SetSiblingIndex(_place);
    }
    UIRect& rect = *object->Rect();
    const Vector2 size = rect.Size();
    rect.SetAnchors(_backupAnchorMin, _backupAnchorMax);
    rect.TakeSize(size);
    rect.SetFree(_wasFree);
    object->transform.SetLocalPosition(_backupLocalPos);
    _OnEndDrag(event);
}
