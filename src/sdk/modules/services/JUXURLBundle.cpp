/*
 * Builds the address of the help desk's page for this game. The asynchronous ServiceURL gets a
 * token from the current session and hands it to HandleSSOTokenResult, which wraps an error if
 * there is one and calls the delegate with the address that the other ServiceURL puts together.
 * GetGameInfo adds a description of game and device.
 */
#include "sdk/modules/services/JUXURLBundle.h"

#include "sdk/core/foundation/TextHelpers.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/modules/account/JUXSession.h"

namespace JUX {

// The region and family are read once; changing them later doesn't move an existing object to
// another domain.
JUXURLBundle::JUXURLBundle()
    : domain(HelpServiceURLMatcher(configuration.RegionalDataCenter, configuration.Family).URL()) {}

void JUXURLBundle::ServiceURL(JUXURLBundleResultDelegate resultDelegate) const {
    const SessionPointer session = JUXSession::CurrentSession();
    // Here the delegate is called before ServiceURL returns.
    if (!session)  // nobody has logged in yet
        return HandleSSOTokenResult(JUXError::Error("-1"), "", resultDelegate);
    session->RequestSSOTokenForWeb({this, [=, this](const JUXError& error, const std::string& ssoToken) {
                                        HandleSSOTokenResult(error, ssoToken, resultDelegate);
                                    }});
}

void JUXURLBundle::HandleSSOTokenResult(const JUXError& error, const std::string& ssoToken,
                                        const JUXURLBundleResultDelegate& resultDelegate) const {
    constexpr const char* ERROR_FOR_GET_SSOTOKEN = "340102";
    // The game sees the code 340102 and finds the first error, such as "-1" without a session,
    // beneath it.
    const JUXError told =
        error.IsNone() ? error : JUXError::Error(ERROR_FOR_GET_SSOTOKEN, "20").SetUnderlyingError(error);
    // With an empty token the address just holds "sso_token=" with nothing after it.
    resultDelegate(told, ServiceURL(ssoToken));
}

std::string JUXURLBundle::ServiceURL(const std::string& ssotoken) const {
    return domain + "/game/service/" + configuration.GameId + "?mobile=1&login=1&sso_token=" + ssotoken +
           "&dev_ver=" + DeviceInfoHelper::GetModel() + "&game_ver=" + AppInfoHelper::GetAppVersionName() +
           "&game_info=" + GetGameInfo() + "&l=";
}

std::string JUXURLBundle::GetGameInfo() {
    try {
        // Version 1.2.0 with code 45 begins "version:1.2.0#45;device:".
        const std::string text = "version:" + AppInfoHelper::GetAppVersionName() + "#" +
                                 std::to_string(AppInfoHelper::GetAppVersionCode()) +
                                 ";device:" + DeviceInfoHelper::GetManufacturer() + "," +
                                 DeviceInfoHelper::GetModel() + "," + DeviceInfoHelper::GetDeviceDisplay() +
                                 ";os:android," + DeviceInfoHelper::GetOsVersionName() +
                                 ";network:" + DeviceInfoHelper::GetNetworkState() + ",";
        // Escaped because a bare "#" would end the query there and cut off what follows.
        return URLEncodeHelper::EscapeURL(text, false);
    } catch (const std::exception& error) {
        UniformLogger::Exception("JUXURLBundle", "", error);
        // The address is still built, with an empty game_info.
        return {};
    }
}

}  // namespace JUX
