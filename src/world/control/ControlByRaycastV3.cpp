/*
 * Turns touches and the mouse into taps, long presses, camera turns and zoom, with _pointerState
 * telling which gesture is under way. PointerDown begins a press, which BeginDrag can turn into a
 * drag or a zoom and Update into a long press; only one that is still a press at PointerUp becomes
 * a click. ClickAt lets the picked object handle the tap, or else sends objEntity walking. Turning
 * and zooming start from the values that BeginDrag stores and apply touchMove to them, so
 * BeginDrag has to come before Drag.
 */
#include "world/control/ControlByRaycastV3.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/GameDataManager.h"
#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/math/Blend.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "ui/TutorialManager2.h"
#include "world/PathFindComponent.h"
#include "world/World.h"
#include "world/control/FreeSight.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/control/taps/IObjectPointCLick.h"
#include "world/entities/BlockEntity.h"

COMPONENT(ControlByRaycastV3);

void ControlByRaycastV3::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, speedTranslate, speedRotate, speedScale, minRotateX, maxRotateX, _smoothTime, baseRange,
                RaycastLong, isSendMsg);
}

float ControlByRaycastV3::_longPressMax() {
    // The setting is in milliseconds; its default of 500 gives half a second.
    return static_cast<float>(GameDataManager::GetVariableInteger(80, 500)) / 1000;
}

// Picking

std::vector<RayHit> ControlByRaycastV3::raycastGetObj(Vector2 screenPoint, float raycastLong) {
    static const LayerMask layers = Layers::Mask("ObjectClick", "Terrain");
    const Vector2 size = Screen::Size();
    const Camera* camera = UIBasicControlCamera::main();
    // The left and top limits of 0 belong to the screen, the width and height themselves don't: on
    // a screen 1000 wide, 999 is inside and 1000 is outside.
    const bool isOnScreen =
        screenPoint.x >= 0 && screenPoint.y >= 0 && screenPoint.x < size.x && screenPoint.y < size.y;
    if (!camera || !isOnScreen) return {};
    std::vector<RayHit> hits = Physics::RaycastAll(camera->ScreenToRay(screenPoint), raycastLong, layers);
    // Objects that FreeSight reports as gone must not catch a tap meant for what is seen behind
    // them.
    std::erase_if(hits, [](const RayHit& hit) { return hit.object && FreeSight::HasGone(*hit.object); });
    return hits;
}

IObjectPointCLick* ControlByRaycastV3::clickProcess(Vector2 screenPoint, float raycastLong, float baseRange) {
    std::vector<IObjectPointCLick*> found;
    const std::vector<RayHit> hits = raycastGetObj(screenPoint, raycastLong);
    // From the far end: one that is met more than once counts with its nearest side.
    for (auto hit = hits.rbegin(); hit != hits.rend(); ++hit) {
        auto* clickable = hit->object ? hit->object->Get<IObjectPointCLick>() : nullptr;
        if (!clickable) continue;
        // Each hit overwrites the one before, which is why the walk from the far end leaves the
        // nearest point and distance. It relies on the hits being sorted from near to far.
        clickable->SetClickPointer(hit->point, hit->distance);
        // Distance is cut into bands of baseRange, and the layer decides within a band. With a ray
        // of 100 and bands of 5, hits at 12 and 14 both give 17, so the higher layer wins, while
        // one at 20 gives 16 and loses to both. A baseRange of 0 leaves the weights as they are.
        if (baseRange != 0)
            clickable->SetWeight(std::floor((raycastLong - hit->distance) / baseRange) +
                                 static_cast<float>(clickable->GetLayer()) / 1000);
        found.push_back(clickable);
    }
    const auto comesFirst = [](const IObjectPointCLick* a, const IObjectPointCLick* b) {
        if (a->GetWeight() != b->GetWeight()) return a->GetWeight() > b->GetWeight();
        return a->GetDistance() < b->GetDistance();
    };
    // The order puts the best first, so the smallest element is the one with the greatest weight,
    // and among equals the nearest.
    const auto first = std::min_element(found.begin(), found.end(), comesFirst);
    return first == found.end() ? nullptr : *first;
}

// Pointers

bool ControlByRaycastV3::IsPressedBy(int pointerId) const {
    const bool isPressed = _pointerState == controlType::press || _pointerState == controlType::longPress;
    return isPressed && _pressId == pointerId;
}

void ControlByRaycastV3::PointerDown(PointerEvent& event) {
    // With no slot left for this finger, the press of the earlier one ends too, so lifting either
    // won't click.
    if (!HasFreeSlot()) {
        _pointerState = controlType::zoom;
        return;
    }
    _pointerState = controlType::press;
    touchMove = {0, 0};
    _pressId = event.id;
    // Update adds up the time of the press from here; a leftover value would make a short tap a
    // long press.
    pointerDownTime = 0;
    DoDown(event);
}

void ControlByRaycastV3::PointerUp(PointerEvent& event) {
    // The state is released in every case, but only a plain press goes on. After a long press, a
    // drag or a zoom, lifting the finger clicks nothing.
    if (std::exchange(_pointerState, controlType::release) != controlType::press || !event.clicks) return;
    UITouchMove::PointerUp(event);
    if (!skip) ClickAt(event.position);
}

void ControlByRaycastV3::BeginDrag(PointerEvent& event) {
    UITouchMove::BeginDrag(event);
    if (!FindPointInfo(event.id)) return;  // a third finger
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!HasFreeSlot()) {
        _pointerState = controlType::zoom;
        // Zoom and angles are remembered once per gesture, so that Drag can work from a fixed
        // start and no rounding piles up from event to event.
        if (camera) cameraZoom = camera->zoom();
    } else {
        _pointerState = controlType::drag;
        if (camera) cameraRotate = Vector2(Rotation::ToEuler(camera->Pivot()->transform.LocalRotation()));
    }
}

void ControlByRaycastV3::Drag(PointerEvent& event) {
    if (_pointerState != controlType::drag && _pointerState != controlType::zoom) return;
    UITouchMove::Drag(event);
    if (_pointerState == controlType::drag && speedRotate > 0) UpdateRotate();
    if (_pointerState == controlType::zoom && speedScale > 0) UpdateScale();
}

void ControlByRaycastV3::EndDrag(PointerEvent& event) {
    UITouchMove::EndDrag(event);
    // Once one finger of a zoom ends its drag, the other moves nothing until a new press or drag
    // begins.
    _pointerState = controlType::release;
}

void ControlByRaycastV3::Wheel(PointerEvent& event) {
    constexpr float notch = 0.1f;  // of a screen's width that two fingers would spread
    // Works like a spread of 0.1 in UpdateScale for each unit of the wheel, but starts from the
    // present zoom, since a wheel has no beginning of a gesture.
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance())
        camera->SetZoom(camera->zoom() - speedScale * notch * event.wheel.y);
}

void ControlByRaycastV3::Disabled() {
    UITouchMove::Disabled();
    _pointerState = controlType::release;  // nobody will tell when the finger is lifted
}

// Taps and presses

/// A quick second tap, which clicks nobody, leaves open what the first one has opened.
void ControlByRaycastV3::DoDown(const PointerEvent& event) {
    if (IObjectPointCLick* touched = skip ? nullptr : Pick(event.position)) touched->OnObjectPointerDown();
    if (!event.clicks) return;
    ZOREvent::Raise(RequestShowProfile{});
    ZOREvent::Raise(RequestSelectCollectionPoint{});
}

/// A tap on a tree means the tree, not the ground that is seen behind it.
static Vector3 StandingAt(Vector2 point, IObjectPointCLick& ground) {
    // The search ends at the ground's distance, so scenery behind the tapped ground can't be
    // chosen.
    const auto hit =
        FreeSight::HitScenery(UIBasicControlCamera::main()->ScreenToRay(point), ground.GetDistance());
    // Uses the ground's height below the hit, so a tap high in a crown still leads to the foot of
    // the tree.
    return hit ? Vector3(hit->x, World::GetHeightByPosition(*hit), hit->z) : ground.GetClickPointer();
}

void ControlByRaycastV3::ClickAt(Vector2 point) {
    const Ref<IObjectPointCLick> clicked = Pick(point);
    if (!clicked) return;
    Vector3 place = clicked->GetClickPointer();
    // Place and kind are read before the click, which may change the object or take it away.
    const PointClickEnum kind = clicked->GetLayer();
    // True means that the object dealt with the tap itself. Only otherwise does the tap become a
    // walk.
    if (clicked->OnObjectClick()) {
        Input::EndTaps();  // the player sets off, and something else comes under the finger
    } else {
        if (kind == PointClickEnum::Terrain) place = StandingAt(point, *clicked);
        place = NearestTo(place);
        UpdateTranslateRay(place);
    }
    // Comes last so that the mark stands where the walk really leads, after NearestTo may have
    // moved the place.
    if (kind == PointClickEnum::Farming || kind == PointClickEnum::Terrain) World::UpdatePointer(place);
}

void ControlByRaycastV3::Update() {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (skip || !camera || camera->isLock()) return;
    if (_pointerState == controlType::longPress) longPressProcess();
    if (_pointerState != controlType::press) return;
    // The time is compared before this frame's share is added. With a limit of 0.5, a press at
    // 0.49 grows to 0.51 in one frame, becomes a long press in the next and is handled in the one
    // after.
    if (pointerDownTime > _longPressMax()) _pointerState = controlType::longPress;
    pointerDownTime += Clock::Delta();
}

void ControlByRaycastV3::longPressProcess() {
    Vector2 point = Input::PointerPosition();
    // The touch that began the press has precedence over the general pointer position, which
    // serves when no touch has that id, as with a mouse.
    for (const Input::Touch& touch : Input::Touches())
        if (touch.id == _pressId) point = touch.position;  // another finger may hold the joystick
    IObjectPointCLick* pressed = Pick(point);
    // The state changes only when a building accepts the press. Until then the attempt is repeated
    // every frame, and afterwards it can't fire twice.
    if (pressed && pressed->GetLayer() == PointClickEnum::Building && pressed->OnObjectLongPress())
        _pointerState = controlType::release;
}

/// Nobody walks into a house or a pond: then the first place before it that a way leads to.
Vector3 ControlByRaycastV3::NearestTo(Vector3 target) const {
    if (!objEntity || objEntity->IsBusy()) return target;
    constexpr float farthest = 12;
    const Vector3 here = objEntity->position(), back{here.x - target.x, 0, here.z - target.z};
    const float distance = glm::length(back);
    // Tries places one unit apart, from the target back towards the entity, and at most 12 of
    // them. From 0 to a target at x = 10, step 3 tries x = 7. At distance 0 the loop doesn't run,
    // which also avoids dividing by zero.
    for (float step = 0; step < std::min(distance, farthest); ++step) {
        Vector3 place = target + back * (step / distance);
        if (!objEntity->pathFind()->HasWay(place)) continue;
        place.y = World::GetHeightByPosition(place);  // a tap on a roof means the house
        return place;
    }
    // When no place has a way, the target goes back unchanged and the path finder has to deal with
    // it.
    return target;
}

void ControlByRaycastV3::UpdateTranslateRay(Vector3 target) {
    if (speedTranslate <= 0 || !objEntity || objEntity->IsBusy()) return;
    objEntity->pathFind()->MovePath(target, 0, isSendMsg, {}, true);
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (camera && !objEntity->IsMainPlayer()) camera->Pivot()->transform.SetPosition(objEntity->position());
}

void ControlByRaycastV3::ResetData() {
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (speedTranslate > 0 && objEntity && camera) {
        Vector3 place = objEntity->position();
        // The check gets a copy, because it writes a height of 0 when it fails. Start and end are
        // the same place, so a success only puts the entity on the ground.
        if (Vector3 ground = place; World::IsLoadHeightData() && World::CheckLineMove(place, ground))
            place = ground;
        objEntity->SetPosition(place);
        camera->Pivot()->transform.SetPosition(place);
    }
    UpdateRotate();
}

// The camera

void ControlByRaycastV3::UpdateRotate() {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    // The movement counts as a share of the screen, so a turn feels the same at any resolution:
    // 100 of 1000 pixels at a speed of 180 turn by 18 degrees.
    const Vector2 turn = speedRotate * touchMove / Screen::Size();
    float pitch = cameraRotate.x - turn.y;
    // Euler angles may come as 350 where -10 is meant. Without this the limits would take a slight
    // look upwards for a steep one downwards and clamp it to maxRotateX.
    if (pitch > 180) pitch -= 360;
    pitch = std::max(minRotateX, std::min(pitch, maxRotateX));
    const Quaternion target = Rotation::FromEuler({pitch, cameraRotate.y + turn.x, 0});

    Transform& pivot = camera->Pivot()->transform;
    const float angle = Rotation::Angle(pivot.LocalRotation(), target);
    if (_smoothTime <= 0) {
        pivot.SetLocalRotation(target);
    } else if (angle > 0.01f) {
        float speed = 0;
        const float left = SmoothDamp(angle, 0, speed, _smoothTime);
        // Turns the remaining angle into a share of the way: with 20 degrees to go and 15 left
        // after damping, it moves a quarter. The lower bound on the angle above keeps the division
        // sound.
        const Quaternion turned = glm::slerp(pivot.LocalRotation(), target, 1 - std::min(1.0f, left / angle));
        pivot.SetLocalRotation(Rotation::Look(turned * Vector3(0, 0, 1)));  // without a roll
    }
    TutorialManager2::CheckStepFinish(TeachConditionType::ViewChange);
}

void ControlByRaycastV3::UpdateScale() {
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    const Vector2 spread = touchMove / Screen::Size();
    // Spreading the fingers lowers the zoom value: shares of 0.1 and 0.05 at a speed of 2 take 0.3
    // off the zoom stored at the start.
    camera->SetZoom(cameraZoom - speedScale * (spread.x + spread.y));
}
