/*
 * Takes one stream's events from push to upload. A raw event gets its importance, from the event
 * table or from the caller, and becomes a packet that the filters may drop; what is left is
 * written to the stream service, and only then are the triggers asked whether to upload. A changed
 * id either uploads at once or goes on to the device's event, depending on the client's type.
 */
#include "sdk/modules/events/EventHubClient.h"

#include <algorithm>

#include <fmt/core.h>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/modules/events/DeviceEvent.h"

namespace JUX {

static constexpr const char* clientTag = "EventHubClient";

EventHubClient::EventHubClient(const JUXConfiguration& configuration, EventHubClientParts parts)
    : configuration(configuration),
      eventPacketContextProvider(configuration),
      prefix(parts.type == EventHubClientType::Game ? "game." : "sdk."),
      _parts(std::move(parts)) {}

void EventHubClient::Send(const RawEvent& rawEvent, JUXEventEscalation escalation) {
    const EventImportance importance = Events::SharedInstance().GetEventImportance(rawEvent.name);
    if (importance != EventImportance::Undefined) Send(rawEvent, escalation, importance);
}

void EventHubClient::Send(const RawEvent& rawEvent, JUXEventEscalation escalation,
                          EventImportance importance) {
    if (_parts.mode == Mode::Close) return;
    SingleEventPacket packet(rawEvent);
    packet.context = eventPacketContextProvider.CreateEventPacketContext();
    packet.ip = _parts.ip;
    // The importances lie 3 apart and an escalation adds 0 to 2, so the sums don't overlap: Basic
    // gives 1 to 3, Important 4 to 6, Crucial 7 to 9. An Important event with Level2 has 4 + 2 =
    // 6.
    packet.level = static_cast<int>(escalation) + static_cast<int>(importance);
    packet.gameVersionName = _parts.gameVersionName;
    if (IsEventDiscard(packet)) return;
    std::string& name = packet.rawEvent.name;
    // The filters above have seen the name as it was pushed; the stream and the triggers see it
    // with the prefix. A name that already has it stays as it is.
    if (!name.starts_with(prefix)) name.insert(0, prefix);
    UniformLogger::Info(clientTag, fmt::format("write event: {}, level {}, {} bytes", name, packet.level,
                                               packet.Stringify().size()));
    _parts.streamService->Write(packet);
    ShouldFlush(packet);
}

bool EventHubClient::IsEventDiscard(const EventPacket& packet) const {
    // One filter that refuses is enough to drop the packet; without filters each one passes.
    return !std::ranges::all_of(_parts.filters,
                                [&](const auto& filter) { return filter->IsAcceptable(packet); });
}

bool EventHubClient::ShouldFlush(const EventPacket& packet) {
    const bool isDue = _parts.uploadingTrigger.ShouldFlush(packet);  // it counts in every mode
    if (!isDue || _parts.mode != Mode::Normal) return false;
    Flush();
    // Starts the count and the time anew, so it belongs after the upload request and only where
    // one was made.
    _parts.uploadingTrigger.Flush();
    return true;
}

void EventHubClient::Flush() {
    UniformLogger::Info(clientTag, "flush");
    _parts.streamService->Flush();
}

void EventHubClient::OnEventHubInit() {
    if (_parts.type == EventHubClientType::SDK) DeviceEvent::SharedInstance(configuration).SendByCondition();
    // The empty packet adds no record, but the count and time kept from an earlier run can still
    // make an upload due.
    ShouldFlush(EmptyEventPacket());
}

void EventHubClient::OnGameIdChanged(const std::string& oldId, const std::string& newId) {
    if (_parts.type == EventHubClientType::Game)
        Flush();
    else
        DeviceEvent::SharedInstance(configuration).OnGameIdChanged(oldId, newId);
}

void EventHubClient::OnJUXIdChanged(const std::string& oldId, const std::string& newId) {
    if (_parts.type == EventHubClientType::SDK)
        DeviceEvent::SharedInstance(configuration).OnJUXIDChanged(oldId, newId);
}

}  // namespace JUX
