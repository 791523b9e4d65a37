#include "sdk/core/service/SimpleServiceClient.h"

#include <utility>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/ServiceAnswer.h"

namespace JUX {
namespace {

constexpr int noConnection = 1001;
constexpr int unreadable = 5001;

class SignHeadersBuilder : public AbstractSignHeadersBuilder {
public:
    using AbstractSignHeadersBuilder::AbstractSignHeadersBuilder;

private:
    std::string GetResourceFromPath(const std::string& path) const override { return Without(path, "/api/"); }
};

/// Reads the answer first and tells it once, so that what the listener throws isn't taken for a bad answer.
class APIGatewayCallback : public IAPIGatewayCallback {
public:
    explicit APIGatewayCallback(JUXServiceClientResponseListener listener) : _listener(std::move(listener)) {}

    void OnResponse(const HTTPRequest&, const HTTPResponse& response) override {
        constexpr const char* tag = "APIGatewayCallback";
        if (!response.IsSuccess()) return _listener.OnFail(response.GetCode());
        std::optional<ServiceAnswer> answer;
        try {
            answer.emplace(response.GetString());
        } catch (const std::exception& error) {
            UniformLogger::Exception(tag, "", error);
            return _listener.OnFail(unreadable);
        }
        UniformLogger::Info(tag, "APIGatewayCallback errorCode:" + std::to_string(answer->errorCode));
        if (answer->errorCode == 0)
            _listener.OnSuccess(answer->response);
        else
            _listener.OnBusinessError(answer->errorCode, answer->response);
    }
    void OnConnectionError(const HTTPRequest&, const HTTPException&) override {
        _listener.OnFail(noConnection);
    }

private:
    JUXServiceClientResponseListener _listener;
};

}  // namespace

SimpleServiceClient::SimpleServiceClient()
    : configuration(JUXConfigurationManager::SharedInstance().GetConfiguration()) {}

APIGateway SimpleServiceClient::Gateway() const {
    const std::string& udid = UDIDManager::SharedInstance().GetUDID();
    const ServiceDefaultCommonHeadsBuilder commonHeads{configuration.GameId, configuration.SecretKey,
                                                       APIVersion(), udid};
    APIGateway gateway = APIGateway::Create(BaseURL(), configuration.GameId, udid,
                                            std::make_shared<SignHeadersBuilder>(commonHeads));
    gateway.AddHTTPInterceptor(std::make_shared<HTTPCustomCommonInterceptor>());
    return gateway;
}

APIGateway::Options SimpleServiceClient::OptionsWith(HTTPRequestHeadersDelegate headersDelegate) {
    APIGateway::Options options{.headersDelegate = std::move(headersDelegate)};
    options.requestConfig.SetConnectTimeOut(ConnectTimeout());
    options.requestConfig.SetReadTimeOut(ReadTimeout());
    return options;
}

void SimpleServiceClient::Get(const std::string& path, const Parameters& parameters,
                              HTTPRequestHeadersDelegate headersDelegate,
                              JUXServiceClientResponseListener listener) const {
    Gateway().Get(path, parameters, OptionsWith(std::move(headersDelegate)),
                  std::make_shared<APIGatewayCallback>(std::move(listener)));
}

void SimpleServiceClient::Post(const std::string& path, const Parameters& form,
                               HTTPRequestHeadersDelegate headersDelegate,
                               JUXServiceClientResponseListener listener) const {
    Gateway().Post(path, form, OptionsWith(std::move(headersDelegate)),
                   std::make_shared<APIGatewayCallback>(std::move(listener)));
}

}  // namespace JUX
