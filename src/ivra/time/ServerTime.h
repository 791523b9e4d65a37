#pragma once

#include <cstdint>

/// The game server's clock, in milliseconds since 1970. It follows the real one, and runs ahead of it with a
/// client that plays faster.
namespace servertime {
/// In the player's time zone, as the client shows and compares it.
std::uint64_t Now();
inline std::uint64_t Seconds() {
    return Now() / 1000;
}
std::uint64_t Utc();
/// When today began, by the first clock. With it begins anew what may be done so often a day.
std::uint64_t Today();
constexpr std::uint64_t day = 24 * 60 * 60 * 1000;
/// When tomorrow begins, in seconds.
inline std::uint64_t Tomorrow() {
    return (Today() + day) / 1000;
}
/// Hours.
std::int32_t Zone();
}  // namespace servertime
