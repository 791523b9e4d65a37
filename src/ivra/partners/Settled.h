#pragma once

#include <cstdint>

/// Who of the player's partners has settled in the village.
namespace settled {

bool Is(std::int32_t partner);
/// Nothing happens when it hasn't.
void Leave(std::int32_t partner);

}  // namespace settled
