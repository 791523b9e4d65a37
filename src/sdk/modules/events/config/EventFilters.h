#pragma once

#include <string>
#include <vector>

#include "sdk/modules/events/EventPacket.h"
#include "sdk/modules/events/config/AccountLimit.h"

namespace JUX {

/// Decides whether a packet is written at all.
class EventFilter {
public:
    virtual ~EventFilter() = default;
    virtual bool IsAcceptable(const EventPacket& packet) = 0;
};

/// Accepts the levels whose bits are set, level 1 being the lowest. The device's event always passes.
class EventLevelFilter : public EventFilter {
public:
    explicit EventLevelFilter(AccountLimit<int> limitLevel) : _limitLevel(std::move(limitLevel)) {}
    bool IsAcceptable(const EventPacket& packet) override;

private:
    AccountLimit<int> _limitLevel;
};

/// Refuses names in which one of the regular expressions is found.
class EventNameFilter : public EventFilter {
public:
    using Patterns = std::vector<std::string>;

    explicit EventNameFilter(AccountLimit<Patterns> eventNameFilters)
        : _eventNameFilters(std::move(eventNameFilters)) {}
    bool IsAcceptable(const EventPacket& packet) override;

    /// Throws when the expression is none, or would take too much time or memory: they come from outside.
    static bool Matches(const std::string& pattern, const std::string& name);

private:
    AccountLimit<Patterns> _eventNameFilters;
};

}  // namespace JUX
