#pragma once

#include <cstdint>

namespace ZORProtocol {

/// Which feasts there are: `OnGetActivityData`.
void Q_QueryActivity();
/// How far the player is in one: `OnGetActivityPlayerData`.
void Q_PlayerActivityData(std::int32_t activityKey);
/// Claims a step's reward: `OnUpdateActivityConditionData`.
void Q_FinishCondition(std::int32_t activityKey, std::int32_t conditionKey);

}  // namespace ZORProtocol
