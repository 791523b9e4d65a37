/*
 * Turns a dragging finger into steps and shows it as a knob on a base. Presses and the wheel are
 * passed on to targetRaycast, until a drag takes the finger from it for the stick. Update then
 * walks objEntity while the drag has a direction, or moves the camera's pivot when there is nobody
 * to walk. Hide measures _travel, on which the placing of the knob rests, so it has to run before
 * the first drag.
 */
#include "world/control/UIJoyStickTouch.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Image.h"
#include "ui/UIManager.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/BlockEntity.h"

COMPONENT(UIJoyStickTouch);

void UIJoyStickTouch::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, speedTranslate, isSendMsg, targetRaycast, StickBaseImg, StickBaseRect, StickTopImg);
}

/// A window that opens takes the finger.
void UIJoyStickTouch::Created() {
    UIManager::Opens().Add({this, &UIJoyStickTouch::resetJoyStick});
}

// The stick

Vector2 UIJoyStickTouch::InArea(Vector2 position) const {
    const Rect area = object->Rect()->ScreenRect();
    return position - Vector2(area.x, area.y);
}

void UIJoyStickTouch::SetAlpha(float alpha) {
    // The knob gets the base's whole color, not the alpha alone.
    Color color = StickBaseImg->GetColor();
    color.a = alpha;
    StickBaseImg->SetColor(color);
    StickTopImg->SetColor(color);
}

void UIJoyStickTouch::PlaceKnob(Vector2 position) {
    // Each axis is clamped by itself, so the knob ranges over a rectangle, not a circle.
    StickTopImg->object->Rect()->SetAnchoredPosition(glm::clamp(position, Vector2(0), _travel));
}

void UIJoyStickTouch::Hide() {
    // A base of 200 and a knob of 80 leave 120 to travel, and the knob rests at 60.
    _travel = StickBaseRect->Size() - StickTopImg->object->Rect()->Size();
    SetAlpha(static_cast<float>(GameDataManager::GetVariableInteger(98, 0)) / 255);
    StickBaseImg->object->Rect()->SetAnchoredPosition(object->Rect()->Size() / 2.0f);
    PlaceKnob(_travel / 2.0f);
}

// Pointers. A finger that turns the camera meanwhile isn't disturbed: the world is told of one of these only
// while it has none, and of its end only while it still waits for that one.

void UIJoyStickTouch::resetJoyStick() {
    ForgetPointers();
    Hide();
}

void UIJoyStickTouch::PointerDown(PointerEvent& event) {
    if (targetRaycast && targetRaycast->PointerState() == controlType::release)
        targetRaycast->PointerDown(event);
}

void UIJoyStickTouch::PointerUp(PointerEvent& event) {
    if (targetRaycast && targetRaycast->IsPressedBy(event.id)) targetRaycast->PointerUp(event);
}

void UIJoyStickTouch::Wheel(PointerEvent& event) {
    if (targetRaycast) targetRaycast->Wheel(event);
}

void UIJoyStickTouch::BeginDrag(PointerEvent& event) {
    if (targetRaycast && targetRaycast->IsPressedBy(event.id)) {
        targetRaycast->BeginDrag(event);
        targetRaycast->EndDrag(event);  // no tap any more
    }
    SetAlpha(1);
    StickBaseImg->object->Rect()->SetAnchoredPosition(InArea(event.position));
    PlaceKnob(_travel / 2.0f);
    UITouchMove::BeginDrag(event);
}

void UIJoyStickTouch::Drag(PointerEvent& event) {
    if (!FindPointInfo(event.id)) return;  // its drag is over already
    UITouchMove::Drag(event);
    // With a travel of 120, a finger 30 to the right of where the base was put brings the knob to
    // 90; at 100 the sum is 160 and PlaceKnob holds it at 120.
    PlaceKnob(InArea(event.position) - StickBaseImg->object->Rect()->AnchoredPosition() + _travel / 2.0f);
}

void UIJoyStickTouch::EndDrag(PointerEvent& event) {
    Hide();
    // Asked before UITouchMove handles the end, while touchPos[0] can still name this finger.
    if (HasFreeSlot() && touchPos[0].pointerId == event.id && speedTranslate > 0 && objEntity)
        objEntity->StopMove(isSendMsg);
    UITouchMove::EndDrag(event);
}

// Walking

void UIJoyStickTouch::Update() {
    // Without a direction, normalize would divide by zero.
    if (touchMove != Vector2(0, 0) && HasFreeSlot() && speedTranslate > 0) UpdateTranslate();
}

void UIJoyStickTouch::UpdateTranslate() {
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    const Quaternion view = Rotation::FromEuler({0, camera->direction(), 0});
    // The direction of the drag counts, not its length: (3, 4) becomes (0.6, 0, 0.8) times the
    // speed, turned to where the camera looks.
    const Vector3 way = view * glm::normalize(Vector3(touchMove.x, 0, touchMove.y)) * speedTranslate;
    if (!objEntity) return MoveCamera(way);
    if (objEntity->IsBusy()) return;
    if (PathFindComponent* path = objEntity->pathFind()) path->StopTryMove();
    objEntity->SetPathFindEnable(false);  // the player steers: no walk that a tap began goes on
    objEntity->MoveDir(way, BlockEntity::currentMoveSendTime, true, isSendMsg);
    // The camera follows the main player by itself; for anybody else the pivot is brought along
    // here.
    if (!objEntity->IsMainPlayer()) camera->Pivot()->transform.SetPosition(objEntity->position());
}

void UIJoyStickTouch::MoveCamera(Vector3 way) {
    Transform& pivot = UIBasicControlCamera::instance()->Pivot()->transform;
    Vector3 place = pivot.Position() + way * Clock::Delta();
    // A step that is refused is dropped whole, with no sliding along the edge.
    if (World::CheckLineMove(pivot.Position(), place)) pivot.SetPosition(place);
}
