#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/SocialEnums.h"

namespace Protocol::Outer::Rank {

/// A row of a leaderboard.
struct sRankData {
    std::uint32_t PlayerId = 0;
    std::uint32_t Score = 0;
};
static_assert(PackedSize<sRankData> == 8);

struct Q_QueryRank {
    eRankType Type{};
    std::uint32_t Begin = 1;  // the first rank
    std::uint32_t Size = 0;
};
static_assert(PackedSize<Q_QueryRank> == 9);

/// Part of a leaderboard, as the game library hands it over.
struct A_QueryRank_Result {
    eErrorId Res{};
    eRankType Type{};
    std::uint32_t Begin = 0;
    NArray RankDatas;         // `sRankData`; null for none
    std::int32_t Finish = 0;  // 1 with the last part
};
static_assert(PackedSize<A_QueryRank_Result> == 29);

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
