#include "ivra/time/ServerTime.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <fstream>

#include "ivra/core/Library.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"

namespace servertime {
namespace {

/// The device's clock. Once that was ahead, this one goes on from there when it is set right again: what
/// began meanwhile would take as much longer.
std::uint64_t RealTime() {
    using namespace std::chrono;
    static nanoseconds ahead = nanoseconds::min();  // of the one that nobody sets
    const nanoseconds device = system_clock::now().time_since_epoch();
    const nanoseconds steady = steady_clock::now().time_since_epoch();
    ahead = std::max(ahead, device - steady);
    return duration_cast<milliseconds>(steady + ahead).count();
}

std::int32_t DeviceZone() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return static_cast<std::int32_t>(local.tm_gmtoff);
}

/// Seconds. Each account keeps that of its beginning: its days are those of one place, and no wait changes
/// with summer time or on a journey.
std::int32_t zone = DeviceZone();
std::uint64_t putBack = 0;

const state::Part keptClock(
    "clock",
    [] {
        return Json{{"zone", zone}, {"written", Now()}};
    },
    [](const Json& json) {
        zone = DeviceZone();
        std::uint64_t written = 0;
        FromJson(json, "zone", zone);
        FromJson(json, "written", written);
        const std::uint64_t now = Now();
        putBack = std::max(written, now) - now;
    },
    true);

/// How far a script has put the clock ahead of the real one, for all players and after a restart too.
std::filesystem::path DaysFile() {
    return state::Folder() / "days-ahead";
}
std::uint64_t& DaysAhead() {
    static std::uint64_t days = [] {
        std::uint64_t written = 0;
        std::ifstream(DaysFile()) >> written;
        return written;
    }();
    return days;
}

const Command setDay("day", [](const Words& words) {
    DaysAhead() = static_cast<std::uint64_t>(std::max(NumberAt(words, 1), 0));
    if (!(std::ofstream(DaysFile()) << DaysAhead()).flush())
        library::Write(library::LogLevel::Error, "can't write " + DaysFile().string());
});

}  // namespace

std::uint64_t Utc() {
    static const std::uint64_t start = RealTime() - static_cast<std::uint64_t>(library::Seconds() * 1000);
    const std::uint64_t played = start + static_cast<std::uint64_t>(library::Seconds() * 1000);
    // Where frames take no time, as in tests, a wait is as long as its frames, however busy the machine is.
    static const bool followsDevice = std::getenv("IVRA_FOLLOWS_CLOCK");
    return (followsDevice ? std::max(RealTime(), played) : played) + DaysAhead() * day;
}

std::uint64_t Now() {
    return Utc() + static_cast<std::uint64_t>(std::int64_t{zone} * 1000);
}

std::uint64_t PutBack() {
    return putBack;
}

std::uint64_t Today() {
    return Now() / day * day;
}

std::int32_t Zone() {
    return zone / 3600;
}

}  // namespace servertime
