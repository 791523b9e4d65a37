#pragma once

#include <cstdint>

namespace ZORProtocol {

/// When the answer has come, `OnFriendShipPtChanged` is raised.
void Q_QueryFriendShipPt();
/// How often the player may still help that one: `OnHelpActionNumChange`.
void Q_QueryHelpActionNum(std::uint32_t target);

}  // namespace ZORProtocol
