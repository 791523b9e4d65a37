#include "sdk/core/service/LegacyServiceClient.h"

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/service/CommonHeaders.h"

namespace JUX {
namespace {

void LogTimeout(int milliseconds) {
    if (milliseconds > 0)
        UniformLogger::Info("JUXService", "getRequest timeOut:" + std::to_string(milliseconds));
}

JUXError ToError(const HTTPTaskResult& result, bool isUsable) {
    if (result.t) return JUXError::Error("4000");
    return isUsable ? JUXError::NoneError() : JUXError::Error("6000");
}

HTTPCallback ToGeneral(LegacyServiceClient::GeneralRequestDelegate answered) {
    return [=](const HTTPRequest&, const HTTPTaskResult& result) {
        const int status = result.response ? result.response->code : 0;
        const bool isUsable = status == 200 || status == 304;
        answered(ToError(result, isUsable), status, isUsable ? result.response->body.value_or("") : "");
    };
}

}  // namespace

LegacyServiceClient::LegacyServiceClient(const std::string& gameId, const std::string& udid)
    : _apiGateway("", std::make_shared<APIGatewayDefaultHeadersBuilder>(gameId, udid)) {
    AddHTTPInterceptor(std::make_shared<HTTPHeadersInterceptor>());
}

void LegacyServiceClient::AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor) {
    _apiGateway.AddHTTPInterceptor(std::move(interceptor));
}

HTTPCall LegacyServiceClient::GetRequest(const std::string& url, const Parameters& parameters,
                                         int connectTimeOut, int soTimeOut,
                                         HTTPRequestHeadersDelegate headers,
                                         GeneralRequestDelegate answered) const {
    return _apiGateway.Get(
        url, parameters,
        {.headersDelegate = std::move(headers), .requestConfig = {connectTimeOut, soTimeOut}},
        ToGeneral(std::move(answered)));
}

HTTPCall LegacyServiceClient::GetRequest(const std::string& url, const Parameters& parameters, int soTimeOut,
                                         HTTPRequestHeadersDelegate headers, HeadersRequestDelegate answered,
                                         const std::string& urlToLog) const {
    LogTimeout(soTimeOut);
    return _apiGateway.Get(
        url, parameters,
        {.headersDelegate = std::move(headers), .requestConfig = {0, soTimeOut}, .urlToLog = urlToLog},
        [=](const HTTPRequest&, const HTTPTaskResult& result) {
            const bool isUsable = result.response && result.response->code == 200;
            answered(ToError(result, isUsable), isUsable ? result.response->headers : WebHeaders(),
                     isUsable ? result.response->body.value_or("") : "");
        });
}

HTTPCall LegacyServiceClient::PostRequest(const std::string& url, const Parameters& form, int connectTimeOut,
                                          int soTimeOut, HTTPRequestHeadersDelegate headers,
                                          GeneralRequestDelegate answered) const {
    LogTimeout(soTimeOut);
    return _apiGateway.Post(
        url, form, {.headersDelegate = std::move(headers), .requestConfig = {connectTimeOut, soTimeOut}},
        ToGeneral(std::move(answered)));
}

}  // namespace JUX
