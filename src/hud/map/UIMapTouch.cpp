/*
 * Turns drags, pinches, the wheel, two buttons and a slider into the place and zoom of the local
 * map. The slider's value from 0 to 1 is the measure of zoom, and UpdateMapScale derives the scale
 * and the limits of movement from it. Drag moves the map for one finger, while Update zooms for
 * two. CanClickMove and ScaleChangeStatus keep the end of either gesture from counting as a tap.
 */
#include "hud/map/UIMapTouch.h"

#include <cmath>
#include <utility>

#include <glm/common.hpp>

#include "engine/core/Binder.h"
#include "engine/render/Screen.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Slider.h"
#include "hud/map/MapManager.h"
#include "hud/map/UIMap.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIMapTouch);

void UIMapTouch::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, speedTranslate, speedScale, MapContent, ChangeScaleMap, ScaleSlider);
    BIND_HANDLERS(bind, click_Magnify, click_Reduce, valueChange_Scale);
}

float UIMapTouch::SliderValue() const {
    return ScaleSlider->Value();
}

void UIMapTouch::ResetMapTransform(float mapProportion) {
    ScaleSlider->SetValueQuietly(0);
    _lastSliderValue = 0;
    _nowScale = MAP_MIN_SCALE;
    ChangeScaleMap->object->transform.SetLocalScale(Vector3(1));
    // Worked out once: at scale 3 a map 400 wide is 1200 wide and sticks out by 400 on either
    // side, which is 400 * 2 * 0.5.
    if (dragMaxOffset == Vector2(0)) dragMaxOffset = ChangeScaleMap->Size() * _sliderRange * 0.5f;
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const Vector3 from = player ? player->position() - MapManager::Middle() : Vector3(0);
    MoveTo(-Vector2(MapManager::ObjectPosToMap(from, _nowScale, mapProportion)));
}

// Moving and zooming

void UIMapTouch::MoveTo(Vector2 place) {
    // The limit grows with the zoom: at slider 0.5 it is half of dragMaxOffset, and at 0 the map
    // is held in the middle.
    const Vector2 most = dragMaxOffset * ScaleSlider->Value();
    MapContent->object->transform.SetLocalPosition(Vector3(glm::clamp(place, -most, most), 0));
}

void UIMapTouch::UpdateMapTranslate() {
    MoveTo(Vector2(MapContent->object->transform.LocalPosition()) + touchMove * speedTranslate);
}

void UIMapTouch::UpdateMapScale(float sliderValue) {
    ScaleSlider->SetValueQuietly(sliderValue);
    // Read back, so that the scale follows the value that the slider really holds.
    _lastSliderValue = ScaleSlider->Value();
    _nowScale = std::lerp(MAP_MIN_SCALE, MAP_MAX_SCALE, _lastSliderValue);
    ChangeScaleMap->object->transform.SetLocalScale({_nowScale, _nowScale, 1});
    // Zooming out narrows the limits, so the present place has to be clamped again.
    MoveTo(Vector2(MapContent->object->transform.LocalPosition()));
    if (UIMap* map = UIMap::Instance()) map->UpdateMapChange();
}

/// As long as two fingers are further apart than they were, the map grows.
void UIMapTouch::Update() {
    const auto* camera = UIBasicControlCamera::instance();
    if ((camera && camera->isLock()) || touchMove == Vector2(0) || HasFreeSlot()) return;
    const Vector2 share = touchMove / Screen::Size();
    // Dividing by the screen's size makes the zoom independent of resolution. With speedScale 1, a
    // movement of 0.1 of the screen on both axes adds 0.2 to the scale, which is 0.1 on the
    // slider.
    UpdateMapScale(_lastSliderValue + speedScale * (share.x + share.y) / _sliderRange);
}

void UIMapTouch::click_Magnify() {
    ScaleSlider->SetValue(ScaleSlider->Value() + MAP_SCALE_DELTA01);
}

void UIMapTouch::click_Reduce() {
    ScaleSlider->SetValue(ScaleSlider->Value() - MAP_SCALE_DELTA01);
}

void UIMapTouch::valueChange_Scale(float value) {
    // Changes of the slider are ignored during a drag, and so is the value that was applied last.
    if (CanClickMove && value != _lastSliderValue) UpdateMapScale(value);
}

// Touches

void UIMapTouch::BeginDrag(PointerEvent& event) {
    CanClickMove = false;
    UITouchMove::BeginDrag(event);
}

void UIMapTouch::Drag(PointerEvent& event) {
    if (!HasFreeSlot()) {
        ScaleChangeStatus = true;
        return UITouchMove::Drag(event);
    }
    PointInfo& finger = touchPos[0];
    if (finger.pointerId != event.id) return;
    finger.positionCurrent = event.position;
    touchMove = finger.positionCurrent - finger.positionDown;
    isTouchMoveX |= touchMove.x != 0;
    isTouchMoveY |= touchMove.y != 0;
    UpdateMapTranslate();
    // The next event then measures only the step since this one, not the whole drag again.
    finger.positionDown = finger.positionCurrent;
}

void UIMapTouch::EndDrag(PointerEvent& event) {
    UITouchMove::EndDrag(event);
    CanClickMove = true;
}

/// A notch zooms like a press of a button.
void UIMapTouch::Wheel(PointerEvent& event) {
    ScaleSlider->SetValue(ScaleSlider->Value() + MAP_SCALE_DELTA01 * event.wheel.y);
}

void UIMapTouch::Disabled() {
    UITouchMove::Disabled();
    // A drag may be cut off when the map is hidden; a flag left over from it would swallow later
    // taps.
    CanClickMove = true;
    ScaleChangeStatus = false;
}

void UIMapTouch::PointerUp(PointerEvent& event) {
    if (!CanClickMove) return;
    // The flag is cleared before the other checks, so a pinch costs one release and the next tap
    // counts again.
    const bool endsPinch = std::exchange(ScaleChangeStatus, false);  // as its last finger
    if (endsPinch || !event.clicks) return;
    if (event.under != object) return;  // off the screen, or on a panel over the map
    UITouchMove::PointerUp(event);
    if (UIMap* map = UIMap::Instance()) map->ShowDestination(event.position);
}
