#pragma once

#include <string>

#include "sdk/core/framework/Identity.h"
#include "sdk/core/http/HTTPClient.h"

namespace JUX {

/// The ids of installation and device, for requests that take them from their sender.
HTTPRequestHeadersDelegate DefaultRequestHeaders(std::string udid = UDIDManager::SharedInstance().GetUDID());

namespace UserAgentGenerator {
/// "<game id>/<version> <system> JUXSDK/<version>".
std::string Generate();
}  // namespace UserAgentGenerator

/// Says who asks, and that it speaks UTF-8.
class HTTPCustomCommonInterceptor : public HTTPInterceptor {
public:
    void InterceptRequest(HTTPRequest& request) override;
};

/// The same; but only the maker's own hosts are told who asks.
class HTTPHeadersInterceptor : public HTTPInterceptor {
public:
    void InterceptRequest(HTTPRequest& request) override;
};

}  // namespace JUX
