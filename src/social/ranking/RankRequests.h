#pragma once

#include <cstdint>

#include "protocol/enums/SocialEnums.h"

namespace ZORProtocol {

/// Some rows of a leaderboard, from a rank on that counts from 1: the whole list from now on, or a part
/// beside it (`RankManager`).
void Request_Q_QueryRank(eRankType type, std::uint32_t rankBegin, std::uint32_t getSize, bool updatelist);
/// A player's totals: `OnGetTargetRankInfo`.
void Request_Q_QueryRankInfo(std::uint32_t targetID);
/// The player's own rank: `OnGetSelfRankData`.
void Request_Q_QuerySelfRank(eRankType type);

}  // namespace ZORProtocol
