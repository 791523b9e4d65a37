#pragma once

#include <cstdint>

/// The events of these days. There are none yet.
namespace PlayerActivity {

/// One is open, and the player may take part.
inline bool ActivityOpen() {
    return false;
}

/// What is in the way of the events' window: 0 for nothing, or the text that tells it.
inline std::int32_t WhyNotOpen() {
    constexpr std::int32_t noEvent = 1900171;
    return ActivityOpen() ? 0 : noEvent;
}

}  // namespace PlayerActivity
