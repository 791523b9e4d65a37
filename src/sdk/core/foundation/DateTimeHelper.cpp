/*
 * Answers questions about calendar days by breaking Unix seconds into date fields, mostly in the
 * device's local time.
 */
#include "sdk/core/foundation/DateTimeHelper.h"

#include <chrono>

#include "engine/system/Device.h"

namespace JUX::DateTimeHelper {

std::int64_t GetNowTimeStamp() {
    using namespace std::chrono;
    return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}

std::tm GetDateTimeFromTimeStamp(std::int64_t seconds) {
    return Device::LocalTime(seconds);
}

bool IsMorrow(std::int64_t past) {
    const std::tm time = GetDateTimeFromTimeStamp(past);
    // At 10:00:00 local time 36000 seconds of the day are gone, so its last second is `past` +
    // 50399. The comparisons below then accept 00:00:00 to 23:59:58 of the next day.
    const std::int64_t endOfDay = past + 86399 - (time.tm_hour * 3600 + time.tm_min * 60 + time.tm_sec);
    const std::int64_t now = GetNowTimeStamp();
    return endOfDay < now && now < endOfDay + 86400;
}

bool DoesExceedOneNaturalDay(std::int64_t past) {
    const std::tm then = GetDateTimeFromTimeStamp(past);
    const std::tm now = GetDateTimeFromTimeStamp(GetNowTimeStamp());
    return then.tm_year < now.tm_year || then.tm_mon < now.tm_mon || then.tm_mday < now.tm_mday;
}

std::tm ConvertToESTDateTime(std::int64_t seconds) {
    // The shift comes first and the result is read as UTC: 18000 gives midnight on 1 January 1970.
    const std::time_t moved = seconds - 5 * 3600;
    std::tm date{};
    gmtime_r(&moved, &date);
    return date;
}

}  // namespace JUX::DateTimeHelper
