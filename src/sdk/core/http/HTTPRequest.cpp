/*
 * Builds requests step by step and writes their parameters out as queries and forms. Whatever
 * enters through an address, a parameter list or a body also goes through Collect into one common
 * set, which GetRawParameters returns. The builder changes its own copy, so a request made by
 * NewBuilder leaves the first one as it was.
 */
#include "sdk/core/http/HTTPRequest.h"

#include <stdexcept>

#include "sdk/core/foundation/TextHelpers.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

/// "name=value&name=value".
void Append(std::string& text, const std::string& name, std::string_view value) {
    if (!text.empty()) text += '&';
    // Both sides are escaped, so that a '&' or '=' inside a value can't be taken for a separator.
    text += URLEncodeHelper::EscapeURL(name, false) + '=' + URLEncodeHelper::EscapeURL(value, false);
}

/// Names and values of a query as they stand. It ends at the first piece that is none, or comes twice.
Parameters ParseQuery(std::string_view url) {
    Parameters found;
    // A backslash opens and ends a query just as a question mark does: "h?a=1&b=2?c=3" leaves
    // "a=1&b=2".
    const std::size_t begin = url.find_first_of("?\\");
    if (begin == url.npos) return found;
    std::string_view rest = url.substr(begin + 1);
    rest = rest.substr(0, rest.find_first_of("?\\"));
    while (true) {
        const std::string_view piece = rest.substr(0, rest.find('&'));
        const std::size_t equals = piece.find('=');
        // With "a=1&b" the first piece is kept and "b" ends the search. A lone "?" ends here too,
        // with nothing found.
        if (equals == piece.npos || found.Find(piece.substr(0, equals))) {
            UniformLogger::Warn("HTTPRequest-Builder", "a part of the query can't be read");
            return found;
        }
        // Splits at the first '=' only: "a=b=c" is the name "a" with the value "b=c".
        found.Set(std::string(piece.substr(0, equals)), std::string(piece.substr(equals + 1)));
        // A piece as long as the rest has no '&' behind it and is the last.
        if (piece.size() == rest.size()) return found;
        rest.remove_prefix(piece.size() + 1);
    }
}

}  // namespace

void HTTPRequestHeaders::AddHeader(std::string name, std::string value) {
    if (Find(name)) throw std::invalid_argument(name + " is there already");
    Set(std::move(name), std::move(value));
}

HTTPRequestConfig::Builder HTTPRequestConfig::NewBuilder() const {
    return Builder(*this);
}

HTTPRequestConfig::Builder& HTTPRequestConfig::Builder::ConnectTimeOut(int milliseconds) {
    _config.connectTimeOut = milliseconds;
    return *this;
}

HTTPRequestConfig::Builder& HTTPRequestConfig::Builder::ReadTimeOut(int milliseconds) {
    _config.readTimeOut = milliseconds;
    return *this;
}

HTTPPostRequestBody::HTTPPostRequestBody(const Parameters& parameters) : parameters(parameters) {
    for (const auto& [name, value] : parameters) {
        // A parameter without a value is left out of the content but stays in the form that
        // GetForm returns.
        if (value)
            Append(content, name, *value);
        else
            UniformLogger::Warn("HTTPRequestStringBody",
                                "param " + name + " is null,make sure param is valid!");
    }
}

std::string HTTPRequest::UrlForLogs() const {
    const std::string& shown = urlToLog.empty() ? url : urlToLog;
    // The cut applies to the replacement text as well; without a question mark the whole text is
    // shown.
    return shown.substr(0, shown.find('?'));
}

using Builder = HTTPRequest::Builder;

Builder HTTPRequest::NewBuilder() const {
    return Builder(*this);
}

Builder& Builder::URL(const std::string& url) {
    Collect(ParseQuery(url));
    _request.url = url;
    return *this;
}

Builder& Builder::URL(const std::string& url, const Parameters& parameters) {
    // Sets the bare address and collects its own query first, so parameters given separately win
    // over equal names in it.
    URL(url);
    Collect(parameters);
    std::string query;
    // Unlike in a form, a missing value is sent here, as "name=".
    for (const auto& [name, value] : parameters)
        Append(query, name, value.value_or(""));
    // "h/p" becomes "h/p?a=1" and "h/p?x=2" becomes "h/p?x=2&a=1"; without parameters the address
    // stays as it is.
    if (!query.empty()) _request.url += (url.find('?') == url.npos ? '?' : '&') + query;
    return *this;
}

Builder& Builder::URLToLog(std::string url) {
    _request.urlToLog = std::move(url);
    return *this;
}

Builder& Builder::Method(std::string method) {
    _request.method = std::move(method);
    return *this;
}

Builder& Builder::Headers(HTTPRequestHeaders headers) {
    _request.headers = std::move(headers);
    return *this;
}

Builder& Builder::HeadersDelegate(HTTPRequestHeadersDelegate headers) {
    _request.headersDelegate = std::move(headers);
    return *this;
}

Builder& Builder::RequestConfig(HTTPRequestConfig config) {
    _request.httpRequestConfig = config;
    return *this;
}

Builder& Builder::Body(HTTPPostRequestBody body) {
    // Has to happen before the body is moved away in the next step.
    Collect(body.GetForm());
    _request.body = std::move(body);
    return *this;
}

void Builder::Collect(const Parameters& parameters) {
    _request.parameters.AddAll(parameters);
    // Only names are logged, because values may hold tokens.
    for (const auto& [name, value] : parameters)
        UniformLogger::Info("HTTPRequest-Builder", name);
}

}  // namespace JUX
