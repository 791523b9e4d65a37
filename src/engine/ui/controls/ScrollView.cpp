/*
 * Moves a content rectangle within a view by shifting its anchored position. View and All give
 * both as spans along an axis, in the view's own coordinates, and Excess, the way back to the
 * nearest end, is what drags, wheel and glides are limited by. While a drag runs, Motion only
 * measures its speed; afterwards it lets the content glide on with that speed or spring back. At
 * the end of each step Motion compares the place with the one last told and raises change, so
 * setters needn't tell anybody themselves.
 */
#include "engine/ui/controls/ScrollView.h"

#include <cmath>

#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"
#include "engine/input/Input.h"
#include "engine/math/Blend.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/ContentSize.h"

COMPONENT(ScrollView);

namespace {

constexpr float springSeconds = 0.1f;
constexpr float speedLeftAfterSecond = 0.135f;
constexpr float wheelStep = 60, leastWheelShare = 0.2f;  // of a view that lies on its side: pages turn by it
constexpr double wheelPause = 0.2;

/// How far the content follows a pull of so many pixels beyond its end: less and less.
float Stretch(float pulled, float viewSize) {
    if (viewSize <= 0) return 0;
    // The result nears the view's size but never reaches it: in a view of 400, a pull of 100 gives
    // 400 * (1 - 1 / 1.1375), about 48.
    return std::copysign((1 - 1 / (std::abs(pulled) * 0.55f / viewSize + 1)) * viewSize, pulled);
}

/// A critically damped spring towards 0.
float Spring(float distance, float& speed, float seconds) {
    const float stiffness = 2 / springSeconds;
    const float step = stiffness * seconds;
    // Approximates e to the power of -step. It stays between 0 and 1 however long the frame is, so
    // a slow frame can't blow the spring up.
    const float decay = 1 / (1 + step + 0.48f * step * step + 0.235f * step * step * step);
    const float pull = (speed + stiffness * distance) * seconds;
    speed = (speed - stiffness * pull) * decay;
    return (distance + pull) * decay;
}

}  // namespace

UIRect* ScrollView::Content() const {
    // Found once and then kept. Place, Pull and the others call this first, because All and Excess
    // use _content without a check.
    if (_content || object->ChildCount() == 0) return _content;
    UIRect* first = object->Child(0)->Rect();
    _content = first;
    // A content with a size of its own, or one that already has a ContentSize, keeps its own
    // layout.
    if (!first || first->HasOwnSize() || first->object->Get<ContentSize>()) return first;
    // Across the way it fills the view, along it it is as long as its entries, from the top left.
    const Vector2 across{horizontal ? 0 : 1, vertical ? 0 : 1};
    // Scrolling vertically, the anchors are {0, 1} and {1, 1}, the whole top edge; horizontally
    // they are {0, 0} and {0, 1}, the whole left edge.
    first->SetAnchors({0, 1 - across.y}, {across.x, 1});
    first->SetPivot({0, 1});
    first->SetOffsets({0, 0}, {0, 0});
    first->object->Add<ContentSize>()->SetAxes(horizontal, vertical);
    return first;
}

void ScrollView::SetContent(UIRect& content) {
    _content = &content;
}

ScrollView::Span ScrollView::View(int axis) const {
    const Rect view = object->Rect()->LocalRect();
    return axis == 0 ? Span{view.x, view.x + view.width} : Span{view.y, view.y + view.height};
}

ScrollView::Span ScrollView::All(int axis) const {
    const Span view = View(axis);
    const float pivot = _content->Pivot()[axis];
    const float anchor = std::lerp(_content->AnchorMin()[axis], _content->AnchorMax()[axis], pivot);
    // Where the content's pivot lies in the view. With anchor and pivot 1, a view from 0 to 400
    // and a content of 1000 not yet moved, it is 400, and the content spans -600 to 400.
    const float middle = std::lerp(view.begin, view.end, anchor) + _content->AnchoredPosition()[axis];
    const float viewSize = view.end - view.begin;
    // Content smaller than the view counts as filling it, and so keeps to the side of its pivot.
    const float size =
        std::max(_content->Size()[axis] * _content->object->transform.LocalScale()[axis], viewSize);
    return {middle - size * pivot, middle + size * (1 - pivot)};
}

/// How far the content would have to move back, were it moved so far.
float ScrollView::Excess(int axis, float moved) const {
    constexpr float tolerance = 0.01f;
    const Span view = View(axis), all = All(axis);
    // A content that begins 30 inside the view gives -30 at its beginning. As All is never shorter
    // than the view, there can't be a gap at both ends at once.
    const float atBegin = view.begin - (all.begin + moved), atEnd = view.end - (all.end + moved);
    return atBegin < -tolerance ? atBegin : atEnd > tolerance ? atEnd : 0;
}

Vector2 ScrollView::Place() const {
    Vector2 place{0, 0};
    if (!Content()) return place;
    for (int axis : {0, 1}) {
        const Span view = View(axis), all = All(axis);
        // A view of 400 over a content of 1000 hides 600; if the content begins 150 before the
        // view, the place is 0.25. With nothing hidden there is nothing to divide by, so the place
        // is just 0 or 1.
        const float hidden = (all.end - all.begin) - (view.end - view.begin);
        const float before = view.begin - all.begin;
        place[axis] = hidden > 0.01f ? before / hidden : before > 0.01f ? 1.0f : 0.0f;
    }
    return place;
}

Vector2 ScrollView::Pull() const {
    // Excess is the way back, so the pull is its opposite.
    return Content() ? Vector2(-Excess(0), -Excess(1)) : Vector2(0, 0);
}

bool ScrollView::HasMore() const {
    const auto isHidden = [this](int axis) {
        const Span view = View(axis), all = All(axis);
        return Moves(axis) && all.end - all.begin > view.end - view.begin + 0.01f;
    };
    return Content() && (isHidden(0) || isHidden(1));
}

void ScrollView::SetPlaceQuietly(Vector2 place) {
    SetPlace(place);
    // Read back rather than copied from the argument, since an axis that doesn't move keeps its
    // old place. Motion then finds no difference and raises no change.
    _toldPlace = Place();
}

void ScrollView::SetPlace(Vector2 place) {
    if (!Content()) return;
    // Entries may have changed since the last layout, and the hidden length below depends on the
    // content's present size.
    Interface::LayoutNow(*_content->object);
    // Otherwise a glide would carry the content away from the place just set.
    Stop();
    Vector2 by{0, 0};
    for (int axis : {0, 1}) {
        if (!Moves(axis)) continue;
        const Span view = View(axis), all = All(axis);
        const float hidden = (all.end - all.begin) - (view.end - view.begin);
        by[axis] = view.begin - place[axis] * hidden - all.begin;
    }
    MoveContent(by);
}

void ScrollView::MoveContent(Vector2 by) {
    if (!Content() || by == Vector2(0, 0)) return;
    _content->SetAnchoredPosition(_content->AnchoredPosition() + by);
    // The start and the last measured position shift along. Without that, the next Drag would jump
    // back, and Motion would take the shift for speed of the finger.
    _contentStart += by;
    _contentBefore += by;
}

void ScrollView::KeepSeen(const std::function<void()>& changeEntries) {
    if (!Content()) return changeEntries();
    Interface::LayoutNow(*_content->object);
    const Rect view = object->Rect()->ScreenRect();
    // Centers are kept in screen coordinates, which don't depend on where the content stands. The
    // entries are held by Ref because the change may destroy some of them.
    std::vector<std::pair<Ref<UIRect>, Vector2>> seen;
    for (const Object* entry : _content->object->Children()) {
        if (!entry->IsShown() || !entry->Rect()) continue;
        const Rect area = entry->Rect()->ScreenRect();
        if (area.x < view.x + view.width && area.x + area.width > view.x && area.y < view.y + view.height &&
            area.y + area.height > view.y)
            seen.emplace_back(entry->Rect(), area.Center());
    }
    changeEntries();
    // The change may have taken away the content itself.
    if (!Content()) return;
    Interface::LayoutNow(*_content->object);
    for (const auto& [entry, center] : seen) {
        // The first entry that is still there and shown decides the shift; one is enough, as all
        // entries move with the content.
        if (!entry || !entry->object->IsShown()) continue;
        const Vector2 by = object->Rect()->ScreenToLocal(center) -
                           object->Rect()->ScreenToLocal(entry->ScreenRect().Center());
        return MoveContent({horizontal ? by.x : 0, vertical ? by.y : 0});
    }
}

void ScrollView::BeginDrag(PointerEvent& event) {
    if (!Content()) return;
    if (_dragged) {  // by another finger, which keeps it
        event.dragTarget = nullptr;
        return;
    }
    _dragged = true;
    // A wheel pause still running would otherwise raise letGo in the middle of the drag.
    _wheelRests = 0;
    _pointerStart = object->Rect()->ScreenToLocal(event.position);
    _contentStart = _contentBefore = _content->AnchoredPosition();
    Stop();
}

void ScrollView::Drag(PointerEvent& event) {
    if (!_dragged || !Content()) return;
    const Vector2 pulled = object->Rect()->ScreenToLocal(event.position) - _pointerStart;
    Vector2 place = _content->AnchoredPosition();
    for (int axis : {0, 1}) {
        if (!Moves(axis)) continue;
        // Counted from where the drag began, not from the last event, so the resistance beyond an
        // end doesn't add up and the content returns with the finger.
        const float wanted = _contentStart[axis] + pulled[axis];
        // Excess expects a shift from the present position, hence the difference.
        const float excess = Excess(axis, wanted - place[axis]);
        const Span view = View(axis);
        // Adding the excess stops at the end, and Stretch gives a part of the pull back. Pulled 30
        // too far in a view of 400, the content shows about 16 beyond its end; without elastic it
        // shows none.
        place[axis] = wanted + excess - (elastic ? Stretch(excess, view.end - view.begin) : 0);
    }
    _content->SetAnchoredPosition(place);
}

void ScrollView::EndDrag(PointerEvent&) {
    // Cleared before letGo is raised, so listeners find the drag over. The speed stays, and the
    // next Motion glides on with it.
    _dragged = false;
    letGo();
}

int ScrollView::PageAfterPull(int page, int pages) const {
    // In pages: on page 2 of 5 a place of 0.55 gives 0.55 * 4 - 2 = 0.2. That rounds to no whole
    // page but is over 0.15, so page 3 is meant. At 0.53 it is 0.12, and page 2 stays.
    const float pulled = Place().x * static_cast<float>(pages - 1) - static_cast<float>(page);
    const int whole = static_cast<int>(std::lround(pulled));
    const int by = whole != 0 ? whole : std::abs(pulled) < 0.15f ? 0 : pulled > 0 ? 1 : -1;
    return std::clamp(page + by, 0, std::max(pages - 1, 0));
}

void ScrollView::Wheel(PointerEvent& event) {
    if (!Content()) return;
    Stop();
    const float width = object->Rect()->Size().x;
    // A view 600 wide that scrolls only sideways moves by 120 a step, a narrow one by at least 60.
    const float step = vertical ? wheelStep : std::max(wheelStep, width * leastWheelShare);
    Vector2 by = -event.wheel * step;  // turned up, it shows what lies above
    // An ordinary wheel turns only up and down, so a view that lies on its side takes that turn as
    // its own: up goes towards the beginning.
    if (!vertical && event.wheel.x == 0) by.x = event.wheel.y * step;
    // Adding the excess cuts the step off at the content's end, so the wheel never pulls beyond
    // it, even with elastic on.
    for (int axis : {0, 1})
        by[axis] = Moves(axis) ? by[axis] + Excess(axis, by[axis]) : 0;
    MoveContent(by);
    // Each turn puts the pause off again, so letGo comes once for a whole series of turns.
    _wheelRests = Clock::Now() + wheelPause;
}

void ScrollView::Glide(int axis) {
    const float seconds = Clock::Delta();
    const float excess = Excess(axis);
    float& speed = _speed[axis];
    float by = 0;
    // Spring brings the distance from the end, which is -excess, closer to 0. The new distance
    // less the old one is the step to move.
    if (excess != 0 && elastic) {
        by = excess + Spring(-excess, speed, seconds);
    } else if (excess != 0) {
        by = excess;
        speed = 0;
    } else {
        // The power makes the slowing independent of the frame rate: 1000 pixels a second become
        // 135 after one second, in however many frames.
        speed *= std::pow(speedLeftAfterSecond, seconds);
        by = speed * seconds;
        if (!elastic) by += Excess(axis, by);
    }
    // The decay alone never reaches 0, so a glide slower than a pixel a second is ended.
    if (std::abs(speed) < 1) speed = 0;
    Vector2 move{0, 0};
    move[axis] = by;
    MoveContent(move);
}

void ScrollView::Motion() {
    // The speed below is divided by the frame's time, which mustn't be 0.
    if (!Content() || Clock::Delta() <= 0) return;
    if (_dragged) {
        const Vector2 now = _content->AnchoredPosition();
        const Vector2 speed = (now - _contentBefore) / Clock::Delta();
        // Smoothed over several frames: at 60 frames a second each takes in a sixth of the
        // difference. A finger that rests before it lifts lets the speed die away, so nothing is
        // thrown.
        _speed += (speed - _speed) * std::min(1.0f, Clock::Delta() * 10);
        _contentBefore = now;
    } else {
        // A press on the view catches a glide, even if no drag follows.
        if (Input::WentDown() && object->Rect()->ContainsScreenPoint(Input::PointerPosition())) Stop();
        for (int axis : {0, 1})
            if (Moves(axis)) Glide(axis);
        if (_wheelRests != 0 && Clock::Now() >= _wheelRests) {
            _wheelRests = 0;
            letGo();
        }
    }
    const Vector2 place = Place();
    // Compared with the place last told, not with the last frame's, so that a very slow motion
    // adds up until it is told.
    const Vector2 moved = glm::abs(place - _toldPlace);
    if (moved.x < 0.0001f && moved.y < 0.0001f) return;
    // Set before change is raised, so that listeners calling SetPlaceQuietly aren't overruled
    // afterwards.
    _toldPlace = place;
    change();
}

Routine ScrollView::GlideTo(Ref<ScrollView> view, float place) {
    constexpr float duration = 0.2f;
    const float from = view->Place().x;
    view->Stop();
    for (float time = 0; time < duration;) {
        co_await NextFrame();
        // Cut off at the duration, so the last round has a share of exactly 1 and ends at the
        // wanted place.
        time = std::min(time + Clock::Delta(), duration);
        view->SetPlace({SmoothStep(from, place, time / duration), 0});
    }
}

void ScrollView::Disabled() {
    // With this left on, BeginDrag would turn the next finger away once the view is back.
    _dragged = false;
    Stop();
}

void ScrollView::Bind(Binder& bind) {
    bind.AddField("content", _content);
    BIND_FIELDS(bind, horizontal, vertical, elastic, change);
}
