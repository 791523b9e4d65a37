/*
 * Finds the object a lesson step points at, lays a hole and four shades over the screen around it,
 * and shows a finger, an arrow or a pulling hand. SetupMask or SetupFreeMask comes first: it looks
 * up the target and keeps its rectangle in RecordPos, which SetupFinger needs for its shift and
 * chechNeedMatch compares with the present place. Update then moves the pulling hand and opens the
 * grid of the fields it works on.
 */
#include "tutorial/marks/TeachTouchPointer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include <glm/geometric.hpp>

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "farm/plots/FarmDrag.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "tutorial/marks/TeachMark.h"
#include "ui/UIBase.h"
#include "world/domain/Domain.h"
#include "world/domain/GridCursors.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(TeachTouchPointer);

void TeachTouchPointer::Bind(Binder& bind) {
    BIND_FIELDS(bind, centerMaskZone, centerTopZone, centerBottomZone, centerLeftZone, centerRightZone,
                finger, Arrow, DragFinger, fingerDirect, ArrowDirect);
}

bool TeachTouchPointer::checkTargetUILoaded(const std::string& maskKey, std::int32_t checkPkey) {
    // Kept even when the search fails, since chechNeedMatch looks the target up again with them.
    _maskKey = maskKey;
    _checkPkey = checkPkey;
    targetObj = TutorialManager2::GetTagObj(maskKey, checkPkey);
    return CanBeSeen();
}

// Tests only the middle of the target. What belongs to the lesson's own window is passed over, or
// its shades would count as covering the target.
bool TeachTouchPointer::CanBeSeen() const {
    if (!targetObj || !targetObj->IsActive()) return false;
    const Object& target = *targetObj->object;
    const UIBase* lesson = object->GetAbove<UIBase>();
    for (const Object* over : Interface::ObjectsAt(target.Rect()->ScreenRect().Center(), true)) {
        if (lesson && over->IsBelow(lesson->object)) continue;
        if (over == &target || over->IsBelow(&target)) return true;
        // The first other thing that takes touches decides: if the target is inside it, it is only
        // a background; if not, it covers the target.
        if (over->Get<Graphic>()->touchable) return target.IsBelow(over);
    }
    return true;
}

/// Within the pointer's own rectangle, counted from its middle.
Rect TeachTouchPointer::Measure() const {
    const Rect seen = targetObj->RealTarget()->ScreenRect();
    const Vector2 corner = object->Rect()->ScreenToLocal({seen.x, seen.y});
    return {corner.x, corner.y, seen.width, seen.height};
}

void TeachTouchPointer::Place(Graphic& zone, Rect area, float alpha, bool takesTouches) {
    UIRect& rect = *zone.object->Rect();
    rect.SetAnchoredPosition(area.Center());
    // A hole that reaches past the edge would give a shade a negative size; it becomes 0 instead.
    rect.SetSizeDelta({std::max(0.0f, area.width), std::max(0.0f, area.height)});
    Color color = zone.GetColor();
    color.a = std::clamp(alpha, 0.0f, 1.0f);
    zone.SetColor(color);
    zone.touchable = takesTouches;
    zone.object->SetActive(true);
}

void TeachTouchPointer::SetupMask(const std::string& maskKey, std::int32_t checkPkey, Vector2 offset,
                                  Vector2 sizeOffset, bool showAround, float alpha, bool collider) {
    if (!checkTargetUILoaded(maskKey, checkPkey)) return;
    RecordPos = Measure();
    const Vector2 middle = RecordPos.Center() + offset;
    const Vector2 size{RecordPos.width + sizeOffset.x, RecordPos.height + sizeOffset.y};
    const Rect hole{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
    const Rect all = object->Rect()->LocalRect();
    const float right = all.x + all.width, top = all.y + all.height;
    // Without shades around, the four zones are only invisible: they stay active and still take
    // touches if collider is set.
    const float shade = showAround ? alpha : 0;

    Place(*centerMaskZone, hole, alpha, collider);
    // y grows upwards. With all = (-500, -300, 1000, 600) and a hole of (100, 50, 200, 80), above
    // is 130 and beside 300. The top zone is 170 high, the bottom 350, the left 600 wide, the
    // right 200. The side zones are only as high as the hole, so no corner is darkened twice.
    const float above = hole.y + hole.height, beside = hole.x + hole.width;
    Place(*centerTopZone, {all.x, above, all.width, top - above}, shade, collider);
    Place(*centerBottomZone, {all.x, all.y, all.width, hole.y - all.y}, shade, collider);
    Place(*centerLeftZone, {all.x, hole.y, hole.x - all.x, hole.height}, shade, collider);
    Place(*centerRightZone, {beside, hole.y, right - beside, hole.height}, shade, collider);
}

void TeachTouchPointer::SetupFreeMask(const std::string& maskKey, std::int32_t checkPkey) {
    if (!checkTargetUILoaded(maskKey, checkPkey)) return;
    HideAround();
    RecordPos = Measure();
    Place(*centerMaskZone, RecordPos, 0, true);
}

void TeachTouchPointer::HideAround() {
    for (const Graphic* zone :
         {centerTopZone.Get(), centerBottomZone.Get(), centerLeftZone.Get(), centerRightZone.Get()})
        zone->object->SetActive(false);
}

void TeachTouchPointer::SetupFinger(bool showFinger, float direct, bool mirror) {
    finger->SetActive(showFinger);
    // From the side it points at the edge, so that what stands in a wide target can be read.
    constexpr float reach = 58;
    const float aside = std::sin(direct * std::numbers::pi_v<float> / 180);
    // Turned by 90 degrees at a target 300 wide, the finger moves 150 - 58 = 92 from the middle;
    // at 0 degrees it stays there. Up to a width of 116 there is no shift.
    fingerDirect->SetAnchoredPosition({aside * std::max(0.0f, RecordPos.width / 2 - reach), 0});
    fingerDirect->object->transform.SetLocalRotation(Rotation::FromEuler({0, 0, direct}));
    fingerDirect->object->transform.SetLocalScale({mirror ? -1 : 1, 1, 1});
}

void TeachTouchPointer::SetupArrow(bool showArrow, float direct) {
    Arrow->SetActive(showArrow);
    ArrowDirect->object->transform.SetLocalRotation(Rotation::FromEuler({0, 0, direct}));
}

// The hand that pulls

void TeachTouchPointer::SetupDragFinger(bool show, float direct, ToolFuncType tool) {
    // The time starts only if the hand was hidden, so a repeated call doesn't throw it back to the
    // beginning. The test must come before SetActive.
    if (show && !DragFinger->IsShownItself()) _pulledSince = Clock::Now();
    DragFinger->SetActive(show);
    _pullDirect = direct;
    _pulledTool = tool;
}

void TeachTouchPointer::Update() {
    // Nobody is sent to a button that would refuse, such as the tick while a house stands in the way.
    const auto* button = targetObj ? targetObj->object->Get<Button>() : nullptr;
    fingerDirect->object->SetActive(!button || button->IsUsable());
    const bool pulls = DragFinger->IsShown();
    if (pulls) Pull();
    PlayerEntity* player = PlayerEntity::mainPlayer();
    const bool isOverFields = pulls && _pulledTool != ToolFuncType::none;
    Domain* field = isOverFields && player ? player->NowDomain() : nullptr;
    // The grid of a domain the player has left, or that no tool is pulled over any more, is
    // closed, but not during a drag.
    if (_marked && _marked != field && !FarmDrag::IsUnderWay()) _marked->Cursors().ClosePlayerGrid();
    _marked = field;
    if (field) field->Cursors().OpenPlayerGrid();
}

/// Where the work goes on: a cell beside the player's on which the tool has something to do. Of several the
/// rightmost in the picture.
static Vector3 FieldBeside(Domain& land, const GridPosition& cell, Vector3 right, ToolFuncType tool) {
    constexpr float farAway = 100;
    // A cell with work gets 100 on top, so one at 3 to the right counts 103 and beats one without
    // work at 5. If none has work, the rightmost wins; on a tie, the earlier in the list.
    const auto worthOf = [&](const GridPosition& next) {
        const bool hasWork = PlayerData::Of<FarmlandData>().checkCanFarmAction(land, next.x, next.y, tool);
        return glm::dot(land.GetFarmPos(next.x, next.y), right) + (hasWork ? farAway : 0);
    };
    const GridPosition beside[] = {
        {cell.x + 1, cell.y}, {cell.x - 1, cell.y}, {cell.x, cell.y + 1}, {cell.x, cell.y - 1}};
    const GridPosition& best = *std::ranges::max_element(beside, {}, worthOf);
    return land.GetFarmPos(best.x, best.y);
}

/// From the target to where it is let go; what is used on fields first goes to the player's feet.
void TeachTouchPointer::Pull() {
    constexpr float rest = 0.3f, leg = 0.8f, far = 130;
    constexpr Vector2 fingertip{8, -34};  // from there the picture's middle
    std::vector<Vector2> way{{0, 0}};
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    Domain* land = _pulledTool != ToolFuncType::none && player ? player->NowDomain() : nullptr;
    if (const Camera* camera = Camera::Main(); land && camera) {
        const UIRect& hole = *centerMaskZone->object->Rect();
        const Vector3 feet = player->position(), right = camera->object->transform.Right();
        for (const Vector3& place : {feet, FieldBeside(*land, land->PosToGrid(feet), right, _pulledTool)})
            way.push_back(hole.ScreenToLocal(Vector2(camera->WorldToScreen(place))) -
                          hole.LocalRect().Center());
    } else {
        // 0 degrees gives (0, 130), straight up; 90 gives (-130, 0), to the left.
        const float angle = _pullDirect * std::numbers::pi_v<float> / 180;
        way.push_back(Vector2(-std::sin(angle), std::cos(angle)) * far);
    }
    const auto legs = static_cast<float>(way.size() - 1);
    // A straight pull has one leg and lasts 0.6 + 0.8 = 1.4 seconds; by way of the player's feet
    // there are two legs and 2.2 seconds. Then it begins again.
    const float length = 2 * rest + legs * leg;
    const auto time = std::fmod(static_cast<float>(Clock::Now() - _pulledSince), length);
    const float done = std::clamp((time - rest) / leg, 0.0f, legs);
    // At 1.5 seconds on two legs done is 1.5, half of the second leg. At the end done is 2, and
    // the limit keeps from at 1, so that from + 1 is still a point of the way.
    const auto from = std::min(static_cast<std::size_t>(done), way.size() - 2);
    DragFinger->Rect()->SetAnchoredPosition(
        Lerp(way[from], way[from + 1], SmoothStep(0, 1, done - static_cast<float>(from))) + fingertip);
    auto* picture = DragFinger->Get<Graphic>();
    Color color = picture->GetColor();
    // Fades in over 0.2 seconds and out over the final 0.3, which hides the jump back to the
    // start.
    color.a = std::min({1.0f, time / 0.2f, (length - time) / rest});
    picture->SetColor(color);
}

void TeachTouchPointer::CloseMask() {
    HideAround();
    centerMaskZone->object->SetActive(false);
    for (Object* sign : {finger.Get(), Arrow.Get(), DragFinger.Get()})
        sign->SetActive(false);
    RecordPos = {};
}

bool TeachTouchPointer::PointsInto(const UIBase& window) const {
    return targetObj && targetObj->object->IsBelow(window.object);
}

Rect TeachTouchPointer::HoleOnScreen() const {
    return centerMaskZone->object->IsShownItself() ? centerMaskZone->object->Rect()->ScreenRect() : Rect{};
}

bool TeachTouchPointer::chechNeedMatch() const {
    // The order matters: CanBeSeen is false without a target, so Measure, which needs one, isn't
    // reached then. Rectangles are compared exactly, so the smallest move counts.
    return TutorialManager2::GetTagObj(_maskKey, _checkPkey) != targetObj || !CanBeSeen() ||
           Measure() != RecordPos;
}
