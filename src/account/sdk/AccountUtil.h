#pragma once

#include <string>
#include <string_view>

#include "engine/core/life/Callback.h"
#include "sdk/modules/account/login/JUXLoginType.h"

namespace AccountUtil {
constexpr std::string_view GUEST = "设备";
constexpr std::string_view GOOGLE = "Google";
constexpr std::string_view FACEBOOK = "Facebook";
constexpr std::string_view JUX_ACCOUNT = "JUXAccount";
constexpr std::string_view GAMECENTER = "GameCenter";
constexpr std::string_view APPLE = "Apple Id";

/// What the player reads for a way to sign in.
std::string_view GetLoginTypeValue(JUX::JUXLoginType loginType);
/// That of the current session.
JUX::JUXLoginType ReadLastLoginType();
}  // namespace AccountUtil

namespace GameCenterUtil {
/// Fails in a later frame: this platform has no game centre.
void Login(Callback<void(const std::string& token)> success, Callback<void()> failed);
}  // namespace GameCenterUtil

/// Texts that must not get lost: each is written to the disk at once.
namespace PersistentUtil {
void Save(std::string_view key, std::string_view value);
std::string Read(std::string_view key, std::string_view defaultStr);
}  // namespace PersistentUtil
