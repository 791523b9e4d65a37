#include "sdk/modules/account/SessionService.h"

#include "sdk/modules/account/AccountRequest.h"
#include "sdk/modules/account/JUXUserProfile.h"
#include "sdk/modules/account/login/AccountLoginService.h"

namespace JUX {
namespace {

using namespace ErrorCodeMaps;
using Method = ServiceRequest::RequestMethod;

constexpr const char* tag = "SessionService";
constexpr int boundToAnother = 12204;

const AccountRequest verifyAccessKey{Method::GET,
                                     "/client/access_token",
                                     REQUEST_VERIFY_ACCESSTOKEN_CODE_MAP,
                                     {"111901", "111904", "111905"},
                                     {tag, "unset verifyAccessKeyDelegate!"}};
const AccountRequest requestSSOToken{Method::POST,
                                     "/client/web_sso_token/index",
                                     REQUEST_SSOTOKEN_CODE_MAP,
                                     {"112101", "115104", "115105"},
                                     {tag, "unset JUXAccountInfoListener!"}};
const AccountRequest requestBindings{Method::GET,
                                     "/client/member/binding",
                                     REQUEST_BINDING_PROFILE_CODE_MAP,
                                     {"111501", "111504", "111505"},
                                     {tag, "unset checkBoundResultDelegate!"},
                                     true};
const AccountRequest bindPlatform{Method::POST,
                                  "/client/binding/platform",
                                  BIND_THIRDPARTY_ACCOUNT_CODE_MAP,
                                  {"111406", "111409", "111410"},
                                  {tag, "unset bindThirdPartyAccountDelegate!"},
                                  true};

/// Texts as they are, everything else as JSON.
std::string TextOf(const Json& value) {
    return value.is_string() ? value.get<std::string>() : value.dump();
}

}  // namespace

void SessionService::RequestVerifyAccessKey(const std::string& accessKey,
                                            JUXVerifyAccessKeyDelegate delegate) const {
    Ask(verifyAccessKey, configuration, {{"access_token", accessKey}}, delegate,
        [](const Json& answer) { return std::tuple(true, answer.at("data").dump()); });
}

void SessionService::RequestSSOToken(const std::string& accessKey,
                                     RequestWebSSOTokenCompleteDelegate delegate) const {
    Ask(requestSSOToken, configuration, {{"access_token", accessKey}}, delegate, [](const Json& answer) {
        const Json& data = answer.at("data");
        return std::tuple(JsonText(data.at("web_sso_token")), JsonInt(data.at("expires_at")));
    });
}

void SessionService::RequestBindingProfile(const std::string& accessKey, const std::string& platform,
                                           JUXCheckBoundResultDelegate delegate) const {
    Parameters parameters{{"access_token", accessKey}};
    if (!platform.empty()) parameters.Set("type", platform);
    Ask(requestBindings, configuration, parameters, delegate, [](const Json& answer) {
        std::vector<std::string> bindings;
        if (answer.contains("data"))
            for (const Json& binding : answer["data"].get_ref<const Json::array_t&>())
                bindings.push_back(TextOf(binding));
        return std::tuple(bindings);
    });
}

void SessionService::BindToThirdPartyAccount(const std::string& accessKey,
                                             const JUXThirdPartyAuthorizationProfile& profile,
                                             JUXBindThirdPartyAccountDelegate delegate) const {
    Parameters parameters{{"access_token", accessKey}};
    parameters.AddAll(ToParameters(profile));
    const auto readRefusal = [=](int errorCode, const Json& answer) -> ServiceBaseListener::Report {
        if (errorCode != boundToAnother) return nullptr;
        const std::string boundJuxId = JsonText(answer.at("data").at("bound_juxid"));
        return [=] { delegate(JUXError::Instantiated("111411", "20", errorCode), boundJuxId, std::nullopt); };
    };
    Ask(
        bindPlatform, configuration, parameters, delegate,
        [](const Json& answer) {
            return std::tuple(std::string("0"), JUXUserBindingProfile::Create(answer));
        },
        readRefusal);
}

}  // namespace JUX
