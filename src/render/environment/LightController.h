#pragma once

#include <cstdint>

/// Lights scenes that bring a table of lights with them. There are none yet.
class LightController {
public:
    /// Null without one.
    static LightController* Instance() { return nullptr; }

    bool lockSeasonTime = false;  // the clock leaves it alone
    void SetTimeType(std::int32_t /*time*/) {}
    void SetSeasonType(std::int32_t /*season*/) {}
};
