#pragma once

#include <cmath>

#include "protocol/BigMapGrid.h"

/// How far and how long caravans go, for the client and the game library alike. Single precision, so that
/// both come to the same second.
namespace TradeJourney {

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

}  // namespace TradeJourney
