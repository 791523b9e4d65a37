#include "sdk/modules/account/login/AccountLoginService.h"

#include "sdk/modules/account/AccountRequest.h"
#include "sdk/modules/account/JUXSession.h"

namespace JUX {
namespace {

using namespace ErrorCodeMaps;
using Method = ServiceRequest::RequestMethod;

constexpr AccountRequest::Sender login{"AccountLoginService", "unset loginDelegate!"};
constexpr AccountRequest::Sender bind{"AccountBindService", "unset checkAccountBindStateDelegate!"};

const AccountRequest loginAsGuest{
    Method::POST, "/client/access_token/guest", GUEST_LOGIN_CODE_MAP, {"110201", "110204", "110205"}, login};
const AccountRequest loginWithPlatform{Method::POST,
                                       "/client/access_token/platform",
                                       THIRD_PARTY_ACCOUNT_LOGIN_CODE_MAP,
                                       {"110401", "110404", "110405"},
                                       login};
const AccountRequest createWithDevice{Method::POST,
                                      "/client/member/guest",
                                      CREATE_AND_LOGIN_WITH_DEVICE_CODE_MAP,
                                      {"110901", "110904", "110905"},
                                      login};
const AccountRequest createWithPlatform{Method::POST,
                                        "/client/member/platform",
                                        CREATE_AND_LOGIN_WITH_THIRDPARTY_CODE_MAP,
                                        {"111201", "111204", "111205"},
                                        login};
const AccountRequest checkDevice{Method::GET,
                                 "/client/binding/guest",
                                 CHECK_DEVICE_BIND_STATE_CODE_MAP,
                                 {"110601", "110604", "110605"},
                                 bind};
const AccountRequest checkPlatform{Method::GET,
                                   "/client/binding/platform",
                                   CHECK_THIRDPARTY_ACCOUNT_BIND_STATE_CODE_MAP,
                                   {"110501", "110504", "110505"},
                                   bind};

void LogIn(const AccountRequest& request, const JUXConfiguration& configuration, const Parameters& parameters,
           const LoginListener& listener) {
    Ask(
        request, configuration, parameters, listener.told,
        [&configuration](const Json& answer) {
            return std::tuple(JUXSession::CreateFromJsonObjectAndUpdateCurrentSession(configuration, answer));
        },
        nullptr, [asker = listener.asker] { return static_cast<bool>(asker); });
}

void Check(const AccountRequest& request, const JUXConfiguration& configuration, const Parameters& parameters,
           const JUXCheckAccountBindStateDelegate& delegate) {
    Ask(request, configuration, parameters, delegate, [](const Json& answer) {
        const Json& id = answer.at("data").at("juxid");
        const std::string juxId = id.is_null() ? "" : JsonText(id);
        return std::tuple(juxId, juxId != "0", false);
    });
}

}  // namespace

void AccountLoginService::LoginAsGuest(const LoginListener& listener) const {
    LogIn(loginAsGuest, configuration, {}, listener);
}
void AccountLoginService::LoginWithThirdPartyAccount(const JUXThirdPartyAuthorizationProfile& profile,
                                                     const LoginListener& listener) const {
    LogIn(loginWithPlatform, configuration, ToParameters(profile), listener);
}
void AccountLoginService::CreateAndLoginWithDevice(const LoginListener& listener) const {
    LogIn(createWithDevice, configuration, {}, listener);
}
void AccountLoginService::CreateAndLoginWithThirdPartyAuthorization(
    const JUXThirdPartyAuthorizationProfile& profile, const LoginListener& listener) const {
    LogIn(createWithPlatform, configuration, ToParameters(profile), listener);
}

void AccountBindService::CheckDeviceHasBind(JUXCheckAccountBindStateDelegate delegate) const {
    Check(checkDevice, configuration, {}, delegate);
}
void AccountBindService::CheckThirdPartyAccountHasBind(const JUXThirdPartyAuthorizationProfile& profile,
                                                       JUXCheckAccountBindStateDelegate delegate) const {
    Check(checkPlatform, configuration, ToParameters(profile), delegate);
}

}  // namespace JUX
