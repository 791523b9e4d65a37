#include "sdk/modules/services/JUXURLBundle.h"

#include "sdk/core/foundation/TextHelpers.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/modules/account/JUXSession.h"

namespace JUX {

JUXURLBundle::JUXURLBundle()
    : domain(HelpServiceURLMatcher(configuration.RegionalDataCenter, configuration.Family).URL()) {}

void JUXURLBundle::ServiceURL(JUXURLBundleResultDelegate resultDelegate) const {
    const auto gotten = [=, this](const JUXError& error, const std::string& ssoToken) {
        const JUXError told =
            error.IsNone() ? error : JUXError::Error("340102", "20").SetUnderlyingError(error);
        resultDelegate(told, ServiceURL(ssoToken));
    };
    const SessionPointer session = JUXSession::CurrentSession();
    if (!session) return gotten(JUXError::Error("-1"), "");  // nobody has logged in yet
    session->RequestSSOTokenForWeb({this, gotten});
}

std::string JUXURLBundle::ServiceURL(const std::string& ssotoken) const {
    return domain + "/game/service/" + configuration.GameId + "?mobile=1&login=1&sso_token=" + ssotoken +
           "&dev_ver=" + DeviceInfoHelper::GetModel() + "&game_ver=" + AppInfoHelper::GetAppVersionName() +
           "&game_info=" + GetGameInfo() + "&l=";
}

std::string JUXURLBundle::GetGameInfo() {
    try {
        const std::string text = "version:" + AppInfoHelper::GetAppVersionName() + "#" +
                                 std::to_string(AppInfoHelper::GetAppVersionCode()) +
                                 ";device:" + DeviceInfoHelper::GetManufacturer() + "," +
                                 DeviceInfoHelper::GetModel() + "," + DeviceInfoHelper::GetDeviceDisplay() +
                                 ";os:android," + DeviceInfoHelper::GetOsVersionName() +
                                 ";network:" + DeviceInfoHelper::GetNetworkState() + ",";
        return URLEncodeHelper::EscapeURL(text, false);
    } catch (const std::exception& error) {
        UniformLogger::Exception("JUXURLBundle", "", error);
        return {};
    }
}

}  // namespace JUX
