#include "sdk/modules/account/login/JUXLogin.h"

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/JUXNotificationCenter.h"
#include "sdk/modules/account/JUXSession.h"
#include "sdk/modules/events/EventHub.h"

namespace JUX {
namespace {

constexpr const char* loginTag = "JUXLogin";

void Post(const char* name, const SessionPointer& session) {
    JUXNotificationCenter::SharedInstance().PostNotification({name, session});
}

void NotifyAccountNotAllowOperationIfNeed(const std::string& errorCode) {
    if (errorCode != "911") return;
    UniformLogger::Info(loginTag, "the account may not do this: 911");
    Post("ACCOUNT_NOT_ALLOW_OPERATION", JUXSession::CurrentSession());
}

void NotifyAccountLoginedIfNeed(const JUXError& error) {
    if (error.IsOccurred()) return;
    UniformLogger::Info(loginTag, "Logined");
    Post("LOGINED", JUXSession::CurrentSession());
}

}  // namespace

JUXLogin::JUXLogin(const JUXConfiguration& configuration)
    : configuration(configuration), accountLoginService{configuration}, accountBindService{configuration} {}

void JUXLogin::Start(JUXLoginDelegate loginDelegate) {
    const JUXLoginDelegate wrapper(this, [=](const JUXError& error, const SessionPointer& session) {
        if (session && !session->GetJUXId().empty())
            EventHub::SharedInstance().OnJUXIdChange(session->GetJUXId());
        loginDelegate(error, session);
    });
    const SessionPointer session = JUXSession::RestoreAsCurrent(configuration);
    if (session->IsValid()) return Resume(session, wrapper, loginDelegate);
    try {
        LoginWithDevice(wrapper);
    } catch (const std::exception& exception) {
        UniformLogger::Exception(loginTag, "", exception);
        wrapper(JUXError::Instantiated("110104", "10", 1001), nullptr);
    }
}

void JUXLogin::Resume(const SessionPointer& session, const JUXLoginDelegate& wrapper,
                      const JUXLoginDelegate& loginDelegate) const {
    UniformLogger::Info(loginTag, "Session fetched from local storage is valid:");
    session->DumpToLogCat();
    session->VerifyIfNeed({this, [=](const JUXError& error, bool isLocalExpired, bool isServerExpired,
                                     const SessionPointer& verified) {
                               if (isLocalExpired || isServerExpired) {
                                   Post("SESSION_EXPIRED", verified);
                                   return loginDelegate(JUXError::Error("110101"), verified);
                               }
                               if (verified == JUXSession::CurrentSession())
                                   NotifyAccountLoginedIfNeed(error);
                               wrapper(error, verified);
                           }});
}

void JUXLogin::LoginWithDevice(const JUXLoginDelegate& wrapper) const {
    UniformLogger::Info(loginTag, "login as guest with the device identifier");
    CheckDeviceHasBind({this, [=, this](const JUXError& error, const std::string&, bool hasBound, bool) {
                            // Perhaps the device has an account: a new one would hide it.
                            if (error.IsOccurred()) return wrapper(error, nullptr);
                            if (hasBound)
                                LoginAsGuest(wrapper);
                            else
                                CreateAndLoginWithDevice(wrapper);
                        }});
}

LoginListener JUXLogin::LoginResultDelegate(const JUXLoginDelegate& loginDelegate) const {
    const auto told = [=](const JUXError& error, const SessionPointer& session) {
        NotifyAccountNotAllowOperationIfNeed(error.GetBaseErrorCode());
        NotifyAccountLoginedIfNeed(error);
        loginDelegate(error, session);
    };
    return {{this, told}, loginDelegate};
}

void JUXLogin::CheckDeviceHasBind(JUXCheckAccountBindStateDelegate delegate) const {
    accountBindService.CheckDeviceHasBind(delegate);
}
void JUXLogin::LoginAsGuest(JUXLoginDelegate loginDelegate) const {
    accountLoginService.LoginAsGuest(LoginResultDelegate(loginDelegate));
}
void JUXLogin::CreateAndLoginWithDevice(JUXLoginDelegate loginDelegate) const {
    accountLoginService.CreateAndLoginWithDevice(LoginResultDelegate(loginDelegate));
}

void JUXLogin::CheckThirdPartyAccountHasBind(const JUXThirdPartyAuthorizationProfile& profile,
                                             JUXCheckAccountBindStateDelegate delegate) const {
    accountBindService.CheckThirdPartyAccountHasBind(profile, delegate);
}
void JUXLogin::LoginWithThirdPartyAccount(const JUXThirdPartyAuthorizationProfile& profile,
                                          JUXLoginDelegate loginDelegate) const {
    accountLoginService.LoginWithThirdPartyAccount(profile, LoginResultDelegate(loginDelegate));
}
void JUXLogin::CreateAndLoginWithThirdPartyAuthorization(const JUXThirdPartyAuthorizationProfile& profile,
                                                         JUXLoginDelegate loginDelegate) const {
    accountLoginService.CreateAndLoginWithThirdPartyAuthorization(profile,
                                                                  LoginResultDelegate(loginDelegate));
}

}  // namespace JUX
