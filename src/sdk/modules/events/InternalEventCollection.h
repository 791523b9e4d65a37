#pragma once

#include "sdk/modules/events/Events.h"
#include "sdk/modules/events/RawEvent.h"

namespace JUX::InternalEventCollection {

/// Takes one of the SDK's own events.
void Push(const InternalEvent& event, JUXEventEscalation escalation, EventImportance importance);

}  // namespace JUX::InternalEventCollection
