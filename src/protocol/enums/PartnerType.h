#pragma once

#include <cstdint>

/// The kinds of partners; each has a table of its own.
enum class PartnerType : std::int32_t { Npc, Ride, Pet };
