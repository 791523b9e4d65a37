#pragma once

#include <cstdint>
#include <iterator>

/// Random numbers for looks and play, evenly spread. Nothing secret is made of them.
namespace Random {

/// The same seed gives the same numbers again.
void Seed(std::uint64_t seed);

/// From `first` up to, but without, `end`; `first` when nothing lies between.
int Whole(int first, int end);
float Range(float from, float to);
/// -1 or 1.
int Sign();
/// An entry of a list that isn't empty.
template <class List>
auto& Entry(List& list) {
    return *std::next(std::begin(list), Whole(0, static_cast<int>(std::size(list))));
}

}  // namespace Random
