#pragma once

#include <cstdint>

/// Lands of the big map: groups of areas, which the player opens step by step. The same in every region.
namespace lands {

/// That of a cell, 0 for none.
std::int32_t Of(std::uint32_t cell);
bool IsOpen(std::int32_t land);

}  // namespace lands
