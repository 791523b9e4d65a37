/*
 * Draws numbers by a linear congruential step whose result is also the whole state, so equal seeds
 * give equal sequences.
 */
#include "common/random/RandomNumberGenerator.h"

#include <chrono>
#include <ctime>

static constexpr std::int64_t m = 4294967296;
static constexpr std::uint64_t a = 1664525;
static constexpr std::uint64_t c = 1013904223;

RandomNumberGenerator::RandomNumberGenerator() {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
    constexpr std::int64_t ticksFromYear1 = 621355968000000000;
    const auto now = std::chrono::system_clock::now();
    const std::time_t seconds = std::chrono::system_clock::to_time_t(now);
    std::tm local{};
    localtime_r(&seconds, &local);
    const auto ticks =
        std::chrono::duration_cast<Ticks>(now.time_since_epoch()) + std::chrono::seconds(local.tm_gmtoff);
    // The remainder keeps the seed in the range of the draws, 0 to 4294967295.
    _last = (ticks.count() + ticksFromYear1) % m;
}

std::int64_t RandomNumberGenerator::Next() {
    // Unsigned, so that a large seed wraps; the remainder is signed.
    _last = static_cast<std::int64_t>(static_cast<std::uint64_t>(_last) * a + c) % m;
    return _last;
}

double RandomNumberGenerator::NextValue() {
    // Plain `Next` calls don't save the state, so `RevertValue` undoes them too.
    _tmp = _last;
    return static_cast<double>(Next()) / m;
}
