#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/system/JsonFwd.h"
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

/// Reads the answer of an account request and sorts it: did it fail on the way, did the service refuse, or is
/// there data? Each operation reads what it needs and gives back what to tell the caller; that is told once,
/// when reading has gone well.
class ServiceBaseListener {
public:
    using Report = std::function<void()>;

    virtual ~ServiceBaseListener() = default;
    void OnFinished(const JUXError& error, const std::string& rawResponse);

protected:
    /// Whether the answer is of no interest.
    virtual bool OnFinishedStart(const JUXError&, const std::string&) { return false; }
    /// The request failed, or the answer is empty.
    virtual Report OnExceptionOccurred(const JUXError& error) = 0;
    /// The service refused, for example with 910.
    virtual Report OnBusinessError(int errorCode, const Json& response) = 0;
    virtual Report OnSuccess(const Json& response) = 0;
    /// The answer can't be read, or one of the two above threw.
    virtual Report OnSysException(const std::exception& exception) = 0;
};

}  // namespace JUX
