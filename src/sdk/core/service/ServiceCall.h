#pragma once

#include <functional>
#include <memory>
#include <string>

#include "sdk/core/framework/JUXError.h"
#include "sdk/core/service/APIGateway.h"
#include "sdk/core/service/ServiceURLBuilder.h"

namespace JUX {

/// Told once how a request ended: code "0" and the answer's text, or what failed ("3000", "4000", "6000",
/// "906").
using IServiceRequestFinishListener =
    std::function<void(const JUXError& error, const std::string& rawResponse)>;

/// One signed request to the account service.
struct ServiceRequest {
    enum class RequestMethod { POST, GET, UPDATE, PUT, PATCH };

    ServiceURLBuilder serviceURLBuilder;
    RequestMethod method = RequestMethod::POST;
    Parameters parameters;  // query of a GET, form of all others
    HTTPHeaders heads;      // sent as they are
    IServiceRequestFinishListener requestFinishListener;
};

/// Sends signed requests, to one host after the other until one answers. That one is preferred from then on.
class ServiceCall {
public:
    ServiceCall(const std::string& gameId, const std::string& secretKey, const std::string& udid);

    /// PUT and PATCH go out as POST. For `UPDATE` nothing is sent and nobody answered.
    void Call(const ServiceRequest& request) const;

private:
    struct Attempts;
    std::shared_ptr<const APIGateway> _apiGateway;
};

}  // namespace JUX
