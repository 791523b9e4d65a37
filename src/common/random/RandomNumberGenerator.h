#pragma once

#include <cstdint>

/// The same numbers from the same seed, and the last draw can be taken back.
class RandomNumberGenerator {
public:
    /// Seeded by the clock.
    RandomNumberGenerator();
    explicit RandomNumberGenerator(std::int64_t seed) : _last(seed) {}

    /// 0 to 4294967295.
    std::int64_t Next();
    /// 0 to below `maxValue`, which is positive.
    std::int64_t Next(std::int64_t maxValue) { return Next() % maxValue; }
    /// 0 to below 1.
    double NextValue();
    /// Back to before the last `NextValue`, with all that was drawn since.
    void RevertValue() { _last = _tmp; }

private:
    std::int64_t _last;
    std::int64_t _tmp = 0;
};
