/*
 * Passes usage events on to two services behind one interface. `ADTracker::Init` creates the
 * clients at its first call and initialises them at each call; `Track` hands every event to both,
 * and does nothing while the list is empty.
 */
#include "account/sdk/ADTracker.h"

#include "engine/core/Log.h"
#include "sdk/core/framework/configuration/Deployment.h"

void AppsFlyerTracker::Init(const std::string& customerInfo) {
    Attribution::Start({.developerKey = JUX::Deployment::Text("attribution.developer_key"),
                        .appId = JUX::Deployment::Text("attribution.app_id"),
                        .customerUserId = customerInfo,
                        .callbackObject = "AppsFlyerTrackerCallbacks",
                        .isDebug = true});
}
void AppsFlyerTracker::Track(const std::string& name, const TrackedValues& extraInfos) {
    Attribution::Track(name, extraInfos);
}

void FirebaseTracker::Init(const std::string&) {
    // Asked only here: `Track` relies on this answer until the next `Init`.
    isAvailable = Analytics::IsAvailable();
}
void FirebaseTracker::Track(const std::string& name, const TrackedValues& extraInfos) {
    if (!isAvailable) return Log::Error("请检测手机上的谷歌服务是否正常。");
    TrackInternal(name, extraInfos);
}
void FirebaseTracker::TrackInternal(const std::string& name, const TrackedValues& extraInfos) {
    // The doubled braces print as single ones around the name, so an event "login" is logged as
    // {login}.
    Log::Info("<color=#0000FFFF>FirebaseAnalytics:{{{}}}</color>", name);
    Analytics::Track(name, extraInfos);
}

void ADTracker::Init(const std::string& customerInfo) {
    // Without this check a second `Init` would add another pair of clients, and each event would
    // be sent twice.
    if (trackers.empty()) {
        trackers.push_back(std::make_unique<AppsFlyerTracker>());
        trackers.push_back(std::make_unique<FirebaseTracker>());
    }
    for (const auto& tracker : trackers)
        tracker->Init(customerInfo);
}
void ADTracker::Track(const std::string& name, const TrackedValues& extraInfos) const {
    for (const auto& tracker : trackers)
        tracker->Track(name, extraInfos);
}
