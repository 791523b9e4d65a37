#pragma once

#include <memory>
#include <string>
#include <vector>

#include "sdk/modules/events/Events.h"
#include "sdk/modules/events/IStreamService.h"
#include "sdk/modules/events/UploadingTrigger.h"
#include "sdk/modules/events/config/EventCollectionConfig.h"
#include "sdk/modules/events/config/EventFilters.h"

namespace JUX {

/// What an `EventHubClient` is made of.
struct EventHubClientParts {
    EventHubClientType type;
    Mode mode;
    std::shared_ptr<IStreamService> streamService;
    UploadingTrigger uploadingTrigger;
    std::vector<std::unique_ptr<EventFilter>> filters;
    std::string ip;
    std::string gameVersionName;
};

/// Leads the events of the game or those of the SDK to their stream: filters them, wraps them up, and tells
/// the stream when to upload.
class EventHubClient {
public:
    EventHubClient(const JUXConfiguration& configuration, EventHubClientParts parts);

    /// The event table says how important it is; one that isn't there is dropped.
    void Send(const RawEvent& rawEvent, JUXEventEscalation escalation);
    void Send(const RawEvent& rawEvent, JUXEventEscalation escalation, EventImportance importance);

    /// Uploads what an earlier run has left when it is time.
    void OnEventHubInit();
    void OnGameIdChanged(const std::string& oldId, const std::string& newId);
    void OnJUXIdChanged(const std::string& oldId, const std::string& newId);

private:
    bool IsEventDiscard(const EventPacket& packet) const;
    bool ShouldFlush(const EventPacket& packet);
    void Flush();

    const JUXConfiguration& configuration;
    EventPacketContextProvider eventPacketContextProvider;
    std::string prefix;
    EventHubClientParts _parts;
};

}  // namespace JUX
