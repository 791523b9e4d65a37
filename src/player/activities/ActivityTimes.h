#pragma once

#include <cstdint>

struct ActivityList;

/// When a feast goes from one stage to the next: seconds since 1970, by the server's clock.
struct ActivityTimes {
    explicit ActivityTimes(const ActivityList& activity);

    std::int64_t declare, start, end, reward, close;
    /// It has neither end nor date.
    bool isPermanent;
};
