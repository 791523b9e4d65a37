/*
 * Supplies the headers that say who sends a request. DefaultRequestHeaders gives ids through a
 * delegate, while two interceptors add "Charset" and a user agent made by UserAgentGenerator. They
 * differ in one point: HTTPHeadersInterceptor adds the user agent only if the address contains one
 * of the configured domains.
 */
#include "sdk/core/service/CommonHeaders.h"

#include <algorithm>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/framework/configuration/Deployment.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {
namespace {

/// Hosts that are told which program asks.
std::vector<std::string> DOMAINS() {
    return Deployment::Texts("own_domains");
}

void AddUserAgent(HTTPRequest& request) {
    const std::string agent = UserAgentGenerator::Generate();
    if (!agent.empty()) request.GetHeaders().AddHeader("User-Agent", agent);
}

}  // namespace

HTTPRequestHeadersDelegate DefaultRequestHeaders(std::string udid) {
    // The udid is captured once, when the delegate is made; the UIID is asked for at each call.
    return [udid = std::move(udid)]() -> HTTPRequestHeaders {
        return {{"JUX-UIID", UIIDFactory::GetUIID()}, {"JUX-UDID", udid}};
    };
}

std::string UserAgentGenerator::Generate() {
    const JUXConfiguration& configuration = JUXConfigurationManager::SharedInstance().GetConfiguration();
    return configuration.GameId + '/' + AppInfoHelper::GetAppVersionName() + ' ' +
           DeviceInfoHelper::GetHTTPUserAgent() + " JUXSDK/" + configuration.Version.GeneralName();
}

void HTTPCustomCommonInterceptor::InterceptRequest(HTTPRequest& request) {
    AddUserAgent(request);
    request.GetHeaders().AddHeader("Charset", "UTF-8");
}

void HTTPHeadersInterceptor::InterceptRequest(HTTPRequest& request) {
    const auto domains = DOMAINS();
    const auto own = std::find_if(domains.begin(), domains.end(), [&](const std::string& domain) {
        // Empty entries are skipped because an empty text is found in any address, which would
        // make every host count as own.
        return !domain.empty() && request.GetURL().find(domain) != std::string::npos;
    });
    if (own != domains.end()) {
        UniformLogger::Info("HTTPHeadersInterceptor", " contains " + *own);
        AddUserAgent(request);
    }
    // Added whether or not a domain matched.
    request.GetHeaders().AddHeader("Charset", "UTF-8");
}

}  // namespace JUX
