#pragma once

#include <cstdint>
#include <optional>

struct ActivityList;

/// The feasts come back every two weeks, counted from the player's first day.
namespace feasts {

/// How far the player is in one, of the newest round that they have seen.
struct Progress {
    std::uint64_t begin = 0;  // when that round was announced; 0: never
    std::uint32_t score = 0;
    std::uint32_t claimed = 0;   // a bit for each step
    std::uint32_t hasPrize = 0;  // 1: the race is over for the player
};
Progress& Of(const ActivityList& feast);

/// When that round begins and ends, by the server's clock in milliseconds.
struct Span {
    std::uint64_t start = 0, end = 0;
};
Span SpanOf(const ActivityList& feast);

}  // namespace feasts
