#include "ivra/time/ServerTime.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "ivra/core/Library.h"

namespace servertime {
namespace {

std::uint64_t RealTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

/// Seconds; that of the start holds, so that the clock never jumps.
long ZoneOffset() {
    static const long offset = [] {
        const std::time_t now = std::time(nullptr);
        std::tm local{};
        localtime_r(&now, &local);
        return local.tm_gmtoff;
    }();
    return offset;
}

}  // namespace

std::uint64_t Utc() {
    static const std::uint64_t start = RealTime() - static_cast<std::uint64_t>(library::Seconds() * 1000);
    return std::max(RealTime(), start + static_cast<std::uint64_t>(library::Seconds() * 1000));
}

std::uint64_t Now() {
    return Utc() + ZoneOffset() * 1000;
}

std::uint64_t Today() {
    return Now() / day * day;
}

std::int32_t Zone() {
    return static_cast<std::int32_t>(ZoneOffset() / 3600);
}

}  // namespace servertime
