/*
 * Fills a table of 55 numbers from the seed, then draws by subtracting one entry from another.
 * Each result is written back, so it feeds later draws.
 */
#include "common/random/SeededRandom.h"

#include <cstdlib>
#include <limits>

static constexpr std::int32_t largest = std::numeric_limits<std::int32_t>::max();

/// What would lie below 0 goes on from the upper end. Some seeds begin with numbers so low that it runs over.
static std::int32_t Subtract(std::int32_t from, std::int32_t number) {
    const auto left =
        static_cast<std::int32_t>(static_cast<std::uint32_t>(from) - static_cast<std::uint32_t>(number));
    return left < 0 ? left + largest : left;
}

SeededRandom::SeededRandom(std::int32_t seed) {
    constexpr std::int32_t start = 161803398;
    // The lowest integer has no positive counterpart, so `abs` would overflow. Seeds 5 and -5 give
    // the same numbers.
    std::int32_t last = start - (seed == std::numeric_limits<std::int32_t>::min() ? largest : std::abs(seed));
    std::int32_t next = 1;
    _numbers[55] = last;
    for (std::size_t i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so places 1 to 54 are each filled once: 21, 42, 8 and so on.
        const std::size_t place = 21 * i % 55;
        _numbers[place] = next;
        next = Subtract(last, next);
        last = _numbers[place];
    }
    for (int round = 0; round < 4; ++round)
        for (std::size_t i = 1; i < 56; ++i)
            _numbers[i] = Subtract(_numbers[i], _numbers[1 + (i + 30) % 55]);
}

std::int32_t SeededRandom::Next(std::int32_t end) {
    const auto follow = [](std::size_t& index) { index = index % 55 + 1; };
    follow(_first);
    follow(_second);
    std::int32_t& number = _numbers[_first];
    number = Subtract(number, _numbers[_second]);
    // Otherwise the quotient would be 1 and the result `end` itself.
    if (number == largest) --number;
    return static_cast<std::int32_t>(static_cast<double>(number) / largest * end);
}
