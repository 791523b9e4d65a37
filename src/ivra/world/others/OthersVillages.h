#pragma once

#include <cstdint>
#include <vector>

#include "ivra/world/Land.h"

/// How the invented players have laid their villages: one of four ways, with what their level has opened.
namespace others {

/// Land by slot; bare land lies elsewhere.
std::vector<land::Block> LandOf(std::uint32_t owner);
std::vector<UpdateBuilding> BuildingsOf(std::uint32_t owner);

/// Their numbers are below those of the player's own.
inline constexpr std::uint64_t firstBuilding = 2, lastBuilding = 999;

/// Whoever owns the village where the player is has worked on the farm since the day before: there is
/// something to do for a guest.
void LayPlots();

}  // namespace others
