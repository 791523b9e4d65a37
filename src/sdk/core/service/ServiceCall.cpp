#include "sdk/core/service/ServiceCall.h"

#include <utility>

#include "sdk/core/service/CommonHeaders.h"

namespace JUX {
namespace {

std::string GetResourceFromPath(std::string path) {
    constexpr std::string_view client = "/client/";
    return path.find(client) == path.npos ? "" : Without(std::move(path), client);
}

bool IsNeedRetry(const HTTPTaskResult& result) {
    if (!result.t) return false;
    switch (result.t->error) {
        case HTTPException::NoAddress:
        case HTTPException::NotOpened:
        case HTTPException::NotRead:
        case HTTPException::NetworkFailed:
            return true;
        default:
            return false;
    }
}

JUXError ToError(const HTTPTaskResult& result) {
    if (result.response)
        return result.response->code == 200 ? JUXError::NoneError() : JUXError::Error("6000");
    switch (result.t->error) {
        case HTTPException::NoAddress:
        case HTTPException::UnknownMethod:
            return JUXError::Error("3000");
        case HTTPException::StatusFailed:
            return JUXError::Error("906");
        default:
            return JUXError::Error("4000");
    }
}

}  // namespace

/// A request on its way from host to host.
struct ServiceCall::Attempts : std::enable_shared_from_this<Attempts> {
    Attempts(std::shared_ptr<const APIGateway> gateway, const ServiceRequest& request)
        : gateway(std::move(gateway)), request(request), prefixes(request.serviceURLBuilder.GetPrefixes()) {}

    void Send() {
        const std::string url = prefixes.front() + request.serviceURLBuilder.GetPath();
        const auto answered = [self = shared_from_this()](const HTTPRequest&, const HTTPTaskResult& result) {
            self->OnReponse(result);
        };
        if (request.method == ServiceRequest::RequestMethod::GET)
            gateway->Get(url, request.parameters, {.customHeads = request.heads}, answered);
        else
            gateway->Post(url, request.parameters, {.customHeads = request.heads}, answered);
    }

    void OnReponse(const HTTPTaskResult& result) {
        if (!IsNeedRetry(result)) {
            request.serviceURLBuilder.SetPickPrefix(prefixes.front());
        } else if (prefixes.size() > 1) {
            prefixes.erase(prefixes.begin());
            return Send();
        }
        if (!request.requestFinishListener) return;
        const JUXError error = ToError(result);
        request.requestFinishListener(error, error.IsNone() ? result.response->body.value_or("") : "");
    }

    std::shared_ptr<const APIGateway> gateway;
    ServiceRequest request;
    std::vector<std::string> prefixes;  // not yet given up, the one in use first
};

ServiceCall::ServiceCall(const std::string& gameId, const std::string& secretKey, const std::string& udid) {
    const auto gateway = std::make_shared<APIGateway>(
        "", std::make_shared<SignHeadersBuilder>(
                ServiceDefaultCommonHeadsBuilder{gameId, secretKey, "2.3", udid}, GetResourceFromPath));
    gateway->AddHTTPInterceptor(std::make_shared<HTTPCustomCommonInterceptor>());
    _apiGateway = gateway;
}

void ServiceCall::Call(const ServiceRequest& request) const {
    if (request.method == ServiceRequest::RequestMethod::UPDATE) return;
    const auto attempts = std::make_shared<Attempts>(_apiGateway, request);
    if (!attempts->prefixes.empty()) attempts->Send();
}

}  // namespace JUX
