/*
 * Turns the target model by sideways drags and keeps its angle in `entityRotate`, so that the next
 * target can take it over.
 */
#include "partners/window/UIPartnerRotationCtrl.h"

#include "engine/core/Binder.h"
#include "engine/render/Screen.h"
#include "world/entities/BlockEntity.h"

COMPONENT(UIPartnerRotationCtrl);

UIPartnerRotationCtrl::UIPartnerRotationCtrl() {
    checkMinMoveDistanceX = 0;
    checkMinMoveDistanceY = 99;
}

void UIPartnerRotationCtrl::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, speedRotate);
}

void UIPartnerRotationCtrl::setTarget(BlockEntity* target, bool keepRotation) {
    _target = target;
    if (!target) return;
    if (keepRotation)
        target->SetDirection(entityRotate);
    else
        entityRotate = target->direction();
}

void UIPartnerRotationCtrl::Drag(PointerEvent& event) {
    UITouchMove::Drag(event);
    PointInfo* point = FindPointInfo(event.id);
    if (!point) return;
    // Done before the check for a target, so that movement without one doesn't add up.
    point->positionDown = point->positionCurrent = event.position;  // the next drag is measured from here
    if (!_target || !HasFreeSlot()) return;
    // With `speedRotate` 300, a move of 480 on a screen 1920 wide takes off 300 * 480 / 1920 = 75
    // degrees.
    entityRotate -= speedRotate * touchMove.x / Screen::Size().x;
    _target->SetDirection(entityRotate);
}
