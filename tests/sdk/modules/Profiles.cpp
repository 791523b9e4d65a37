/*
 * Checks the exact texts in which login profiles hand over their tokens, how a binding is read
 * from JSON, and the names of the login types. The functions are called directly, without a
 * service or a session.
 */
#include <gtest/gtest.h>

#include "engine/system/Json.h"
#include "sdk/modules/account/JUXUserProfile.h"
#include "sdk/modules/account/login/AuthorizationProfiles.h"

namespace JUX {
namespace {

TEST(AccountProfiles, GiveTheirTokensAsTheServiceReadsThem) {
    // Quotes and backslashes in a token must be escaped, or they would break the JSON.
    EXPECT_EQ(JUXThirdPartyAuthorizationProfile(JUXLoginType::Facebook, "a\"b\\").ToJSON(),
              R"({"token":"a\"b\\"})");
    JUXGoogleAccountAuthenticationProfile google;
    google.SetToken("t");
    EXPECT_EQ(google.ToJSON(), R"({"token":"t","token_type":"id_token"})");
    google.SetTokenType(JUXGoogleAccountTokenType::AccessToken);
    EXPECT_EQ(google.ToJSON(), R"({"token":"t","token_type":"access_token"})");
    // This token is JSON already and is passed on unchanged, not wrapped in a field.
    JUXGameCenterAccountAuthenticationProfile gameCenter;
    gameCenter.SetToken("{}");
    EXPECT_EQ(gameCenter.ToJSON(), "{}");
    JUXAppleAccountAuthorizationProfile apple;
    apple.idToken = "i";
    // Fields that were not set are still written, as empty texts.
    EXPECT_EQ(apple.ToJSON(), R"({"id_token":"i","code":"","name":"","email":"","client_id":""})");
}

TEST(AccountProfiles, ABindingMayLackKeyAndLabel) {
    // A null key becomes an empty text and an empty label no name at all. Leaving both fields out
    // is an error, as the last check shows.
    const auto binding = JUXUserBindingProfile::Read({{"type", "guest"}, {"key", nullptr}, {"label", ""}});
    EXPECT_EQ(binding.type, JUXLoginType::Guest);
    EXPECT_EQ(binding.key, "");
    EXPECT_FALSE(binding.displayName);
    EXPECT_THROW(JUXUserBindingProfile::Read({{"type", "guest"}}), std::exception);
}

TEST(AccountProfiles, TypesHaveNames) {
    using namespace JUXLoginTypeHelper;
    // Each number from 0 to 12 must survive the way to its name and back. Outside that range the
    // name is "none", and names are case-sensitive, so "Guest" isn't recognised.
    for (int type = 0; type <= 12; ++type)
        EXPECT_EQ(static_cast<int>(GetLoginType(GetLoginTypeName(static_cast<JUXLoginType>(type)))), type);
    EXPECT_EQ(GetLoginTypeName(static_cast<JUXLoginType>(13)), "none");
    EXPECT_EQ(GetLoginType("Guest"), JUXLoginType::None);
    EXPECT_EQ(GetLoginType("applegamecenter"), JUXLoginType::GameCenter);
}

}  // namespace
}  // namespace JUX
