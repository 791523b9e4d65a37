#pragma once

#include "engine/input/Handlers.h"

/// For a background that lets touches through, when a drag begins on it: what lies beneath gets all of the
/// drag, and the release, as if it had been touched itself. The background may be hidden from then on.
inline void GiveDragTo(Object* beneath, PointerEvent& event) {
    event.pressTarget = Handlers::FindTaker<TakesPointerDown>(beneath);
    event.dragTarget = Handlers::FindTaker<TakesDrag>(beneath);
    Handlers::Run(event.dragTarget.Get(), &TakesBeginDrag::BeginDrag, event);
}
