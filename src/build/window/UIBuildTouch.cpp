/*
 * Turns touches on the build window into moves of the held building or of the camera. A press
 * notes the finger, and the start of a drag decides by a ray whether the building or the ground
 * was taken. From then on Update and the release hand the finger's position to Follow. A tap goes
 * through Click to SetTouchPosition, which may take up another building instead of moving the held
 * one. Dragging, wheel and edge scrolling need a locked camera rig, which LockCamera brings about;
 * it also sets the place that Zoom measures from.
 */
#include "build/window/UIBuildTouch.h"

#include <algorithm>
#include <cmath>

#include <glm/geometric.hpp>

#include "build/window/UIBuild.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "world/World.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"

COMPONENT(UIBuildTouch);

namespace {

constexpr float farAway = 10000;

// A hit on the model finds the building through the objects above it. A hit on bare ground falls
// back to the ID that the world has for that position. May return null.
Building* BuildingAt(const RayHit& hit) {
    if (Building* building = hit.object->GetAbove<Building>()) return building;
    World* world = World::Instance();
    return world ? Building::GetBuildingByID(world->GetBuildingIDByPos(hit.point)) : nullptr;
}

// The focus is asked of the building's own domain, so a building without a parent doesn't count as
// held.
bool IsHeld(const Building* building) {
    return building && building->Parent() && building->Parent()->Focus().IsFocusBuilding(building);
}

/// Also behind somebody, or on a building that has the place: a new one is not there yet.
bool IsHeldAt(const Ray& touched, const RayHit& hit) {
    const BuildingFocus* focus = BuildingFocus::Current();
    const Building* held = focus ? focus->FocusBuilding() : nullptr;
    // Without a held building that has a domain there are no cells to compare with, so the thing
    // that was hit decides alone.
    if (!held || !held->Parent()) return IsHeld(BuildingAt(hit));
    // The ray is also cut with the level plane at the held building's height. If somebody stands
    // in front, the hit point lies on them and perhaps outside the cells, while the point on the
    // plane is still inside.
    const auto ground = HitPlane(touched, held->object->transform.Position(), Vector3(0, 1, 0));
    const auto covers = [held](Vector3 point) {
        return held->Cells().Covers(held->Parent()->PosToGrid(point));
    };
    return covers(hit.point) || (ground && covers(touched.At(*ground))) || IsHeld(BuildingAt(hit));
}

}  // namespace

void UIBuildTouch::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, lockTime);
}

// Touches

bool UIBuildTouch::IsDragedByOther(const PointerEvent& event) const {
    // The first slot tells whose drag is running. While it is noPointer, no finger is turned away.
    const int finger = touchPos[0].pointerId;
    return finger != noPointer && finger != event.id;
}

void UIBuildTouch::PointerDown(PointerEvent& event) {
    if (IsDragedByOther(event)) return;
    _finger = event.id;
    // Flags left from the last gesture would make Click take this press for a drag, and skip would
    // hold Update back.
    _draging = _dragingBuilding = skip = false;
}

void UIBuildTouch::BeginDrag(PointerEvent& event) {
    if (IsDragedByOther(event)) {
        // Gives up the drag for this second finger; the first one keeps what it has.
        event.dragTarget = nullptr;
        return Log::Warning("2P");
    }
    UITouchMove::BeginDrag(event);
    _finger = event.id;
    _draging = true;
    const Camera* camera = UIBasicControlCamera::main();
    // Checked after the base class has had its turn, since the finger must be the one in the first
    // slot. Without it or a camera no ray is cast, and _dragingBuilding stays as the press left
    // it.
    if (touchPos[0].pointerId != event.id || !camera) return Log::Warning("0P");
    Log::Warning("1P");
    // What was touched counts: a quick finger has left the building by now.
    const Ray touched = camera->ScreenToRay(event.pressPosition);
    const auto hit = Physics::Raycast(touched, farAway);
    if (!hit) return;
    _touchWorldPos = hit->point;
    _dragingBuilding = IsHeldAt(touched, *hit);
}

/// The last step of a drag comes with the release.
void UIBuildTouch::PointerUp(PointerEvent& event) {
    if (IsDragedByOther(event)) return;
    const UIBasicControlCamera* rig = UIBasicControlCamera::instance();
    // Uses the event's own position and doesn't wait for Update, which does nothing once the first
    // slot is noPointer.
    if (_draging && rig && rig->isLock()) Follow(event.position);
    UITouchMove::PointerUp(event);
}

void UIBuildTouch::Click(PointerEvent& event) {
    if (event.id != _finger) return;
    // Of two fingers that have dragged, the second one's release comes after the end of the drag.
    if (!_draging && !event.dragging) SetTouchPosition(Input::PointerPosition(), true);
    // PointerUp still needs _draging for the last step, so the flags are cleared here and not
    // there.
    _draging = _dragingBuilding = false;
}

void UIBuildTouch::Wheel(PointerEvent& event) {
    // With a wheel.y of 1 this gives 20 steps, which Zoom turns into 20 * 0.075 = 1.5 units.
    constexpr float stepsPerNotch = 20;
    const UIBasicControlCamera* rig = UIBasicControlCamera::instance();
    if (rig && rig->isLock()) Zoom(event.wheel.y * stepsPerNotch);
}

void UIBuildTouch::Update() {
    const UIBasicControlCamera* rig = UIBasicControlCamera::instance();
    if (skip || !rig || !rig->isLock() || touchPos[0].pointerId == noPointer) return;
    const Vector2 pointer = touchPos[0].positionCurrent;
    // Comes before the test for movement: a finger that rests at the edge must go on scrolling.
    if (_draging && _dragingBuilding && ScrollAtEdge(pointer)) return;
    if (touchMove == Vector2(0)) return;
    Follow(pointer);
    // Used up, so that the same move isn't followed again in the next frame.
    touchMove = {0, 0};
}

void UIBuildTouch::Follow(Vector2 pointer) {
    if (_dragingBuilding)
        SetTouchPosition(pointer, false);
    else
        Pan(pointer);
}

/// The building is held near an edge: the camera goes there, and takes it along.
bool UIBuildTouch::ScrollAtEdge(Vector2 pointer) {
    constexpr float unitsPerSecond = 10, edgeShare = 0.1f;
    const Vector2 screen = Screen::Size();
    const float edge = std::min(screen.x, screen.y) * edgeShare;
    // Gives 1 near the far end, -1 near zero, else 0. On a screen of 1920 x 1080 the edge is 108
    // wide on all sides: at x = 1850 the distance to the end is 70, so the camera goes right.
    const auto way = [edge](float at, float end) {
        return std::abs(at - end) < edge ? 1.0f : std::abs(at) < edge ? -1.0f : 0.0f;
    };
    const Vector2 to{way(pointer.x, screen.x), way(pointer.y, screen.y)};
    if (to == Vector2(0)) return false;
    Transform& camera = UIBasicControlCamera::instance()->object->transform;
    // Without their vertical part the axes keep the camera at its height, and normalizing makes
    // the speed independent of its tilt.
    const auto flat = [](Vector3 axis) { return glm::normalize(Vector3(axis.x, 0, axis.z)); };
    const Vector3 move = flat(camera.Right()) * to.x + flat(camera.Forward()) * to.y;
    camera.SetPosition(camera.Position() + move * unitsPerSecond * Clock::Delta());
    // The finger may be still while the camera has moved, so the building must be put below it
    // again.
    SetTouchPosition(pointer, false);
    return true;
}

/// What was touched stays below the finger.
void UIBuildTouch::Pan(Vector2 pointer) {
    Transform& camera = UIBasicControlCamera::instance()->object->transform;
    // Goes from the touched point back along the finger's line of sight, up to the camera's
    // height. With the point at (0, 0, 0) and a view along (0, -1, 1), a camera at height 10 lands
    // on (0, 10, -10). The rotation must stay the same for this to hold.
    const Ray back{_touchWorldPos, -UIBasicControlCamera::main()->ScreenToRay(pointer).direction};
    if (const auto distance = HitPlane(back, camera.Position(), Vector3(0, -1, 0)))
        camera.SetPosition(back.At(*distance));
}

// What lies there

UIBuildTouch::ScreenToWorldResult UIBuildTouch::ScreenToWorld(Vector2 screenPoint) {
    const Camera* camera = UIBasicControlCamera::main();
    if (!camera) return {};
    auto hits = Physics::RaycastAll(camera->ScreenToRay(screenPoint), farAway);
    // Otherwise the held building would be found under the finger and be placed upon itself.
    std::erase_if(hits, [](const RayHit& hit) { return IsHeld(hit.object->GetAbove<Building>()); });
    if (hits.empty()) return {};
    const auto isDomain = [](const RayHit& hit) { return hit.object->Get<Domain>(); };
    // The ground of a domain goes before other things on the ray; without one, the first hit in
    // the list serves.
    const auto domain = std::ranges::find_if(hits, isDomain);
    const Vector3 point = (domain == hits.end() ? hits.front() : *domain).point;
    World* world = World::Instance();
    return {point, true, world ? world->GetBuildingIDByPos(point) : 0};
}

void UIBuildTouch::SetTouchPosition(Vector2 screenPoint, bool click) {
    const ScreenToWorldResult touched = ScreenToWorld(screenPoint);
    // A tap that takes up another building is used up by that. While dragging, click is false and
    // no switch is tried.
    if (!touched.ok || (click && SwitchBuilding(touched.buildingID))) return;
    BuildingFocus::SetFocusBuildingPos(touched.point);
    UIBuild::UpdateButtonOK();
}

/// Lets go of the building that is being edited and takes up that one. False when it can't be taken up.
bool UIBuildTouch::SwitchBuilding(std::uint64_t id) {
    UIBuild* window = UIBuild::Instance();
    Building* next = Building::GetBuildingByID(id);
    const Domain* farm = Domain::GetMyDomain();
    // Only another building on the player's own land can be taken up, and only in edit mode.
    if (!window || !UIBuild::_IsEditMode() || !next || !farm || next->Parent() != farm || IsHeld(next))
        return false;
    // The building in hand must be settled before the next one takes the focus: it is confirmed
    // where its place allows that, else put back by the cancel button.
    if (window->CheckBtnBuildOK())
        window->OnBtnBuildOK();
    else
        window->OnBtnBuildCancel();
    next->ShakeBuilding(true);
    // The window opens anew: the camera shall go back to where it was before the first building.
    UIBasicControlCamera::_SkipKeepPos = !UIBuild::IsOpen();
    next->DoEvent_LongPress();
    UIBuild::SetBuildMode(true, true, UIBuild::MayTurn(static_cast<std::int32_t>(next->connectType)));
    return true;
}

// The camera

void UIBuildTouch::LockCamera(bool lock) {
    UIBasicControlCamera* rig = UIBasicControlCamera::instance();
    if (!rig) return;
    if (!lock) return rig->Unlock(lockTime);
    const Object* eye = rig->Pivot()->FindDeep("Build_God");
    if (!eye) return;
    _zoom = 0;
    _lockCameraPos = eye->transform.Position();
    const BuildingFocus* focus = BuildingFocus::Current();
    const Building* held = focus ? focus->FocusBuilding() : nullptr;
    // Shifts the eye by the way from the pivot to the held model. With the pivot at (0, 0, 0), the
    // eye at (0, 10, -10) and the model at (5, 0, 3), the camera goes to (5, 10, -7).
    if (held && held->ModelRoot())
        _lockCameraPos += held->ModelRoot()->transform.Position() - rig->Pivot()->transform.Position();
    rig->LockToGlobal(_lockCameraPos, eye->transform.Rotation(), lockTime);
}

void UIBuildTouch::Zoom(float delta) {
    constexpr float nearest = 8, farthest = -10, unitsPerStep = 0.075f, behind = 100;
    if (!UIBasicControlCamera::main()) return;
    // Kept as a total and clamped: 7.5 plus 20 steps would be 9 and becomes 8.
    _zoom = std::clamp(_zoom + delta * unitsPerStep, farthest, nearest);
    Transform& camera = UIBasicControlCamera::main()->object->transform;
    const Vector3 forward = camera.Forward();
    // Finds where the line of sight cuts the plane of zoom 0, then goes _zoom along it, so that
    // steps don't add up errors and a panned camera keeps its line of sight. Starting 100 behind
    // keeps that plane ahead even when zoomed in.
    const Ray sight{camera.Position() - forward * behind, forward};
    if (const auto distance = HitPlane(sight, _lockCameraPos, -forward))
        camera.SetPosition(sight.At(*distance) + forward * _zoom);
}

void UIBuildTouch::GoAlong(Vector3 way) {
    const UIBasicControlCamera* rig = UIBasicControlCamera::instance();
    if (!rig || !rig->isLock()) return;
    Transform& camera = rig->object->transform;
    camera.SetPosition(camera.Position() + way);
}
