#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "data/resources/ResTypes.h"

/// What rows of `RewardList` give, by any key.
namespace rewards {

struct Entry {
    eRewardType type{};
    std::int32_t id = 0, count = 0;
};
/// None for a missing row.
std::vector<Entry> Of(std::int32_t list);

/// Whether the things among it fit beside what the player has.
bool HaveRoom(std::int32_t list);
bool HaveRoom(std::span<const Entry> entries);
/// All of it; the client is told.
void Give(std::int32_t list);
void Give(std::span<const Entry> entries);

}  // namespace rewards
