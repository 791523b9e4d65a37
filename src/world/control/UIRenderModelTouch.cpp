/*
 * Turns sideways drags into requests to rotate the model at GoodsModelPath. Drag leaves the sum to
 * the base and then moves the starting point along, and the update of each frame sends what
 * touchMove holds.
 */
#include "world/control/UIRenderModelTouch.h"

#include "engine/core/Binder.h"
#include "engine/render/Screen.h"
#include "events/RenderRequests.h"
#include "events/ZOREvent.h"

COMPONENT(UIRenderModelTouch);

void UIRenderModelTouch::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, speedRotate);
}

/// Each drag is measured from the one before, once the first has gone far enough.
void UIRenderModelTouch::Drag(PointerEvent& event) {
    UITouchMove::Drag(event);
    PointInfo* point = FindPointInfo(event.id);
    if (!point) point = FindPointInfo(noPointer);
    if (!point) return;
    // Before the least distance is reached the start stays put, or slow drags would never add up
    // to it.
    if (isTouchMoveX || point->pointerId != event.id) point->positionDown = event.position;
    point->pointerId = event.id;
    point->positionCurrent = event.position;
}

void UIRenderModelTouch::UpdateRotate() {
    if (!HasFreeSlot() || touchMove.x == 0) return;
    // With speedRotate 300, a step of 192 on a screen 1920 wide gives 30 degrees.
    const float rotate = speedRotate * touchMove.x / Screen::Size().x;
    if (rotate == oldRotate) return;
    oldRotate = rotate;
    if (!GoodsModelPath.empty()) ZOREvent::Raise(RequestRenderModelChangeRot{GoodsModelPath, rotate});
}
