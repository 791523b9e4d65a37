/*
 * Small helpers around signing in: names for the login types, the type of the current session, and
 * texts kept in the settings.
 */
#include "account/sdk/AccountUtil.h"

#include "engine/core/time/Arrivals.h"
#include "engine/system/Settings.h"
#include "sdk/modules/account/JUXSession.h"

using JUX::JUXLoginType;

// `None` and other types without a case of their own read as the guest's text.
std::string_view AccountUtil::GetLoginTypeValue(JUXLoginType loginType) {
    switch (loginType) {
        case JUXLoginType::GooglePlus:
            return GOOGLE;
        case JUXLoginType::GameCenter:
            return GAMECENTER;
        case JUXLoginType::Facebook:
            return FACEBOOK;
        case JUXLoginType::JUXAccount:
            return "JUX通行证";
        case JUXLoginType::Apple:
            return APPLE;
        default:
            return GUEST;
    }
}

JUXLoginType AccountUtil::ReadLastLoginType() {
    const auto& session = JUX::JUXSession::CurrentSession();
    return session ? session->GetLoginType() : JUXLoginType::None;
}

void GameCenterUtil::Login(Callback<void(const std::string& token)>, Callback<void()> failed) {
    // Posted, so that the caller's own code finishes before `failed` runs. The lambda holds a copy
    // of the callback, which outlives this call.
    Arrivals::Post([=] { failed(); });
}

void PersistentUtil::Save(std::string_view key, std::string_view value) {
    Settings::SetText(key, value);
    Settings::Write();
}
std::string PersistentUtil::Read(std::string_view key, std::string_view defaultStr) {
    return Settings::GetText(key, defaultStr);
}
