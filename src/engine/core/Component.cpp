/*
 * Carries a component through its life: Refresh turns changes of its switch or its object's
 * visibility into steps, and Destroy passes its ownership to Steps.
 */
#include "engine/core/Component.h"

#include <algorithm>

#include "engine/core/life/Guarded.h"
#include "engine/core/time/Routine.h"
#include "engine/core/time/Steps.h"
#include "engine/ui/UIRect.h"

Component::~Component() = default;

std::string_view Component::KindName() const {
    return _kind ? _kind->name : "";
}

void Component::SetOn(bool on) {
    _on = on;
    Refresh();
}

void Component::Refresh() {
    if (!IsAlive()) return;
    if (object->IsShown() && !_age) Steps::Begin(*this);
    // The created step may hide the object or destroy the component, so both are asked again.
    const bool active = _on && object->IsShown() && IsAlive();
    if (active == _active) return;
    // Set before the steps run, so a Refresh from inside them returns early unless the state
    // changed again.
    _active = active;
    if (active) return Steps::Activate(*this);
    _runs = false;
    Guarded("disabled step", object, [&] { Disabled(); });
}

void Component::Destroy() {
    if (!IsAlive()) return;
    EndLife();
    _runs = false;
    auto& all = object->_components;
    const auto place =
        std::find_if(all.begin(), all.end(), [&](const auto& one) { return one.get() == this; });
    // The list owned the component; self keeps it alive until Steps takes it.
    auto self = std::move(*place);
    all.erase(place);
    if (UIRect* rect = object->Rect()) rect->TreeChanged();  // it may have been seen or placed others
    Steps::Doom(std::move(self));
}

RoutineHandle Component::StartRoutine(Routine routine) {
    return ::StartRoutine(this, std::move(routine));
}
void Component::StopRoutines() {
    ::StopRoutines(this);
}
