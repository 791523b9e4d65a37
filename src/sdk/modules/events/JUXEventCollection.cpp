/*
 * The game's way into the hub: it refuses events without a name and hands the rest on, together
 * with the streams and the question for their configuration. It keeps no event state of its own,
 * as all of that lies in the shared hub.
 */
#include "sdk/modules/events/JUXEventCollection.h"

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/modules/events/EventHub.h"

namespace JUX {
namespace {
std::shared_ptr<JUXEventCollection> instance;
}  // namespace

const std::shared_ptr<JUXEventCollection>& JUXEventCollection::SharedInstance() {
    // Made at the first call, and anew at the first one after `Destroy`. Whoever copied the old
    // pointer keeps the old object alive.
    if (!instance) instance = std::make_shared<JUXEventCollection>();
    return instance;
}

void JUXEventCollection::Destroy() {
    instance = nullptr;
}

std::optional<AWSKinesisStreamConfig> JUXEventCollection::GenerateConfig() {
    return EventHub::SharedInstance().GenerateConfig();
}

void JUXEventCollection::Initialize(std::shared_ptr<IStreamService> gameStreamService,
                                    std::shared_ptr<IStreamService> sdkStreamService) {
    EventHub::SharedInstance().Initialize(std::move(gameStreamService), std::move(sdkStreamService));
}

void JUXEventCollection::Push(const JUXEvent& event, JUXEventEscalation escalation) {
    if (event.name.empty()) return UniformLogger::Warn("JUXEventCollection", "event name is null.");
    EventHub::SharedInstance().PushGameClient(event, escalation);
}

}  // namespace JUX
