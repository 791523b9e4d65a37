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
void Start(const std::string& developerKey, const std::string& appId, const std::string& customer);
void Track(std::string_view event, const TrackedValues& values);
}  // namespace Attribution

namespace Analytics {
bool IsAvailable();
void Track(std::string_view event, const TrackedValues& values);
}  // namespace Analytics

namespace CrashReports {
/// Says later whether reports can be sent.
void Start(Callback<void(bool available)> started);
}  // namespace CrashReports
