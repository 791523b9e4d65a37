#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "sdk/core/service/APIGateway.h"
#include "sdk/core/service/ServiceRequest.h"

namespace JUX {

/// How one attempt ended.
struct RequestResponse {
    struct Error {
        bool IsOccurred() const { return requestError != 200; }

        int requestError = 0;  // the status, or the code of an `HTTPException`
        int businessErrorCode = 0;
        std::string businessErrorMsg;
    };

    Error error;
    std::string data;  // only with status 200
};
using ServiceCallResponseListener = std::function<void(const RequestResponse& response)>;

/// Sends signed requests, to one host after the other until one answers. That one is preferred from then on.
class ServiceCall {
public:
    ServiceCall(const std::string& gameId, const std::string& secretKey, const std::string& udid);

    /// PUT and PATCH go out as POST. For `UPDATE` nothing is sent and nobody answered.
    void Call(const ServiceRequest& request) const;

    // One attempt at one host.
    void Get(const std::string& prefix, const std::string& path, const Parameters& parameters,
             const HTTPRequestHeaders& heads, ServiceCallResponseListener listener) const;
    void Post(const std::string& prefix, const std::string& path, const Parameters& parameters,
              const HTTPRequestHeaders& heads, ServiceCallResponseListener listener) const;
    void Put(const std::string& prefix, const std::string& path, const Parameters& parameters,
             const HTTPRequestHeaders& heads, ServiceCallResponseListener listener) const {
        Post(prefix, path, parameters, heads, std::move(listener));
    }
    void Path(const std::string& prefix, const std::string& path, const Parameters& parameters,
              const HTTPRequestHeaders& heads, ServiceCallResponseListener listener) const {
        Post(prefix, path, parameters, heads, std::move(listener));
    }

private:
    std::shared_ptr<const APIGateway> _apiGateway;
};

}  // namespace JUX
