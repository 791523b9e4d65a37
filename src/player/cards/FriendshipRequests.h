#pragma once

#include <cstdint>

namespace ZORProtocol {

/// When the answer has come, `OnFriendShipPtChanged` is raised.
void Q_QueryFriendShipPt();
/// How often the player may still help that one: `OnHelpActionNumChange`.
void Q_QueryHelpActionNum(std::uint32_t target);

// Likes, given one after the other

/// The player's own record: `OnLikePushChanged`.
void Q_QueryLikePush();
void Q_LikePushPlayer(std::uint32_t playerID);
/// The next one that waits, or the record when none does.
void Q_LikePushPlayer();
/// How many likes that player has: `OnTotalLikePushNumChange`.
void Q_QueryTotalLikePushNum(std::uint32_t playerID);

}  // namespace ZORProtocol
