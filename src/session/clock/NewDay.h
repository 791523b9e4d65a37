#pragma once

#include <cstdint>

#include "engine/core/life/Tracked.h"

/// Tells what begins by the server's clock: `OnDayOver`, `OnNewDay` and `OnHour` (`events/SessionEvents.h`).
/// Many ask the server then: the last two wait for a connection, and come again when it had broken unnoticed.
class NewDay : public Tracked {
public:
    NewDay();
    /// Each frame.
    void Look();

private:
    struct Date {
        std::int64_t currentDay = 0, currentHour = 0;  // since 1970; 0 while the clock isn't known
        bool operator==(const Date&) const = default;
    };

    void HandleConnectionLost();
    bool MayBeUnheard() const;

    std::int64_t _today = 0;       // since 1970, also without a connection; 0 while the clock isn't known
    Date _seen, _seenBefore;       // at the last look, and before the last time that something had begun
    double _lastNews = 0;          // when that was, in seconds since the start
    bool _isConnected = true;      // as far as is known
    std::int32_t currentZone = 0;  // hours
    std::int32_t timeDleay;        // seconds that the hourly events come late: not all clients ask at once
};
