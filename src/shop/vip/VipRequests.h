#pragma once

namespace ZORProtocol {

void Vip_Q_Information();
/// Takes what there is for nothing: today's points, and the daily gift of the player's level.
void Vip_Q_RewardVipPoint();
void Vip_Q_RewardDaily();

}  // namespace ZORProtocol
