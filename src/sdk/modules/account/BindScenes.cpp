#include "sdk/modules/account/BindScenes.h"

#include "sdk/modules/account/JUXAccountManagementGuideline.h"

namespace JUX {
namespace {

/// Binds it to the session that the game's proxy names, and adds it to the player's profile.
void BindTo(const JUXThirdPartyAuthorizationProfile& profile,
            const JUXThirdPartyAccountBindDelegate& callback) {
    JUXAccountManagementGuideline* guideline = JUXAccountManagementGuideline::SharedInstance().get();
    const SessionPointer session = guideline->GetCompactProxy().GetJUXSession();
    if (!session) return callback(JUXError::Instantiated("111410", "10", 5001), "");
    const auto bound = [=](const JUXError& error, const std::string& juxId,
                           const std::optional<JUXUserBindingProfile>& binding) {
        // The profile is another account's when one has signed in since.
        if (session == guideline->GetCompactProxy().GetJUXSession())
            guideline->AddUserBindingProfile(binding);
        callback(error, juxId);
    };
    session->BindToThirdPartyAccount(profile, {guideline, bound});
}

}  // namespace

void JUXThirdPartyAccountBindingScene::Bind(const JUXThirdPartyAuthorizationProfile& profile,
                                            JUXThirdPartyAccountBindDelegate callback) const {
    BindTo(profile, callback);
}

JUXAccountBindingScene& JUXAccountBindingScene::SetBehavior(JUXAccountLoginBehavior behavior) {
    manager.SetBehavior(behavior);
    return *this;
}

void JUXAccountBindingScene::Bind(JUXAccountBindingDelegate callback) {
    const auto signedIn = [=](const JUXError& error, const std::optional<JUXAccountTokenResult>& result) {
        if (error.IsOccurred()) return callback(error, "");
        BindTo({JUXLoginType::JUXAccount, result->GetToken()}, callback);
    };
    manager.Login(JUXAccountLoginManagerHelper::bindingRequestCode,
                  {JUXAccountManagementGuideline::SharedInstance().get(), signedIn});
}

void JUXAppleBindingScene::Bind(JUXAppleBindingDelegate callback) const {
    const auto signedIn = [=](const JUXError& error, const std::optional<JUXAppleTokenResult>& result) {
        if (error.IsOccurred()) return callback(error, "");
        JUXAppleAccountAuthorizationProfile profile = *result;
        profile.SetPlatform(JUXLoginType::Apple);
        BindTo(profile, callback);
    };
    JUXAppleLoginManager::Login(configuration,
                                {JUXAccountManagementGuideline::SharedInstance().get(), signedIn});
}

}  // namespace JUX
