#pragma once

#include <memory>
#include <string>

#include "sdk/core/http/HTTPClient.h"
#include "sdk/core/service/APIGatewayHeaders.h"

namespace JUX {

class KongAuthHeadersInterceptor;
using IAPIGatewayCallback = HTTPCallback;

/// Every request to the maker's services goes through one of these: it signs each attempt and logs what
/// happens, without queries and header values.
class APIGateway {
public:
    /// How a request is sent, apart from its parameters.
    struct Options {
        HTTPRequestHeaders customHeads;
        HTTPRequestHeadersDelegate headersDelegate;
        HTTPRequestConfig requestConfig;
        std::string urlToLog;  // when the path holds a secret
    };

    /// Paths follow directly on the base address, which may be empty.
    APIGateway(std::string baseUrl, std::shared_ptr<const APIGatewayHeadersBuilder> headersBuilder);
    /// With the default headers when there is no builder.
    static APIGateway Create(std::string baseUrl, const std::string& gameId, const std::string& udid,
                             std::shared_ptr<const APIGatewayHeadersBuilder> headersBuilder = nullptr);

    HTTPCall Get(const std::string& path, const Parameters& parameters, const Options& options,
                 std::shared_ptr<IAPIGatewayCallback> callback) const;
    HTTPCall Post(const std::string& path, const Parameters& form, const Options& options,
                  std::shared_ptr<IAPIGatewayCallback> callback) const;

    void AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor);
    /// For the requests that come after.
    void SetHeadersBuilder(std::shared_ptr<const APIGatewayHeadersBuilder> headersBuilder);
    std::shared_ptr<const APIGatewayHeadersBuilder> GetHeadersBuilder() const;

private:
    HTTPCall Send(HTTPRequest::Builder request, const Options& options,
                  std::shared_ptr<IAPIGatewayCallback> callback) const;

    HTTPClient _restAPIClient = HTTPFactory::CreateHTTPClient();
    std::string _baseUrl;
    std::shared_ptr<KongAuthHeadersInterceptor> _authorization;
};

}  // namespace JUX
