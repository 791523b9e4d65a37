#pragma once

#include <cstdint>

namespace ZORProtocol {

/// Takes the reward of an achievement's next star: `OnUpdateAchievenmentInfo`.
void Achievement_Q_GetAchievementReward(std::int32_t achievementId);

}  // namespace ZORProtocol
