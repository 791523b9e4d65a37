#include "debug/panel/UIOpenDebugBtn.h"

#include "debug/panel/UIDebugTool.h"
#include "engine/core/time/Clock.h"
#include "ui/touch/TouchBeneath.h"

COMPONENT(UIOpenDebugBtn);

void UIOpenDebugBtn::Count() {
    constexpr double window = 5;
    constexpr int enough = 5;  // the first press begins, the third click is the fifth after it
    if (Clock::Now() - _clickTime > window) {
        _clickTime = Clock::Now();
        _clickCount = 0;
        return;
    }
    if (++_clickCount < enough) return;
    object->SetActive(false);
    _clickTime = _clickCount = 0;
    if (UIDebugTool* panel = UIDebugTool::Instance()) panel->ShowDebug(true);
}

void UIOpenDebugBtn::DownEvent(PointerEvent& event) {
    nextEventObj = GetNextEventObj(event);
    Count();
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerDown::PointerDown, event);
}

/// A tap that comes too quickly to click what lies beneath counts all the same.
void UIOpenDebugBtn::PointerUp(PointerEvent& event) {
    if (!event.clicks) Count();
    InteractionEvent::PointerUp(event);
}

void UIOpenDebugBtn::Click(PointerEvent& event) {
    Count();
    InteractionEvent::Click(event);
}

void UIOpenDebugBtn::BeginDrag(PointerEvent& event) {
    GiveDragTo(std::exchange(nextEventObj, nullptr).Get(), event);
}

void UIOpenDebugBtn::Wheel(PointerEvent& event) {
    Handlers::RunNearest(GetNextEventObj(event), &TakesWheel::Wheel, event);
}
