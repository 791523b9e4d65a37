/*
 * Follows a gesture from its first drag to its end. BeginDrag gives a pointer one of two slots,
 * Drag works out touchMove from the slots, and EndDrag or disabling empties both. isDrag outlives
 * that clearing: it is worked out anew at the next press or drag, so a handler that runs after
 * EndDrag can still tell a drag from a tap.
 */
#include "world/control/UITouchMove.h"

#include <algorithm>
#include <cmath>

#include <glm/common.hpp>

#include "engine/core/Binder.h"
#include "engine/ui/Interface.h"

COMPONENT(UITouchMove);

void UITouchMove::Bind(Binder& bind) {
    BIND_FIELDS(bind, checkOtherClick);
}

UITouchMove::PointInfo* UITouchMove::FindPointInfo(int pointerId) {
    const auto found = std::find_if(touchPos.begin(), touchPos.end(),
                                    [=](const PointInfo& point) { return point.pointerId == pointerId; });
    return found == touchPos.end() ? nullptr : &*found;
}

Object* UITouchMove::GetRaycastTarget(std::span<Object* const> results) const {
    // For {A, this, B} the reversed search ends with base() at B. When this object isn't in the
    // list, base() is begin(), which isFound rules out.
    const auto next = std::find(results.rbegin(), results.rend(), object).base();  // after its last place
    const bool isFound = next != results.begin();
    return isFound && next != results.end() ? *next : nullptr;
}

Object* UITouchMove::Behind(Vector2 position) const {
    return GetRaycastTarget(Interface::ObjectsAt(position));
}

void UITouchMove::BeginDrag(PointerEvent& event) {
    // A pointer that is known already keeps its slot. A third one finds none free and is ignored.
    PointInfo* point = FindPointInfo(event.id);
    if (!point) point = FindPointInfo(noPointer);
    if (!point) return;
    *point = {event.id, event.position, event.position};
    // Two are measured from where they first were down together.
    for (PointInfo& other : touchPos)
        other.positionDown = other.positionCurrent;
}

void UITouchMove::Drag(PointerEvent& event) {
    PointInfo* point = FindPointInfo(event.id);
    if (!point) return;
    point->positionCurrent = event.position;
    const auto& [first, second] = touchPos;
    if (HasFreeSlot() || event.id < 0) {
        if (point == &first || event.id < 0) touchMove = first.positionCurrent - first.positionDown;
    } else {
        // The change of the gap on each axis: 100 apart at first and 160 now gives 60, and drawing
        // together gives a negative amount.
        touchMove = glm::abs(second.positionCurrent - first.positionCurrent) -
                    glm::abs(second.positionDown - first.positionDown);
    }
    // Once set, the flag holds until the pointers are forgotten, so a finger that comes back below
    // 16 still counts. The first amount let through is the whole way, not what exceeds 16.
    isTouchMoveX |= std::abs(touchMove.x) >= checkMinMoveDistanceX;
    isTouchMoveY |= std::abs(touchMove.y) >= checkMinMoveDistanceY;
    if (!isTouchMoveX) touchMove.x = 0;
    if (!isTouchMoveY) touchMove.y = 0;
    isDrag = isTouchMoveX || isTouchMoveY;
}

void UITouchMove::EndDrag(PointerEvent&) {
    ForgetPointers();
}

void UITouchMove::ForgetPointers() {
    touchPos = {};
    touchMove = {0, 0};
    isTouchMoveX = isTouchMoveY = false;
}

void UITouchMove::PointerDown(PointerEvent&) {
    isDrag = isTouchMoveX || isTouchMoveY;
}

void UITouchMove::PointerUp(PointerEvent& event) {
    // True as soon as any object lies behind, whether or not a handler was found for the tap.
    if (checkOtherClick) skip = ExecuteHierarchy(&TakesClick::Click, event);
}
