#pragma once

#include <cstdint>

/// What rows of `RewardList` give, by any key.
namespace rewards {

/// Whether the things among it fit beside what the player has.
bool HaveRoom(std::int32_t list);
/// All of it; the client is told. A missing row gives nothing.
void Give(std::int32_t list);

}  // namespace rewards
