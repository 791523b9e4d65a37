#include "android/Tracking.h"

#include "engine/core/Log.h"
#include "engine/core/time/Arrivals.h"

namespace {

void LogEvent(std::string_view client, std::string_view event, const TrackedValues& values) {
    std::string keys;
    for (const auto& [key, value] : values)
        keys += (keys.empty() ? "" : ", ") + key;
    Log::Info("{}: {} ({})", client, event, keys);
}

}  // namespace

void Attribution::Start(const Settings& settings) {
    if (settings.isDebug) Log::Info("attribution: started for {}", settings.appId);
}

void Attribution::Track(std::string_view event, const TrackedValues& values) {
    LogEvent("attribution", event, values);
}

bool Analytics::IsAvailable() {
    return true;
}

void Analytics::Track(std::string_view event, const TrackedValues& values) {
    LogEvent("analytics", event, values);
}

void CrashReports::Start(Callback<void(std::string_view status)> started) {
    Arrivals::Post([=] {
        Log::Info("crash reports: started");
        started(available);
    });
}
