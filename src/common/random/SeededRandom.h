#pragma once

#include <array>
#include <cstdint>

/// Numbers that follow from a seed, the same on every client and in every version: subtractive numbers after
/// Knuth.
class SeededRandom {
public:
    explicit SeededRandom(std::int32_t seed);
    /// From 0 up to, but without, `end`.
    std::int32_t Next(std::int32_t end);

private:
    std::array<std::int32_t, 56> _numbers{};  // the first isn't used
    std::size_t _first = 0, _second = 21;
};
