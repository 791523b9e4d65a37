#pragma once

#include <cstdint>

#include "protocol/enums/SocialEnums.h"

/// A leaderboard. Those made by hand, every fourth of the home country and the player are in it:
///
///     static const Ranking race(eRankType::Activity1, &PointsInRace);
struct Ranking {
    /// The player's score, too.
    using ScoreOf = std::uint32_t (*)(std::uint32_t player);
    Ranking(eRankType type, ScoreOf scoreOf);

    /// From 1 on; 0 for somebody who isn't in it.
    static std::uint32_t RankOf(eRankType type, std::uint32_t player);
};
