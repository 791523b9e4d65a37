#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "protocol/BigMapGrid.h"

/// How far and how long caravans go, for the client and the game library alike. Single precision, so that
/// both come to the same second.
namespace TradeRules {

/// In cells, straight over the ground.
inline float Distance(float fromX, float fromZ, float toX, float toZ) {
    const double x = fromX - toX, z = fromZ - toZ;
    return static_cast<float>(std::sqrt(x * x + z * z));
}
inline float Distance(std::uint32_t fromGrid, std::uint32_t toGrid) {
    using namespace BigMapGrid;
    return Distance(static_cast<float>(XOf(fromGrid)), static_cast<float>(ZOf(fromGrid)),
                    static_cast<float>(XOf(toGrid)), static_cast<float>(ZOf(toGrid)));
}

/// What else decides about the time. Tables have the slow-downs in thousandths.
struct Conditions {
    float perCell = 0;                      // seconds for a cell at speed 1
    float weatherSlows = 0, landSlows = 0;  // a share of the time each
    float atLeast = 0;                      // seconds that each journey takes beside that
};
/// Seconds, for a speed above 0.
inline float Seconds(float distance, float speed, const Conditions& conditions) {
    return (conditions.weatherSlows + 1 + conditions.landSlows) * ((conditions.perCell * distance) / speed) +
           conditions.atLeast;
}

/// A ride's speed or distance with the player's bonus, up to a limit; both in thousandths.
inline float WithBonus(std::int32_t number, std::int32_t bonus, std::int32_t most) {
    return static_cast<float>(number) * (1 + static_cast<float>(std::min(bonus, most)) / 1000);
}

/// How much more, or less, a market gives than the table says. Prices are in percent.
inline std::int32_t Swing(std::int32_t count, std::uint32_t prices) {
    return static_cast<std::int32_t>(static_cast<float>(count) * ((static_cast<float>(prices) - 100) / 100));
}

}  // namespace TradeRules
