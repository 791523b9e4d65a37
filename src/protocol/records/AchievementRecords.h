#pragma once

#include "native/Packed.h"
#include "protocol/Constant.h"

namespace Protocol::Data {

/// How far the player is in an achievement: a row of `AchievementList`.
struct AchievementInfo {
    std::uint32_t nId = 0;
    std::uint32_t nCount = 0;
    std::uint32_t nTime = 0;
    std::uint16_t nRewardInfo = 0;  // a bit for each star whose reward was taken
};
static_assert(PackedSize<AchievementInfo> == 14);

}  // namespace Protocol::Data

namespace Protocol::Outer::Achievement {

struct A_GetAchievementInfo {
    std::array<Data::AchievementInfo, Constant::MaxSendAchievementCount> info{};
    std::uint32_t nSendCount = 0;  // so many of them, from the first on
    std::uint16_t nTag = 0;        // 1: the last part

    void Reset() { *this = {}; }
};
static_assert(PackedSize<A_GetAchievementInfo> == 986);

}  // namespace Protocol::Outer::Achievement
