#pragma once

#include <cstddef>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "sdk/core/foundation/OrderedMap.h"

namespace JUX {

/// Letter case counts in the names.
struct HTTPRequestHeaders : OrderedMap<std::string> {
    using OrderedMap::OrderedMap;

    /// For a header that must be new: one that is there throws.
    void AddHeader(std::string name, std::string value);
    /// Those that are there take the new values.
    void AddHeaders(const HTTPRequestHeaders& others) { AddAll(others); }
};

/// Asked for headers each time when the request goes out.
using HTTPRequestHeadersDelegate = std::function<HTTPRequestHeaders()>;

/// How a request is sent. Both times are in milliseconds and add up; less than a second in all means no
/// limit.
class HTTPRequestConfig {
public:
    class Builder;

    int GetConnectTimeOut() const { return connectTimeOut; }
    void SetConnectTimeOut(int milliseconds) { connectTimeOut = milliseconds; }
    int GetReadTimeOut() const { return readTimeOut; }
    void SetReadTimeOut(int milliseconds) { readTimeOut = milliseconds; }
    Builder NewBuilder() const;

private:
    int connectTimeOut = 15000;
    int readTimeOut = 15000;
};

/// Begins without any limits.
class HTTPRequestConfig::Builder {
public:
    Builder() { ConnectTimeOut(0).ReadTimeOut(0); }
    explicit Builder(const HTTPRequestConfig& config) : _config(config) {}

    Builder& ConnectTimeOut(int milliseconds);
    Builder& ReadTimeOut(int milliseconds);
    HTTPRequestConfig Build() const { return _config; }

private:
    HTTPRequestConfig _config;
};

/// A form, written out once: what is signed and digested is what is sent.
class HTTPPostRequestBody {
public:
    explicit HTTPPostRequestBody(const Parameters& parameters);

    static std::string GetContentType() { return "application/x-www-form-urlencoded"; }
    const Parameters& GetForm() const { return parameters; }
    const std::string& GetContent() const { return content; }
    const std::string& GetBytes() const { return content; }
    std::size_t Length() const { return content.size(); }

private:
    Parameters parameters;
    std::string content;
};

/// One request, as its sender keeps it. It goes out as a copy that the interceptors may change.
class HTTPRequest {
public:
    class Builder;

    const std::string& GetURL() const { return url; }
    /// The address without its query, which may hold tokens.
    std::string UrlForLogs() const;
    const std::string& GetMethod() const { return method; }  // GET or POST
    const std::optional<HTTPPostRequestBody>& GetBody() const { return body; }
    const HTTPRequestConfig& GetHTTPRequestConfig() const { return httpRequestConfig; }
    /// Those of the query and the form together.
    const Parameters& GetRawParameters() const { return parameters; }

    HTTPRequestHeaders& GetHeaders() { return headers; }
    const HTTPRequestHeaders& GetHeaders() const { return headers; }
    void SetHeaders(HTTPRequestHeaders all) { headers = std::move(all); }
    const HTTPRequestHeadersDelegate& GetHeadersDelegate() const { return headersDelegate; }

    /// A builder that begins with all that this request holds.
    Builder NewBuilder() const;

private:
    std::string url;
    std::string urlToLog;  // in place of the address, when its path holds a secret too
    std::string method;
    HTTPRequestHeaders headers;
    HTTPRequestHeadersDelegate headersDelegate;
    std::optional<HTTPPostRequestBody> body;
    HTTPRequestConfig httpRequestConfig;
    Parameters parameters;
};

class HTTPRequest::Builder {
public:
    Builder() = default;
    explicit Builder(const HTTPRequest& request) : _request(request) {}

    Builder& URL(const std::string& url);
    /// Appends the parameters as a query.
    Builder& URL(const std::string& url, const Parameters& parameters);
    Builder& URLToLog(std::string url);
    Builder& Method(std::string method);
    Builder& Headers(HTTPRequestHeaders headers);
    Builder& HeadersDelegate(HTTPRequestHeadersDelegate headers);
    Builder& RequestConfig(HTTPRequestConfig config);
    Builder& Body(HTTPPostRequestBody body);
    HTTPRequest Build() const { return _request; }

private:
    void Collect(const Parameters& parameters);

    HTTPRequest _request;
};

}  // namespace JUX
