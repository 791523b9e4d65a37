#pragma once

#include <cstdint>

/// The game's year: four seasons of a few short days each.
namespace calendar {

enum Moment : std::int32_t { Dawn, Day, Dusk, Night };
enum Season : std::int32_t { Spring, Summer, Fall, Winter };

struct Date {
    std::int64_t day = 0;  // since the player's first year began
    std::int32_t moment = Dawn;
    float momentDone = 0;  // 0 to 1
    std::int32_t season = Spring;
    float seasonDone = 0;
    std::uint64_t toNextDay = 0;  // milliseconds
};
Date At(std::uint64_t serverTime);

/// The season of a day, by its number.
Season SeasonOf(std::int64_t day);

constexpr std::uint64_t dayLength = 24 * 60 * 1000;  // milliseconds

}  // namespace calendar
