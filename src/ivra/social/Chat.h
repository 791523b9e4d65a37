#pragma once

#include <cstdint>

namespace chat {

/// When one of the invented players says something to those in the village.
enum class Occasion { ComesBy, HasGuest, Leaves };
void TalkInVillage(std::uint32_t player, Occasion occasion);

}  // namespace chat
