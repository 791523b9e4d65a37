/*
 * Lies over what a step points at, hands touches on to the object beneath and tells the lesson
 * about them. The press picks that object and notes the current step; release, click and drag then
 * go to the same object. Each report is made only while the noted step is still the current one,
 * so a single touch can't also end the step that follows.
 */
#include "tutorial/marks/TeachStepCheck.h"

#include <algorithm>

#include "engine/input/Handlers.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "tutorial/Teaching.h"
#include "ui/UIBase.h"
#include "ui/touch/TouchBeneath.h"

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
    // Starts at this object, so whatever lies above it is passed over; if it isn't under the place
    // at all, nothing is found.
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
    // Once switched off, this no longer counts on a click of its own and passes it on from here.
    if (event.clicks && !IsActive() && event.under == object) Click(event);
}

void TeachStepCheck::Click(PointerEvent& event) {
    // Emptied first, so that one touch can't click twice.
    const Ref<Object> clicked = std::exchange(nextEventObj, nullptr);
    if (!clicked) return;
    Handlers::RunNearest(clicked.Get(), &TakesClick::Click, event);
    Tell(TeachConditionType::Click);
}

/// Where nobody takes the drag it stays a click.
void TeachStepCheck::BeginDrag(PointerEvent& event) {
    if (!Handlers::FindTaker<TakesDrag>(nextEventObj.Get())) return;
    // With the target given away, PointerUp and Click do nothing more for this touch.
    GiveDragTo(std::exchange(nextEventObj, nullptr).Get(), event);
    _hasGivenDrag = true;
}

void TeachStepCheck::Update() {
    // The drag now belongs to the target, so its end is noticed by polling the input.
    if (!_hasGivenDrag || Input::IsPressed()) return;
    _hasGivenDrag = false;
    Tell(Release);
}
