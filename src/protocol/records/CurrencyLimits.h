#pragma once

#include <array>
#include <cstdint>

/// The most that a player may hold, in the order of `eCurrencyType`; below 0 for what no item gives.
inline constexpr std::array<std::int64_t, 9> currencyLimits = {
    100'000'000, 1'000'000, 1'000'000, 100, 1'000'000, 1'000'000'000, 1'000'000'000, 1'000'000'000, -1};
