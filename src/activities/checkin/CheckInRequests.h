#pragma once

#include <cstdint>

// Each answer is told by `OnGetPersonalCheckIn` or `OnGetDailyCheckIn`.
namespace ZORProtocol {

void Q_PersonalData();
void Q_PersonalCheckIn();
/// The gift of a day that was missed.
void Q_PersonalMakeUp(std::uint32_t MakeUpPosition);
void Q_DailyData();
void Q_DailyCheckIn();

}  // namespace ZORProtocol
