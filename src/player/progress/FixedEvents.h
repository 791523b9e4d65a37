#pragma once

#include <map>

#include "protocol/enums/PlayerEnums.h"

/// When what begins anew each day or week does so next: `PlayerData::Of<FixedEvents>()`. In the hour in which
/// something does, the server is asked for it.
class FixedEvents {
public:
    /// Server time; 0 while it isn't known.
    std::uint64_t GetFixedEventData(Protocol::eFixedEvent type) const;
    /// The server's answer: it has begun anew.
    void SetFixedEventData(Protocol::eFixedEvent type, std::uint64_t time);

private:
    std::map<Protocol::eFixedEvent, std::uint64_t> m_fixedEventRefreshTime;
};
