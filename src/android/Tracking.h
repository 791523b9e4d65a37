#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/life/Callback.h"

// The clients that tell the makers how the game is used. On Linux nothing leaves the machine: a log line
// names the event and its keys, never the values, which may name the player or the device.

using TrackedValues = std::vector<std::pair<std::string, std::string>>;

/// Where an installation came from.
namespace Attribution {
struct Settings {
    std::string developerKey;
    std::string appId;
    std::string customerUserId;
    std::string callbackObject;  // in the scene, which the client would tell of its answers
    bool isDebug = false;        // it logs what it does
};
void Start(const Settings& settings);
void Track(std::string_view event, const TrackedValues& values);
}  // namespace Attribution

namespace Analytics {
bool IsAvailable();
void Track(std::string_view event, const TrackedValues& values);
}  // namespace Analytics

namespace CrashReports {
constexpr std::string_view available = "Available";
/// Says later how it stands with what they need; anything but `available` leaves them off.
void Start(Callback<void(std::string_view status)> started);
}  // namespace CrashReports
