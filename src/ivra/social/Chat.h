#pragma once

#include <cstdint>

namespace chat {

/// One of the invented players says something to those in the village.
void TalkInVillage(std::uint32_t player);

}  // namespace chat
