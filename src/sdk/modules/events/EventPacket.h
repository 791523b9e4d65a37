#pragma once

#include <string>

#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/events/RawEvent.h"

namespace JUX {

/// Who and what an event comes from. The device's id among it is enough to log in as its guest.
struct EventPacketContext {
    Json ToJObject() const;

    std::string JUXID;
    std::string gameId;
    std::string uiid;
    std::string udid;
    std::string adid;
};

/// Gives each event the values of its moment.
class EventPacketContextProvider {
public:
    explicit EventPacketContextProvider(const JUXConfiguration& configuration)
        : configuration(configuration) {}

    EventPacketContext CreateEventPacketContext() const;

    static std::string GetJUXId();
    const std::string& GetGameId() const { return configuration.GameId; }
    static std::string GetUIID();
    static std::string GetUDID();
    static std::string GetADID();

private:
    const JUXConfiguration& configuration;
};

/// What streams record. It has a copy of the event, so that changes here don't reach whoever pushed it.
class EventPacket {
public:
    virtual ~EventPacket() = default;

    /// How many records it stands for.
    virtual int GetCount() const = 0;
    /// As JSON, without any blanks. Never log it: it holds the context.
    std::string Stringify() const;

    EventPacketContext context;
    RawEvent rawEvent;
    std::string ip;
    int level = 0;
    std::string gameVersionName;

protected:
    explicit EventPacket(RawEvent event) : rawEvent(std::move(event)) {}
};

struct SingleEventPacket : EventPacket {
    explicit SingleEventPacket(RawEvent event) : EventPacket(std::move(event)) {}
    int GetCount() const override { return 1; }
};

/// Only asks whether it is time to upload.
struct EmptyEventPacket : EventPacket {
    EmptyEventPacket() : EventPacket(RawEvent("")) {}
    int GetCount() const override { return 0; }
};

}  // namespace JUX
