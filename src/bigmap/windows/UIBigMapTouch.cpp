/*
 * Turns touches and the wheel into camera moves, and taps into windows and ground marks. A drag
 * saves the pivot or the zoom when it begins; Update then works out the new value from that start
 * and the finger's path, and lets the view follow. Events are also offered to what lies behind,
 * and whatever takes them there stops the map from moving. A tap closes open windows first, then
 * looks for a unit under the finger, and turns to the cell only when there is none and nothing was
 * closed.
 */
#include "bigmap/windows/UIBigMapTouch.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <string_view>

#include "bigmap/caravans/TradeMovePathEntity.h"
#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/UIPlaceInfor.h"
#include "data/GameDataManager.h"
#include "engine/core/Binder.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(UIBigMapTouch);

void UIBigMapTouch::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, speedTranslate, speedScale);
}

// Windows

static bool CloseAll(std::initializer_list<std::string_view> windows) {
    bool wasOpen = false;
    for (const std::string_view window : windows)
        wasOpen |= UIManager::CloseUI(UIManager::HashOf(window));
    return wasOpen;
}

bool UIBigMapTouch::CloseUI() {
    // This also hides the ground marks. Its result is kept apart from the next call, so that both
    // groups get closed.
    bool wasOpen = LeavePlace();
    wasOpen |= CloseAll({"UIMapSearch", "UIManageBookmark", "UIVillageSkin"});
    ZOREvent::Raise(RequestUnFocusCaravan{});
    return wasOpen;
}

bool UIBigMapTouch::LeavePlace() {
    BigMapView::HideMarks();
    return CloseAll({"UIMapStronghold", "UIMapDungeon", "UIMapTrade_M6", "UIPlaceInfor"});
}

void UIBigMapTouch::ClosePlaceInforUI() {
    BigMapView::HideMarks();
    UIManager::CloseUI<UIPlaceInfor>();
}

// Drags

void UIBigMapTouch::PointerDown(PointerEvent& event) {
    UITouchMove::PointerDown(event);
    // Each new touch starts clean: only windows closed from here on keep its tap from choosing a
    // cell.
    closedOne = false;
    if (checkOtherClick) skip = ExecuteHierarchy(&TakesPointerDown::PointerDown, event);
}

void UIBigMapTouch::BeginDrag(PointerEvent& event) {
    UITouchMove::BeginDrag(event);
    closedOne |= CloseUI();
    if (checkOtherClick) {
        dropObj = ExecuteHierarchy(&TakesBeginDrag::BeginDrag, event);
        // Whoever takes the drag from behind keeps it: Update leaves the camera alone while
        // `dropObj` is set.
        skip = dropObj;
        if (skip) return;
    }
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    // With a slot still free the drag moves the map, so the pivot's place is its start; otherwise
    // it zooms, and the zoom is. Update makes the same choice.
    if (HasFreeSlot())
        cameraPosition = camera->Pivot()->transform.LocalPosition();
    else
        cameraZoom = camera->zoom();
}

template <class Takes>
void UIBigMapTouch::PassOn(void (Takes::*handler)(PointerEvent&), PointerEvent& event) {
    if (!checkOtherClick) return;
    // The object that took the drag gets the event directly, wherever the finger is by now. What
    // lies behind is offered it as well, but that answer changes `skip` only if nobody holds the
    // drag or the holder handled the event.
    const bool isMine = !dropObj || Handlers::Run(dropObj.Get(), handler, event);
    const bool isThere = ExecuteHierarchy(handler, event);
    if (isMine) skip = isThere;
}

void UIBigMapTouch::Drag(PointerEvent& event) {
    UITouchMove::Drag(event);
    PassOn(&TakesDrag::Drag, event);
}

void UIBigMapTouch::EndDrag(PointerEvent& event) {
    UITouchMove::EndDrag(event);
    PassOn(&TakesEndDrag::EndDrag, event);
}

void UIBigMapTouch::Wheel(PointerEvent& event) {
    constexpr float notch = 0.1f;  // of a screen's width that two fingers would spread
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    BigMapView* view = BigMapView::instance();
    if (!camera || !view || camera->isLock()) return;
    CloseUI();
    // At a `speedScale` of 1, a wheel value of 1 lowers the zoom by 0.1, which brings the camera
    // nearer.
    camera->SetZoom(camera->zoom() - speedScale * notch * event.wheel.y);
    view->UpdateCameraPosition(false);
}

void UIBigMapTouch::Update() {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera || camera->isLock() || touchMove == Vector2(0) || skip || dropObj) return;
    HasFreeSlot() ? UpdateTranslate() : UpdateScale();
    BigMapView* view = BigMapView::instance();
    if (!isDirty || !view) return;
    view->UpdateCameraPosition(false);
    // Cleared only after the view has followed; without a view the move stays pending for a later
    // frame.
    isDirty = false;
}

void UIBigMapTouch::UpdateTranslate() {
    if (speedTranslate.empty()) return;
    const UIBasicControlCamera& camera = *UIBasicControlCamera::instance();
    // The table is spaced by quarters of the zoom: 0.6 gives 2.4 steps, so the speed lies 0.4 of
    // the way from entry 2 to entry 3. Both indices stop at the last entry, which makes shorter
    // tables work too.
    const float steps = camera.zoom() * 4;
    const std::size_t last = speedTranslate.size() - 1;
    const std::size_t from = std::min(static_cast<std::size_t>(steps), last), to = std::min(from + 1, last);
    const float speed = std::lerp(speedTranslate[from], speedTranslate[to],
                                  std::clamp(steps - static_cast<float>(from), 0.0f, 1.0f));
    // Counted from the pivot's place at the drag's start, so calls in successive frames don't add
    // up. The minus lets the ground go along with the finger.
    camera.Pivot()->transform.SetLocalPosition(cameraPosition -
                                               Vector3(speed * touchMove.x, 0, speed * touchMove.y));
    isDirty = true;
}

void UIBigMapTouch::UpdateScale() {
    const Vector2 share = touchMove / Screen::Size();
    // Also counted from the start: on a screen 1080 wide, a move of (108, 0) at `speedScale` 1
    // takes 0.1 off the saved zoom.
    UIBasicControlCamera::instance()->SetZoom(cameraZoom - speedScale * (share.x + share.y));
    isDirty = true;
}

// Taps

void UIBigMapTouch::PointerUp(PointerEvent& event) {
    if (isDrag || !event.clicks) return;
    closedOne |= CloseUI();
    const Vector2 size = Screen::Size(), point = event.position;
    if (point.x < 0 || point.y < 0 || point.x >= size.x || point.y >= size.y) return;
    if (isTouchMoveX || isTouchMoveY) return;
    UITouchMove::PointerUp(event);
    const Camera* camera = UIBasicControlCamera::main();
    if (skip || !camera || !BigMapView::instance()) return;
    const Ray ray = camera->ScreenToRay(point);
    if (!OpenUnit(ray)) {
        // A tap that closed a window may still open a unit, but it doesn't go on to choose a cell.
        if (closedOne) return;
        ChooseCell(ray);
    }
    Input::EndTaps();  // a quick second one would close what opens now
}

/// Somebody's caravan at a market doesn't keep the player from that.
bool UIBigMapTouch::OpenUnit(const Ray& ray) {
    constexpr float endless = 10000;
    BigMapEntity* touched = nullptr;
    for (const RayHit& hit : Physics::RaycastAll(ray, endless)) {
        BigMapEntity* unit = BigMapEntity::OfCollider(hit.object);
        if (!unit) continue;
        const auto* caravan = dynamic_cast<const TradeMovePathEntity*>(unit);
        // Another player's caravan is only a fallback: the first one is remembered while the
        // search goes on, and the first hit of any other kind replaces it and ends the loop.
        const bool isOthersCaravan = caravan && !caravan->IsOwn();
        if (!touched || !isOthersCaravan) touched = unit;
        if (!isOthersCaravan) break;
    }
    if (touched) touched->ShowUI();
    return touched;
}

void UIBigMapTouch::ChooseCell(const Ray& ray) {
    const BigMapView& view = *BigMapView::instance();
    const Vector3 ground = BigMapView::CalcViewVector(ray.origin, ray.origin + ray.direction);
    const BigMapRegion* region = BigMapRegion::FindRegion(ground.x, ground.z);
    // Cells can be chosen only in the region that the player's own unit belongs to.
    if (!region || region->nID != PlayerData::Of<PlayerUnit>().MapId) return;
    const bool isNear = view.bigMapScale() < 2;
    const bool isOpen = isNear && !IsLock(ground.x, ground.z);
    // The order matters: a cell is tested for being free only when it is near and open, so one in
    // closed land gets the mark for taken cells.
    const bool isFree = isOpen && UIPlaceInfor::IsFree(ground);
    constexpr std::int32_t underClouds = 1757204;
    if (isOpen) UIManager::OpenUI<UIPlaceInfor>(ground);
    if (isNear && !isOpen) UIPromptMessage::CenterMsg(underClouds);
    // The middle of the cell: 12.7 becomes 12.5.
    const Vector3 middle(std::trunc(ground.x) + 0.5f, 0, std::trunc(ground.z) + 0.5f);
    // The clouds over closed land would hide a mark: it comes out of them, towards the eye.
    constexpr float cloudTops = 2.7f;
    // This is the share of the way from the ground to the eye. From a height of 27 it is 0.1: the
    // mark rises to 2.7 and shrinks to 0.9, so it looks as large as it would on the ground.
    const float nearer = isOpen ? 0 : cloudTops / ray.origin.y;
    for (std::size_t mark = 0; mark < view.blockSelectFx().size(); ++mark) {
        ObjectEntity& shown = *view.blockSelectFx()[mark];
        shown.SetPosition(glm::mix(middle, ray.origin, nearer));
        shown.object->transform.SetLocalScale(Vector3(1 - nearer));
        // Index 0 marks a taken cell and index 1 a free one. From zoom step 2 on, both are hidden.
        shown.object->SetActive(isNear && mark == (isFree ? 1 : 0));
    }
}

bool UIBigMapTouch::IsLock(float x, float z) {
    const BigMapRegion* region = BigMapRegion::FindRegion(x, z);
    if (!region) return true;
    const auto area =
        GameDataManager::GetData<MapAreaLayout>(BigMapRegion::GetAreaKey(x, z), Key::Row, false);
    if (!area) return true;
    // A land with this value set is closed to players of other regions, whatever AreaLocks says;
    // for the region's own players AreaLocks alone decides.
    if (area->AreaLlock != 0 && region->nID != PlayerData::Of<PlayerUnit>().MapId) return true;
    return AreaLocks::IsInLockedArea(x, z);
}
