#include "sdk/modules/account/login/AuthorizationProfiles.h"

#include "engine/system/Json.h"

namespace JUX {

std::string JUXThirdPartyAuthorizationProfile::ToJSON() const {
    return Json{{"token", GetToken()}}.dump();
}

std::string JUXGoogleAccountAuthenticationProfile::ToJSON() const {
    return Json{{"token", GetToken()}, {"token_type", GetTokenTypeName(tokenType)}}.dump();
}

std::string JUXGoogleAccountAuthenticationProfile::GetTokenTypeName(JUXGoogleAccountTokenType type) {
    switch (type) {
        case JUXGoogleAccountTokenType::IdToken:
            return "id_token";
        case JUXGoogleAccountTokenType::AccessToken:
            return "access_token";
    }
    return "";
}

std::string JUXAppleAccountAuthorizationProfile::ToJSON() const {
    return Json{{"id_token", idToken},
                {"code", authCode},
                {"name", username},
                {"email", email},
                {"client_id", clientId}}
        .dump();
}

}  // namespace JUX
