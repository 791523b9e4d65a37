#pragma once

#include "native/Packed.h"

namespace Protocol::Outer::VipInfo {

/// Times are the server's, in seconds.
struct N_Information {
    std::uint32_t vip = 0;  // level
    std::uint32_t vipPoint = 0;
    std::uint32_t contLoginDay = 0;
    std::uint64_t contLoginCheckTime = 0;
    std::uint64_t hasBuyStatus = 0;           // a bit for each level whose gift was bought
    std::uint64_t canRewardVipPointTime = 0;  // from then on today's points can be taken
    std::uint64_t canRewardDailyTime = 0;     // from then on the daily gift can
    std::uint32_t notifyType = 0;             // 2: today's points were granted; 4: a gift was bought
};
static_assert(PackedSize<N_Information> == 48);

}  // namespace Protocol::Outer::VipInfo
