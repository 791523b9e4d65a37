/*
 * Closes a pop-up when something else is touched and plays the touch on to what lies beneath the
 * background. The press looks up that object and keeps it in nextEventObj, and release, click or
 * drag use it from there. A press outside a row raises OnCloseInteraction at once but keeps the
 * mask until the click, so the rest of the touch still comes through here.
 */
#include "ui/touch/InteractionEvent.h"

#include <utility>

#include "engine/ui/Interface.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "ui/touch/TouchBeneath.h"

COMPONENT(InteractionEvent);

void InteractionEvent::Bind(Binder& bind) {
    BIND_FIELDS(bind, MaskObj);
    BIND_HANDLERS(bind, CloseInteraction);
}

void InteractionEvent::ShowMask(bool show) {
    MaskObj->SetActive(show);
}

Object* InteractionEvent::GetNextEventObj(const PointerEvent& event) const {
    const auto hits = Interface::ObjectsAt(event.position);
    // Objects that belong to this background are skipped too: with hits of mask, a child of it and
    // a list row, the row is returned. With one hit or none the loop never runs.
    for (std::size_t i = 1; i < hits.size(); ++i)  // the first is what was touched
        if (hits[i]->GetAbove<InteractionEvent>() != this) return hits[i];
    return nullptr;
}

void InteractionEvent::DownEvent(PointerEvent& event) {
    nextEventObj = GetNextEventObj(event);
    if (!nextEventObj) return;
    const Object& beneath = *nextEventObj;
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerDown::PointerDown, event);
    // A row handles the pop-up itself, so for it no close is raised and the mask stays as it is.
    if (IsRow(beneath)) return;
    ZOREvent::Raise(OnCloseInteraction{});
    ShowMask(true);  // whoever has hidden it: the click has yet to go through
    _closeBGFlag = true;
}

void InteractionEvent::PointerUp(PointerEvent& event) {
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerUp::PointerUp, event);
}

void InteractionEvent::Click(PointerEvent& event) {
    // Emptied before the handler runs, so the finished touch leaves no target behind for a later
    // one.
    const Ref<Object> beneath = std::exchange(nextEventObj, nullptr);
    Handlers::RunNearest(beneath.Get(), &TakesClick::Click, event);
    // Reads and clears the flag in one step; after a press on a row it is false and the mask
    // stays.
    if (std::exchange(_closeBGFlag, false)) ShowMask(false);
}

void InteractionEvent::BeginDrag(PointerEvent& event) {
    GiveDragTo(std::exchange(nextEventObj, nullptr).Get(), event);
    CloseInteraction();
}

void InteractionEvent::Wheel(PointerEvent& event) {
    Handlers::RunNearest(GetNextEventObj(event), &TakesWheel::Wheel, event);
    CloseInteraction();
}

void InteractionEvent::CloseInteraction() {
    ZOREvent::Raise(OnCloseInteraction{});
    // Cleared so that a later click doesn't hide a mask that was shown again meanwhile.
    _closeBGFlag = false;
    ShowMask(false);
}
