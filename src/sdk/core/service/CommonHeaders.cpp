#include "sdk/core/service/CommonHeaders.h"

#include <algorithm>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/framework/configuration/Deployment.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {
namespace {

void AddUserAgent(HTTPRequest& request) {
    const std::string agent = UserAgentGenerator::Generate();
    if (!agent.empty()) request.headers.Add("User-Agent", agent);
}

}  // namespace

HTTPRequestHeadersDelegate DefaultRequestHeaders(std::string udid) {
    return [udid = std::move(udid)]() -> HTTPHeaders {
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
    request.headers.Add("Charset", "UTF-8");
}

void HTTPHeadersInterceptor::InterceptRequest(HTTPRequest& request) {
    const auto domains = Deployment::Texts("own_domains");
    const auto own = std::find_if(domains.begin(), domains.end(), [&](const std::string& domain) {
        return !domain.empty() && request.url.find(domain) != request.url.npos;
    });
    if (own != domains.end()) {
        UniformLogger::Info("HTTPHeadersInterceptor", " contains " + *own);
        AddUserAgent(request);
    }
    request.headers.Add("Charset", "UTF-8");
}

}  // namespace JUX
