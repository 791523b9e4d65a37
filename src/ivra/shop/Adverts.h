#pragma once

#include <cstdint>
#include <functional>

#include "protocol/ErrorId.h"

struct AdSettingList;

/// Rewards for watching adverts, so often a day.
namespace adverts {

using Type = std::int32_t;  // row of `AdSettingList`

/// The player has watched one. `give` says why not, or gives the reward: then it counts.
Protocol::eErrorId Reward(Type type, const std::function<Protocol::eErrorId(const AdSettingList& row)>& give);

}  // namespace adverts
