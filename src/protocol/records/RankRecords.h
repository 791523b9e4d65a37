/*
 * Plain records for leaderboards: a player's score, and an answer that puts an error code before
 * the totals of one player.
 */
#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

namespace Protocol::Outer::Rank {

/// A row of a leaderboard.
struct sRankData {
    std::uint32_t PlayerId = 0;
    std::uint32_t Score = 0;
};
static_assert(PackedSize<sRankData> == 8);

/// Another player's totals.
struct A_QueryRankInfo_Result {
    eErrorId Result{};
    std::uint32_t TargetId = 0;
    std::uint32_t LikePushNum = 0;
    std::uint32_t PlayPoint = 0;
    std::uint32_t DecorativePoint = 0;
};
// Five fields of 4 bytes, the error code included.
static_assert(PackedSize<A_QueryRankInfo_Result> == 20);

}  // namespace Protocol::Outer::Rank
