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
using JUXServiceClientResponseListener = Callback<void(const JUXServiceClientResponse&)>;

/// Signed requests of a module to its own service. The services derive from it and name their requests.
class SimpleServiceClient {
protected:
    /// As the configured game on this device.
    SimpleServiceClient(const std::string& baseURL, const std::string& apiVersion);
    ~SimpleServiceClient() = default;

    void Get(const std::string& path, const Parameters& parameters, HTTPRequestHeadersDelegate headers,
             JUXServiceClientResponseListener listener) const;
    void Post(const std::string& path, const Parameters& form, HTTPRequestHeadersDelegate headers,
              JUXServiceClientResponseListener listener) const;

    const JUXConfiguration& configuration;

private:
    APIGateway _apiGateway;
};

}  // namespace JUX
