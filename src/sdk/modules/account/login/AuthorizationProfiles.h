#pragma once

#include <string>

#include "sdk/modules/account/login/JUXLoginType.h"

namespace JUX {

/// What a platform gave the player to prove who they are.
struct JUXThirdPartyAuthorizationProfile {
    JUXThirdPartyAuthorizationProfile() = default;
    JUXThirdPartyAuthorizationProfile(JUXLoginType platform, std::string token)
        : platform(platform), token(std::move(token)) {}
    virtual ~JUXThirdPartyAuthorizationProfile() = default;

    /// The form in which the account service takes it.
    virtual std::string ToJSON() const;

    JUXLoginType platform = JUXLoginType::None;
    std::string token;
};

enum class JUXGoogleAccountTokenType { IdToken, AccessToken };

struct JUXGoogleAccountAuthenticationProfile : JUXThirdPartyAuthorizationProfile {
    JUXGoogleAccountAuthenticationProfile() { platform = JUXLoginType::GooglePlus; }

    std::string ToJSON() const override;
    /// Empty for a value that is none.
    static std::string GetTokenTypeName(JUXGoogleAccountTokenType type);

    JUXGoogleAccountTokenType tokenType = JUXGoogleAccountTokenType::IdToken;
};

struct JUXGameCenterAccountAuthenticationProfile : JUXThirdPartyAuthorizationProfile {
    JUXGameCenterAccountAuthenticationProfile() { platform = JUXLoginType::GameCenter; }

    std::string ToJSON() const override { return token; }
};

struct JUXAppleAccountAuthorizationProfile : JUXThirdPartyAuthorizationProfile {
    std::string ToJSON() const override;

    std::string idToken;
    std::string authCode;
    std::string username;
    std::string email;
    std::string clientId;
};

}  // namespace JUX
