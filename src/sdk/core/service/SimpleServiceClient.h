#pragma once

#include <string>

#include "engine/core/life/Callback.h"
#include "engine/system/JsonFwd.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/core/service/APIGateway.h"

namespace JUX {

/// How a simple request ended.
struct JUXServiceClientResponse {
    bool IsSuccess() const { return failCode == 0 && businessErrorCode == 0; }

    int failCode = 0;  // 1001 the connection or server failed, 5001 an unreadable answer, or the status
    int businessErrorCode = 0;       // the service's own
    const Json* response = nullptr;  // unless it failed
};

/// Told once how it ended.
struct JUXServiceClientResponseListener : Callback<void(const JUXServiceClientResponse&)> {
    using Callback::Callback;

    void OnSuccess(const Json& response) const { (*this)({.response = &response}); }
    void OnBusinessError(int businessErrorCode, const Json& response) const {
        (*this)({.businessErrorCode = businessErrorCode, .response = &response});
    }
    void OnFail(int failCode) const { (*this)({.failCode = failCode}); }
};

/// Signed requests of a module to its own service. The services derive from it and name their requests.
class SimpleServiceClient {
protected:
    /// As the configured game on this device.
    SimpleServiceClient();
    virtual ~SimpleServiceClient() = default;

    /// Paths follow directly on it.
    virtual std::string BaseURL() const = 0;
    virtual std::string APIVersion() const = 0;

    void Get(const std::string& path, const Parameters& parameters,
             HTTPRequestHeadersDelegate headersDelegate, JUXServiceClientResponseListener listener) const;
    void Post(const std::string& path, const Parameters& form, HTTPRequestHeadersDelegate headersDelegate,
              JUXServiceClientResponseListener listener) const;
    static int ConnectTimeout() { return 15000; }
    static int ReadTimeout() { return 15000; }

    const JUXConfiguration& configuration;

private:
    APIGateway Gateway() const;
    static APIGateway::Options OptionsWith(HTTPRequestHeadersDelegate headersDelegate);
};

}  // namespace JUX
