#include "tutorial/marks/TeachStepCheck.h"

#include <algorithm>

#include "engine/input/Handlers.h"
#include "engine/ui/Interface.h"
#include "tutorial/Teaching.h"
#include "ui/UIBase.h"

COMPONENT(TeachStepCheck);

using enum TeachConditionType;

void TeachStepCheck::Tell(TeachConditionType type) const {
    if (Teaching::Instance()->Step() == _step) TutorialManager2::CheckStepFinish(type);
}

/// The topmost below this one; what the lesson has locked besides isn't in the way.
Object* TeachStepCheck::FindBeneath(Vector2 place) const {
    const UIBase* lesson = object->GetAbove<UIBase>();
    const auto under = Interface::ObjectsAt(place);
    const auto self = std::ranges::find(under, object);
    const auto found = std::find_if(self, under.end(), [&](const Object* other) {
        return other != object && !(lesson && other->IsBelow(lesson->object));
    });
    return found == under.end() ? nullptr : *found;
}

void TeachStepCheck::PointerDown(PointerEvent& event) {
    _step = Teaching::Instance()->Step();
    nextEventObj = FindBeneath(event.position);
    if (!nextEventObj) return;
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerDown::PointerDown, event);
    Tell(Press);
    if (IsActive()) return;
    // The next step has no hole here: the target gets the rest itself.
    event.pressTarget = Handlers::FindTaker<TakesPointerDown>(nextEventObj.Get());
    event.dragTarget = Handlers::FindTaker<TakesDrag>(nextEventObj.Get());
}

void TeachStepCheck::PointerUp(PointerEvent& event) {
    if (!nextEventObj) return;
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerUp::PointerUp, event);
    Tell(Release);
    if (!IsActive() && !event.dragging && event.under == object) Click(event);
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
