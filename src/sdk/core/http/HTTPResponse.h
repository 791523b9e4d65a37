#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/web/Web.h"

namespace JUX {

class HTTPResponseHeaders {
public:
    /// As the server sent them.
    const WebHeaders& GetOriginalHeaders() const { return originalHeaders; }
    void SetOriginalHeaders(WebHeaders headers) { originalHeaders = std::move(headers); }
    /// Empty when there is none. Letter case doesn't count: newer servers send small letters.
    std::string Get(std::string_view name) const;

private:
    WebHeaders originalHeaders;
};

class HTTPResponseBody {
public:
    HTTPResponseBody(std::string contentType, std::string bytes)
        : contentType(std::move(contentType)), body(std::move(bytes)) {}

    /// That of the form which it answers; empty for a GET.
    const std::string& GetContentType() const { return contentType; }
    const std::string& GetString() const { return body; }

private:
    std::string contentType;
    std::string body;
};

class HTTPResponse {
public:
    int GetCode() const { return code; }
    void SetCode(int status) { code = status; }
    bool IsSuccess() const { return code >= 200 && code <= 299; }

    HTTPResponseHeaders& GetHeaders() { return headers; }
    const HTTPResponseHeaders& GetHeaders() const { return headers; }

    /// Only successes have one; always there with status 200.
    const std::optional<HTTPResponseBody>& GetBody() const { return body; }
    void SetBody(HTTPResponseBody text) { body = std::move(text); }
    /// Its text, or none.
    std::string GetString() const { return body ? body->GetString() : ""; }

private:
    int code = 0;
    HTTPResponseHeaders headers;
    std::optional<HTTPResponseBody> body;
};

}  // namespace JUX
