#pragma once

#include <cstdint>

#include "protocol/ErrorId.h"

/// Stations at which the player's caravans may rest for a while.
namespace trade {

/// Until when the player has a place there, in seconds; 0 for none.
std::uint64_t PlaceUntil(std::uint32_t cell);

/// Sees to it that there is one: it costs nothing while it runs. The way there by air does, each time.
Protocol::eErrorId TakePlace(std::uint32_t cell, bool byAir);
/// How often a caravan can still fly today.
std::uint8_t FlightsLeft();

}  // namespace trade
