#include "tutorial/marks/TeachStepCheck.h"

#include <algorithm>

#include "engine/input/Handlers.h"
#include "engine/ui/Interface.h"
#include "tutorial/Teaching.h"

COMPONENT(TeachStepCheck);

using enum TeachConditionType;

void TeachStepCheck::Tell(TeachConditionType type) const {
    if (Teaching::Instance()->Step() == _step) TutorialManager2::CheckStepFinish(type);
}

void TeachStepCheck::PointerDown(PointerEvent& event) {
    _step = Teaching::Instance()->Step();
    const auto under = Interface::ObjectsAt(event.position);
    const auto self = std::ranges::find(under, object);
    nextEventObj = self == under.end() || self + 1 == under.end() ? nullptr : *(self + 1);
    if (!nextEventObj) return;
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerDown::PointerDown, event);
    Tell(Press);
}

void TeachStepCheck::PointerUp(PointerEvent& event) {
    if (!nextEventObj) return;
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerUp::PointerUp, event);
    Tell(Release);
}

/// A list that was dragged isn't clicked, but what is dragged itself may be.
void TeachStepCheck::Click(PointerEvent& event) {
    Object* clicked = Handlers::FindTaker<TakesClick>(nextEventObj.Get());
    if (!nextEventObj || (event.dragging && clicked != Handlers::FindTaker<TakesDrag>(nextEventObj.Get())))
        return;
    if (!event.dragging) nextEventObj = nullptr;
    Handlers::Run(clicked, &TakesClick::Click, event);
    Tell(TeachConditionType::Click);
}

void TeachStepCheck::BeginDrag(PointerEvent& event) {
    Handlers::RunNearest(nextEventObj.Get(), &TakesBeginDrag::BeginDrag, event);
}

void TeachStepCheck::Drag(PointerEvent& event) {
    Handlers::RunNearest(nextEventObj.Get(), &TakesDrag::Drag, event);
}

void TeachStepCheck::EndDrag(PointerEvent& event) {
    Handlers::RunNearest(std::exchange(nextEventObj, nullptr).Get(), &TakesEndDrag::EndDrag, event);
}
