#pragma once

#include <cstdint>
#include <optional>

/// Diamonds that end a wait of so many milliseconds, whatever is waited for.
inline std::uint32_t SpeedUpCost(std::uint64_t left) {
    constexpr std::uint64_t fiveMinutes = 5 * 60 * 1000;
    return static_cast<std::uint32_t>((left + fiveMinutes - 1) / fiveMinutes);
}

/// Cards that shorten a wait.
namespace speedcards {

/// What one is for: `SpeedingCardList.Type`.
enum Kind : std::int32_t { AnyWait, Product, Construction, Animals };

/// Uses them up and gives the milliseconds that they save. None, and nothing is used up, for cards that are
/// for something else or that the player hasn't.
std::optional<std::uint64_t> Use(std::int32_t item, std::int32_t count, Kind kind);

}  // namespace speedcards
