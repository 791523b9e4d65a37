#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "sdk/core/framework/JUXError.h"
#include "sdk/core/http/HTTPRequest.h"
#include "sdk/core/service/ServiceURLBuilder.h"

namespace JUX {

/// Told once how a request ended: code "0" and the answer's text, or what failed ("3000", "4000", "6000",
/// "906").
using IServiceRequestFinishListener =
    std::function<void(const JUXError& error, const std::string& rawResponse)>;

/// One signed request to the account service.
class ServiceRequest {
public:
    enum class RequestMethod { POST, GET, UPDATE, PUT, PATCH };
    class Builder;

    /// Path and hosts. Without them nothing is sent.
    const std::optional<ServiceURLBuilder>& GetServiceURLBuilder() const { return serviceURLBuilder; }
    void SetServiceURLBuilder(ServiceURLBuilder builder) { serviceURLBuilder = std::move(builder); }
    /// Sent as they are.
    const HTTPRequestHeaders& GetHeads() const { return heads; }
    void SetHeads(HTTPRequestHeaders all) { heads = std::move(all); }
    /// Query of a GET, form of all others.
    const Parameters& GetParameters() const { return parameters; }
    void SetParameters(Parameters all) { parameters = std::move(all); }
    RequestMethod GetMethod() const { return method; }
    void SetMethod(RequestMethod value) { method = value; }
    const IServiceRequestFinishListener& GetRequestFinishListener() const { return requestFinishListener; }
    void SetRequestFinishListener(IServiceRequestFinishListener listener) {
        requestFinishListener = std::move(listener);
    }

private:
    std::optional<ServiceURLBuilder> serviceURLBuilder;
    HTTPRequestHeaders heads;
    Parameters parameters;
    RequestMethod method = RequestMethod::POST;
    IServiceRequestFinishListener requestFinishListener;
};

class ServiceRequest::Builder {
public:
    Builder& SetServiceUrlBuilder(ServiceURLBuilder builder) {
        _request.SetServiceURLBuilder(std::move(builder));
        return *this;
    }
    Builder& SetHeads(HTTPRequestHeaders all) {
        _request.SetHeads(std::move(all));
        return *this;
    }
    Builder& SetParameters(Parameters all) {
        _request.SetParameters(std::move(all));
        return *this;
    }
    Builder& SetMethod(RequestMethod value) {
        _request.SetMethod(value);
        return *this;
    }
    Builder& SetRequestFinishListener(IServiceRequestFinishListener listener) {
        _request.SetRequestFinishListener(std::move(listener));
        return *this;
    }
    ServiceRequest Build() const { return _request; }

private:
    ServiceRequest _request;
};

}  // namespace JUX
