#pragma once

#include <memory>
#include <string>

#include "engine/core/life/Callback.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/service/APIGateway.h"

namespace JUX {

/// Plain requests to full addresses. Time-outs are in milliseconds.
class LegacyServiceClient {
public:
    /// "4000" when the connection or the server failed, "6000" for an unusable status.
    using GeneralRequestDelegate =
        Callback<void(const JUXError& error, int statusCode, const std::string& response)>;
    using HeadersRequestDelegate =
        Callback<void(const JUXError& error, const WebHeaders& headers, const std::string& response)>;

    LegacyServiceClient(const std::string& gameId, const std::string& udid);
    void AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor);

    HTTPCall GetRequest(const std::string& url, const Parameters& parameters, int connectTimeOut,
                        int soTimeOut, HTTPRequestHeadersDelegate headers,
                        GeneralRequestDelegate answered) const;
    /// `urlToLog` is the address that logs may show, when the path itself holds a secret.
    HTTPCall GetRequest(const std::string& url, const Parameters& parameters, int soTimeOut,
                        HTTPRequestHeadersDelegate headers, HeadersRequestDelegate answered,
                        const std::string& urlToLog = {}) const;
    HTTPCall PostRequest(const std::string& url, const Parameters& form, int connectTimeOut, int soTimeOut,
                         HTTPRequestHeadersDelegate headers, GeneralRequestDelegate answered) const;

private:
    APIGateway _apiGateway;
};

namespace ServiceFactory {
inline LegacyServiceClient CreateService(const std::string& gameId, const std::string& udid) {
    return {gameId, udid};
}
}  // namespace ServiceFactory

}  // namespace JUX
