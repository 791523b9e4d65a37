#pragma once

#include <cstdint>
#include <ctime>

/// Times are whole Unix seconds; days are those of the device's time zone.
namespace JUX::DateTimeHelper {

std::int64_t GetNowTimeStamp();
std::tm GetDateTimeFromTimeStamp(std::int64_t seconds);

/// Whether now lies on the day after `past`. The day's very last second doesn't count.
bool IsMorrow(std::int64_t past);
/// Whether a new calendar day has begun since `past`. With the clock set back over a month's or year's end,
/// this waits for the date to come round.
bool DoesExceedOneNaturalDay(std::int64_t past);

/// Date and time five hours behind UTC, without daylight saving.
std::tm ConvertToESTDateTime(std::int64_t seconds);

}  // namespace JUX::DateTimeHelper
