#pragma once

#include <cstdint>

/// How beautiful somebody's village is, the player's too: what all buildings in use and all land that lies
/// there count for.
std::uint32_t BeautyOf(std::uint32_t player);
