/*
 * All draws come from one shared 64-bit Mersenne Twister, seeded by the system's random device on
 * first use and restarted at a known point by Seed.
 */
#include "engine/math/Random.h"

#include <random>

namespace Random {
namespace {
std::mt19937_64& Numbers() {
    static std::mt19937_64 numbers(std::random_device{}());
    return numbers;
}
}  // namespace

void Seed(std::uint64_t seed) {
    Numbers().seed(seed);
}

int Whole(int first, int end) {
    if (end <= first) return first;
    return std::uniform_int_distribution(first, end - 1)(Numbers());
}

float Range(float from, float to) {
    return from + (to - from) * std::uniform_real_distribution<float>(0, 1)(Numbers());
}

int Sign() {
    return Whole(0, 2) * 2 - 1;
}

}  // namespace Random
