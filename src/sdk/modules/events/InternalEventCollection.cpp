/*
 * Passes the SDK's own events on to the hub with the importance that the caller gives; one with an
 * empty name is logged and dropped.
 */
#include "sdk/modules/events/InternalEventCollection.h"

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/modules/events/EventHub.h"

namespace JUX {

void InternalEventCollection::Push(const InternalEvent& event, JUXEventEscalation escalation,
                                   EventImportance importance) {
    if (event.name.empty()) return UniformLogger::Info("InternalEventCollection", "event name is null.");
    EventHub::SharedInstance().PushInternalClient(event, escalation, importance);
}

}  // namespace JUX
