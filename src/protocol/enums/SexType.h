#pragma once

#include <cstdint>

/// Of a player's character, as looks and cards state it.
enum class eSexType : std::uint32_t { None, Man, Woman };
