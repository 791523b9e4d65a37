#pragma once

#include <string>
#include <utility>

#include "sdk/modules/account/login/JUXLoginType.h"

namespace JUX {

/// What a platform gave the player to prove who they are.
class JUXThirdPartyAuthorizationProfile {
public:
    JUXThirdPartyAuthorizationProfile() = default;
    JUXThirdPartyAuthorizationProfile(JUXLoginType platform, std::string token)
        : platform(platform), token(std::move(token)) {}
    virtual ~JUXThirdPartyAuthorizationProfile() = default;

    /// The form in which the account service takes it.
    virtual std::string ToJSON() const;

    JUXLoginType GetPlatform() const { return platform; }
    void SetPlatform(JUXLoginType type) { platform = type; }
    const std::string& GetToken() const { return token; }
    void SetToken(std::string text) { token = std::move(text); }

private:
    JUXLoginType platform = JUXLoginType::None;
    std::string token;
};

enum class JUXGoogleAccountTokenType { IdToken, AccessToken };

class JUXGoogleAccountAuthenticationProfile : public JUXThirdPartyAuthorizationProfile {
public:
    JUXGoogleAccountAuthenticationProfile() { SetPlatform(JUXLoginType::GooglePlus); }

    std::string ToJSON() const override;
    /// Empty for a value that is none.
    static std::string GetTokenTypeName(JUXGoogleAccountTokenType type);
    void SetTokenType(JUXGoogleAccountTokenType type) { tokenType = type; }

private:
    JUXGoogleAccountTokenType tokenType = JUXGoogleAccountTokenType::IdToken;
};

struct JUXGameCenterAccountAuthenticationProfile : JUXThirdPartyAuthorizationProfile {
    JUXGameCenterAccountAuthenticationProfile() { SetPlatform(JUXLoginType::GameCenter); }

    std::string ToJSON() const override { return GetToken(); }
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
