#include "sdk/modules/account/login/LoginScenes.h"

#include "sdk/modules/account/JUXAccountManagementGuideline.h"

namespace JUX {
namespace {

const JUXLogin& Client() {
    return JUXAccountManagementGuideline::SharedInstance()->LoginClient();
}

/// Hands an answer on without its flag for assigned accounts.
JUXCheckAccountBindStateDelegate Short(const JUXGuestLoginCheckingDelegate& callback) {
    return {&Client(), [=](const JUXError& error, const std::string& juxId, bool hasBound, bool) {
                callback(error, hasBound, juxId);
            }};
}

/// Asks which account the candidate has.
template <class Context>
void Check(const Context& context,
           const Callback<void(const JUXError&, const std::optional<LoginCheckResult<Context>>&)>& callback) {
    const auto answered = [=](const JUXError& error, const std::string& juxId, bool hasBound, bool) {
        callback(error, LoginCheckResult<Context>{hasBound, juxId, context});
    };
    Client().CheckThirdPartyAccountHasBind(context.profile, {&Client(), answered});
}

}  // namespace

void JUXGuestLoginScene::CheckCandidate(JUXGuestLoginCheckingDelegate callback) const {
    Client().CheckDeviceHasBind(Short(callback));
}
void JUXGuestLoginScene::Login(JUXLoginDelegate callback) const {
    Client().LoginAsGuest(callback);
}
void JUXGuestLoginScene::CreateAndLogin(JUXLoginDelegate callback) const {
    Client().CreateAndLoginWithDevice(callback);
}

void JUXThirdPartyAccountLoginScene::CheckCandidate(const JUXThirdPartyAuthorizationProfile& profile,
                                                    JUXThirdPartyAccountLoginCheckDelegate callback) const {
    Client().CheckThirdPartyAccountHasBind(profile, Short(callback));
}
void JUXThirdPartyAccountLoginScene::Login(const JUXThirdPartyAuthorizationProfile& profile,
                                           JUXLoginDelegate callback) const {
    Client().LoginWithThirdPartyAccount(profile, callback);
}
void JUXThirdPartyAccountLoginScene::CreateAndLogin(const JUXThirdPartyAuthorizationProfile& profile,
                                                    JUXLoginDelegate callback) const {
    Client().CreateAndLoginWithThirdPartyAuthorization(profile, callback);
}

JUXAccountLoginScene& JUXAccountLoginScene::SetBehavior(JUXAccountLoginBehavior behavior) {
    manager.SetBehavior(behavior);
    return *this;
}

void JUXAccountLoginScene::CheckCandidate(JUXAccountLoginCheckDelegate callback) {
    const auto signedIn = [=](const JUXError& error, const std::optional<JUXAccountTokenResult>& result) {
        if (error.IsOccurred()) return callback(error, std::nullopt);
        Check(JUXAccountLoginContext(result->GetToken()), callback);
    };
    manager.Login(JUXAccountLoginManagerHelper::loginRequestCode, {&Client(), signedIn});
}

void JUXAppleLoginScene::CheckCandidate(JUXAppleLoginCheckDelegate callback) const {
    const auto signedIn = [=](const JUXError& error, const std::optional<JUXAppleTokenResult>& result) {
        if (error.IsOccurred()) return callback(error, std::nullopt);
        JUXAppleLoginContext context{*result};
        context.profile.SetPlatform(JUXLoginType::Apple);
        Check(context, callback);
    };
    JUXAppleLoginManager::Login(configuration, {&Client(), signedIn});
}

}  // namespace JUX
