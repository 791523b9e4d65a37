/*
 * Turns the content of a `ScrollView` into pages that snap into place. `Init` comes first, as it
 * finds the scroll view and counts the pages. Drags, the wheel and changes to the set of pages all
 * end in `GlideTo`, which fixes the page and its target; `Update` then moves there at `moveSpeed`
 * in the direction of `way`. `SetPage` jumps without gliding.
 */
#include "ui/lists/FlipPageFunc.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/time/Clock.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"

COMPONENT(FlipPageFunc);
COMPONENT(FlipPageItem);

void FlipPageItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, GoPoint, GoOn, GoNew);
}

void FlipPageFunc::Bind(Binder& bind) {
    BIND_FIELDS(bind, item, moveSpeed);
}

void FlipPageFunc::Init() {
    scroll = object->Get<ScrollView>();
    CalcActiveChildCount();
}

int FlipPageFunc::CalcActiveChildCount() {
    const auto pages = scroll->Content()->object->Children();
    count = static_cast<int>(
        std::count_if(pages.begin(), pages.end(), [](const Object* page) { return page->IsShownItself(); }));
    return count;
}

void FlipPageFunc::CalcCurIndex() {
    const float scrolled = std::abs(scroll->Content()->AnchoredPosition().x);
    // The nearest page: 700 scrolled at a page width of 300 is 2.33, hence page 2.
    curIndex = static_cast<int>(std::nearbyint(scrolled / object->Rect()->Size().x));
}

/// As the scroll view counts: 0 is the first page, 1 the last.
float FlipPageFunc::PlaceOf(int page) const {
    // Of four pages, the second (1) lies at 1/3. A single page, or none, lies at 0, which also
    // avoids dividing by zero.
    return count > 1 ? static_cast<float>(page) / static_cast<float>(count - 1) : 0;
}

void FlipPageFunc::SetPage(int index) {
    curIndex = index;
    autoMove = false;
    scroll->SetPlace({PlaceOf(index), 0});
    OnPageFlipCallback(curIndex);
}

void FlipPageFunc::SetPageActive(int index, bool active) {
    OnPageSetActiveCallback(index, active);
    const int before = count;
    // Counted after the callback, so that pages it has shown or hidden are taken into account.
    CalcActiveChildCount();
    // Whoever was on the last page stays on the last: on page 2 of 3 with one more added,
    // `GlideTo` gets 4 and clamps it to 3. Otherwise the index is kept.
    GlideTo(before == curIndex + 1 ? count : curIndex);
}

void FlipPageFunc::BeginDrag(PointerEvent& event) {
    if (!event.dragTarget) return;  // the scroll view follows another finger
    autoMove = false;
    startDragPos = event.pressPosition;
    // A drag may interrupt a glide, so the page is taken from where the content really is.
    CalcCurIndex();
}

void FlipPageFunc::EndDrag(PointerEvent& event) {
    const float moved = event.position.x - startDragPos.x;
    int page = curIndex;
    // With an item 300 wide, more than 75 turns the page, to the right meaning back; less returns
    // to the same page.
    if (std::abs(moved) > item->Size().x * 0.25f) {
        way = moved > 0 ? -1 : 1;
        page += way;
    }
    GlideTo(page);
}

/// One turn has many notches, above all on a touch pad.
void FlipPageFunc::Wheel(PointerEvent& event) {
    constexpr double pause = 0.2;
    // Each notch puts the end of the pause off again, so a turn counts once however long it lasts,
    // until 0.2 seconds pass without a notch.
    const bool isSameTurn = Clock::Now() < std::exchange(_wheelRests, Clock::Now() + pause);
    way = (event.wheel.x != 0 ? event.wheel.x : -event.wheel.y) > 0 ? 1 : -1;
    GlideTo(isSameTurn ? curIndex : curIndex + way);
}

void FlipPageFunc::GlideTo(int page) {
    // Callers may pass one page too far at either end; without pages this gives 0.
    curIndex = std::clamp(page, 0, std::max(count - 1, 0));
    targetValue = PlaceOf(curIndex);
    autoMove = true;
    OnPageFlipCallback(curIndex);
}

/// The last step, or one that leads away, ends at the target.
void FlipPageFunc::Update() {
    if (!autoMove) return;
    const float place = scroll->Place().x, left = targetValue - place;
    const float step = static_cast<float>(way) * moveSpeed * Clock::Delta();
    // Going forward from 0.30 to 0.33 with a step of 0.05, the step exceeds the 0.03 that is left,
    // so the place is set to the target itself.
    const bool arrives = way > 0 ? step >= left : step <= left;
    if (arrives) autoMove = false;
    scroll->SetPlace({arrives ? targetValue : place + step, 0});
}
