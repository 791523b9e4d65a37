#pragma once

#include <cstdint>

namespace ZORProtocol {

/// All of them: `OnUpdateAchievenmentInfo` for each.
void Achievement_Q_GetAchievement();
/// Takes the reward of an achievement's next star: `OnUpdateAchievenmentInfo`.
void Achievement_Q_GetAchievementReward(std::int32_t achievementId);

}  // namespace ZORProtocol
