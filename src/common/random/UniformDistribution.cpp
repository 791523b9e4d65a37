/*
 * Builds point sets in the unit square. Hammersley points pair an even step in x with the reversed
 * bits of the index in y. Sunflower points turn by a fixed angle while their radius grows, and the
 * disc is then scaled into the square.
 */
#include "common/random/UniformDistribution.h"

#include <algorithm>
#include <cmath>

namespace UniformDistribution {

float RadicalInverse_Vdc(std::uint32_t bits) {
    std::uint32_t reversed = 0;
    // All 32 turns are needed to bring the lowest bit to the top: 1 gives 0.5, 2 gives 0.25, 3
    // gives 0.75.
    for (int i = 0; i < 32; ++i, bits >>= 1)
        reversed = reversed << 1 | (bits & 1);
    return static_cast<float>(reversed / 4294967296.0);
}

Vector2 Hammersley2D(std::uint32_t i, std::uint32_t n) {
    return {static_cast<float>(i) / static_cast<float>(n), RadicalInverse_Vdc(i)};
}

std::vector<Vector2> Hammersley(int n) {
    std::vector<Vector2> points;
    for (int i = 0; i < n; ++i)
        points.push_back(Hammersley2D(i, n));
    return points;
}

float Radius(int k, int n, int b) {
    // With n = 9 and b = 3, points 7 to 9 lie on the rim, and point 6 at sqrt(5.5 / 7), about
    // 0.89.
    if (k > n - b) return 1;
    return std::sqrt(static_cast<float>(k) - 0.5f) / std::sqrt(static_cast<float>(n - (b + 1) / 2));
}

std::vector<Vector2> Sunflower(int n, float alpha) {
    constexpr float fullTurn = 6.2831855f;
    constexpr float goldenSquare = 2.6180341f;
    if (n <= 0) return {};
    const int onRim = static_cast<int>(std::nearbyint(std::sqrt(static_cast<float>(n)) * alpha));
    std::vector<Vector2> points;
    float largest = 0;
    for (int k = 1; k <= n; ++k) {
        const float radius = Radius(k, n, onRim);
        const float angle = static_cast<float>(k) * fullTurn / goldenSquare;
        points.emplace_back(radius * std::cos(angle), radius * std::sin(angle));
        largest = std::max(largest, radius);
    }
    // Dividing by the largest radius gives -1 to 1, which the half moves to 0 to 1.
    for (Vector2& point : points)
        point = point / largest * 0.5f + 0.5f;
    return points;
}

}  // namespace UniformDistribution
