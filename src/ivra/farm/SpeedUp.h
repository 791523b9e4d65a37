#pragma once

#include <cstdint>

/// Diamonds that end a wait of so many milliseconds, whatever is waited for.
inline std::uint32_t SpeedUpCost(std::uint64_t left) {
    constexpr std::uint64_t fiveMinutes = 5 * 60 * 1000;
    return static_cast<std::uint32_t>((left + fiveMinutes - 1) / fiveMinutes);
}
