#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "sdk/core/foundation/OrderedMap.h"

namespace JUX {

/// Asked for headers when the request goes out.
using HTTPRequestHeadersDelegate = std::function<HTTPHeaders()>;

/// How long a request may take, in milliseconds. Both times add up; less than a second in all means no limit.
struct HTTPRequestConfig {
    int connectTimeOut = 15000;
    int readTimeOut = 15000;
};

/// A form, written out once: what is signed and digested is what is sent.
struct HTTPPostRequestBody {
    static constexpr std::string_view contentType = "application/x-www-form-urlencoded";

    explicit HTTPPostRequestBody(const Parameters& parameters);

    Parameters parameters;
    std::string content;
};

/// One request, as its sender keeps it. It goes out as a copy that the interceptors may change.
struct HTTPRequest {
    class Builder;

    /// The address without its query, which may hold tokens.
    std::string UrlForLogs() const;

    std::string url;
    std::string method;  // GET or POST
    HTTPHeaders headers;
    HTTPRequestHeadersDelegate headersDelegate;
    std::optional<HTTPPostRequestBody> body;
    HTTPRequestConfig config;
    Parameters parameters;  // of the query and the form together
    std::string urlToLog;   // in place of the address, when its path holds a secret too
};

class HTTPRequest::Builder {
public:
    Builder& URL(const std::string& url);
    /// Appends the parameters as a query.
    Builder& URL(const std::string& url, const Parameters& parameters);
    Builder& URLToLog(std::string url);
    Builder& Method(std::string method);
    Builder& Headers(HTTPHeaders headers);
    Builder& HeadersDelegate(HTTPRequestHeadersDelegate headers);
    Builder& RequestConfig(HTTPRequestConfig config);
    Builder& Body(HTTPPostRequestBody body);
    HTTPRequest Build() const { return _request; }

private:
    void Collect(const Parameters& parameters);

    HTTPRequest _request;
};

}  // namespace JUX
