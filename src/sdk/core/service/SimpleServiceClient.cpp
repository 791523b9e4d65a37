#include "sdk/core/service/SimpleServiceClient.h"

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/ServiceAnswer.h"

namespace JUX {
namespace {

constexpr int noConnection = 1001;
constexpr int unreadable = 5001;

std::string GetResourceFromPath(std::string path) {
    return Without(std::move(path), "/api/");
}

/// The answer is read first and told once, so that what the listener throws isn't taken for a bad answer.
HTTPCallback ToCallback(JUXServiceClientResponseListener listener) {
    return [=](const HTTPRequest&, const HTTPTaskResult& result) {
        if (result.t) return listener({.failCode = noConnection});
        if (!result.response->IsSuccess()) return listener({.failCode = result.response->code});
        std::optional<ServiceAnswer> answer;
        try {
            answer.emplace(result.response->body.value_or(""));
        } catch (const std::exception& error) {
            UniformLogger::Exception("APIGatewayCallback", "", error);
            return listener({.failCode = unreadable});
        }
        UniformLogger::Info("APIGatewayCallback",
                            "APIGatewayCallback errorCode:" + std::to_string(answer->errorCode));
        listener({.businessErrorCode = answer->errorCode, .response = &answer->response});
    };
}

}  // namespace

SimpleServiceClient::SimpleServiceClient(const std::string& baseURL, const std::string& apiVersion)
    : configuration(JUXConfigurationManager::SharedInstance().GetConfiguration()),
      _apiGateway(baseURL,
                  std::make_shared<SignHeadersBuilder>(
                      ServiceDefaultCommonHeadsBuilder{configuration.GameId, configuration.SecretKey,
                                                       apiVersion, UDIDManager::SharedInstance().GetUDID()},
                      GetResourceFromPath)) {
    _apiGateway.AddHTTPInterceptor(std::make_shared<HTTPCustomCommonInterceptor>());
}

void SimpleServiceClient::Get(const std::string& path, const Parameters& parameters,
                              HTTPRequestHeadersDelegate headers,
                              JUXServiceClientResponseListener listener) const {
    _apiGateway.Get(path, parameters, {.headersDelegate = std::move(headers)},
                    ToCallback(std::move(listener)));
}

void SimpleServiceClient::Post(const std::string& path, const Parameters& form,
                               HTTPRequestHeadersDelegate headers,
                               JUXServiceClientResponseListener listener) const {
    _apiGateway.Post(path, form, {.headersDelegate = std::move(headers)}, ToCallback(std::move(listener)));
}

}  // namespace JUX
