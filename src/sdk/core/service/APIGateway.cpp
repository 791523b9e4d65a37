/*
 * Builds GET and POST requests, sends them through one HTTP client and has them signed and logged
 * by interceptors. Get and Post turn path and parameters into a request builder; Send adds the
 * options, builds the request and executes it with the callback. The signing interceptor is
 * registered with the client and also kept by the gateway, so that its headers builder can be
 * exchanged later without touching the client. The constructor registers signing first, then
 * logging; whatever a user of the gateway adds is registered after both.
 */
#include "sdk/core/service/APIGateway.h"

#include <utility>

#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {

/// Signs what goes out.
class KongAuthHeadersInterceptor : public HTTPInterceptor {
public:
    void InterceptRequest(HTTPRequest& request) override {
        // Without a builder the request goes on unsigned and no error is raised. The default
        // builder signs only the headers it makes itself, not those that other interceptors add.
        if (headersBuilder) request.GetHeaders().AddHeaders(headersBuilder->Build(request));
    }

    std::shared_ptr<const APIGatewayHeadersBuilder> headersBuilder;
};

namespace {

/// Names of headers, never their values.
template <class Headers>
std::string NamesOf(const Headers& headers) {
    std::string names;
    // Each name is followed by a comma, the last one too: headers A and B give "A,B,", no headers
    // give an empty text.
    for (const auto& [name, value] : headers)
        names += name + ',';
    return names;
}

class HTTPLogInterceptor : public HTTPInterceptor {
public:
    void InterceptRequest(HTTPRequest& request) override {
        Log("----------->");
        // Takes the address meant for logs instead of GetURL, as a path may hold a secret.
        Log("Request URL:" + request.UrlForLogs());
        Log("Method:" + request.GetMethod());
        Log("Headers:" + NamesOf(request.GetHeaders()));
        // A request without a body has no content type to tell; of a body nothing else is logged.
        if (const auto& body = request.GetBody()) Log("Request ContentType:" + body->GetContentType());
    }

    void InterceptResponse(const HTTPRequest& request, const HTTPResponse& response) override {
        Log("<-----------");
        Log("Response from URL:" + request.UrlForLogs());
        Log("Response Code:" + std::to_string(response.GetCode()));
        Log("Response Headers:" + NamesOf(response.GetHeaders().GetOriginalHeaders()));
        if (const auto& body = response.GetBody()) Log("Response ContentType:" + body->GetContentType());
    }

    void InterceptException(const HTTPRequest& request, const HTTPException& exception) override {
        UniformLogger::Error(
            _tag, "-URL:" + request.UrlForLogs() + " ERROR Code:" + std::to_string(exception.GetError()));
        UniformLogger::Exception("HTTPLogInterceptor", exception.what(), exception);
    }

private:
    static void Log(const std::string& line) { UniformLogger::Info(_tag, line); }

    static constexpr const char* _tag = "【HTTP】";
};

}  // namespace

APIGateway::APIGateway(std::string baseUrl, std::shared_ptr<const APIGatewayHeadersBuilder> headersBuilder)
    : _baseUrl(std::move(baseUrl)), _authorization(std::make_shared<KongAuthHeadersInterceptor>()) {
    AddHTTPInterceptor(_authorization);
    AddHTTPInterceptor(std::make_shared<HTTPLogInterceptor>());
    SetHeadersBuilder(std::move(headersBuilder));
}

APIGateway APIGateway::Create(std::string baseUrl, const std::string& gameId, const std::string& udid,
                              std::shared_ptr<const APIGatewayHeadersBuilder> headersBuilder) {
    // Only a missing builder is replaced; when one is given, gameId and udid have no effect.
    if (!headersBuilder) headersBuilder = std::make_shared<APIGatewayDefaultHeadersBuilder>(gameId, udid);
    return {std::move(baseUrl), std::move(headersBuilder)};
}

HTTPCall APIGateway::Get(const std::string& path, const Parameters& parameters, const Options& options,
                         std::shared_ptr<IAPIGatewayCallback> callback) const {
    // Base and path are joined without a separator: the base "host/api" needs the path "/v1", as
    // "v1" would give "host/apiv1".
    return Send(HTTPRequest::Builder().URL(_baseUrl + path, parameters).Method("GET"), options,
                std::move(callback));
}

HTTPCall APIGateway::Post(const std::string& path, const Parameters& form, const Options& options,
                          std::shared_ptr<IAPIGatewayCallback> callback) const {
    return Send(HTTPRequest::Builder().URL(_baseUrl + path).Method("POST").Body(HTTPPostRequestBody(form)),
                options, std::move(callback));
}

HTTPCall APIGateway::Send(HTTPRequest::Builder request, const Options& options,
                          std::shared_ptr<IAPIGatewayCallback> callback) const {
    request.Headers(options.customHeads)
        .HeadersDelegate(options.headersDelegate)
        .RequestConfig(options.requestConfig)
        .URLToLog(options.urlToLog);
    // The call is executed before it is returned, so the caller gets a handle and not something
    // still to be started.
    HTTPCall call = _restAPIClient.Request(request.Build());
    call.Execute(std::move(callback));
    return call;
}

void APIGateway::AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor) {
    _restAPIClient.AddHTTPInterceptor(std::move(interceptor));
}

void APIGateway::SetHeadersBuilder(std::shared_ptr<const APIGatewayHeadersBuilder> headersBuilder) {
    // The interceptor is held by a shared pointer, so a copy of this gateway gets the new builder
    // as well. Null is accepted and ends the signing.
    _authorization->headersBuilder = std::move(headersBuilder);
}

std::shared_ptr<const APIGatewayHeadersBuilder> APIGateway::GetHeadersBuilder() const {
    return _authorization->headersBuilder;
}

}  // namespace JUX
