#pragma once

#include <algorithm>
#include <cstdint>

/// The game server's clock, in milliseconds since 1970. It follows the real one, and runs ahead of it with a
/// client that plays faster.
namespace servertime {
/// In the time zone of the player's account, as the client shows and compares it.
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

/// By how much the device's clock has been put back since the player's file was written.
std::uint64_t PutBack();
/// Has times that were in the file, in seconds or milliseconds, move along with such a clock: a wait that
/// began a year ahead takes no longer than any other.
template <class... Times>
void MoveAlong(Times&... times) {
    const auto move = [](std::uint64_t& time) {
        constexpr std::uint64_t seconds = 100'000'000'000, never = seconds * 1000;
        const std::uint64_t back = time < seconds ? PutBack() / 1000 : PutBack();
        if (time > back && time < never) time -= back;
    };
    (move(times), ...);
}
/// The same for when a day began: it becomes the nearest midnight, for most clocks are put back by little,
/// and none that is yet to come.
template <class... Days>
void MoveDayAlong(Days&... days) {
    MoveAlong(days...);
    ((days = std::min((days + day / 2) / day * day, Today())), ...);
}
}  // namespace servertime
