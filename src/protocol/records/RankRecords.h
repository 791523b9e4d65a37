#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

namespace Protocol::Outer::Rank {

/// Another player's totals.
struct A_QueryRankInfo_Result {
    eErrorId Result{};
    std::uint32_t TargetId = 0;
    std::uint32_t LikePushNum = 0;
    std::uint32_t PlayPoint = 0;
    std::uint32_t DecorativePoint = 0;
};
static_assert(PackedSize<A_QueryRankInfo_Result> == 20);

}  // namespace Protocol::Outer::Rank
