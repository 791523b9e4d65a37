#pragma once

#include "engine/core/life/Tracked.h"
#include "sdk/modules/events/RawEvent.h"

namespace JUX {
class JUXError;
}

/// The game's way to the SDK's event collection.
class EventCollectionHelper : public Tracked {
public:
    static EventCollectionHelper& SharedInstance();

    /// Prepares it with the game's two streams. After the remote configuration has come.
    void Init();
    /// Dropped as long as nothing is prepared.
    void Push(const JUX::JUXEvent& event, JUX::JUXEventEscalation escalation) const;

private:
    void OnPrepared(const JUX::JUXError& error);

    bool hasPrepared = false;
};
