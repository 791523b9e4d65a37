/*
 * Sends requests to complete addresses and reduces each outcome to an error code, a status or
 * headers, and a text. Each request method wraps the caller's delegate in a callback object and
 * hands it to the gateway together with time-outs and a headers delegate. CallbackForGeneral
 * reports the status, GetCallbackForHeaders the response headers. Both use the same two error
 * codes, so callers can treat failures alike whichever form they choose.
 */
#include "sdk/core/service/LegacyServiceClient.h"

#include <utility>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/service/CommonHeaders.h"

namespace JUX {
namespace {

constexpr const char* connectionFailed = "4000";
constexpr const char* unusable = "6000";

// Zero or less writes no line; 5000 writes "getRequest timeOut:5000".
void LogTimeout(int milliseconds) {
    if (milliseconds > 0)
        UniformLogger::Info("JUXService", "getRequest timeOut:" + std::to_string(milliseconds));
}

HTTPRequestConfig WithTimeouts(int connectTimeOut, int soTimeOut) {
    return HTTPRequestConfig::Builder().ConnectTimeOut(connectTimeOut).ReadTimeOut(soTimeOut).Build();
}

/// Tells the status. "Not modified" is an answer, too.
class CallbackForGeneral : public IAPIGatewayCallback {
public:
    explicit CallbackForGeneral(LegacyServiceClient::GeneralRequestDelegate generalRequestDelegate)
        : _generalRequestDelegate(std::move(generalRequestDelegate)) {}

    void OnResponse(const HTTPRequest&, const HTTPResponse& response) override {
        const int status = response.GetCode();
        // With 304 the delegate gets no error, so it has to look at the status to tell it from
        // 200. With any other status the text of the response is dropped: 404 gives "6000", 404
        // and an empty text.
        if (status == 200 || status == 304)
            _generalRequestDelegate(JUXError::NoneError(), status, response.GetString());
        else
            _generalRequestDelegate(JUXError::Error(unusable), status, "");
    }
    void OnConnectionError(const HTTPRequest&, const HTTPException&) override {
        // The status is 0 here, since the exception isn't read; a caller can't learn the kind of
        // failure from it.
        _generalRequestDelegate(JUXError::Error(connectionFailed), 0, "");
    }

private:
    LegacyServiceClient::GeneralRequestDelegate _generalRequestDelegate;
};

class GetCallbackForHeaders : public IAPIGatewayCallback {
public:
    explicit GetCallbackForHeaders(LegacyServiceClient::HeadersRequestDelegate headersRequestDelegate)
        : _headersRequestDelegate(std::move(headersRequestDelegate)) {}

    void OnResponse(const HTTPRequest&, const HTTPResponse& response) override {
        // Stricter than CallbackForGeneral: 304 is an error here. The delegate doesn't get the
        // status, only "6000" with no headers and no text.
        if (response.GetCode() != 200) return _headersRequestDelegate(JUXError::Error(unusable), {}, "");
        _headersRequestDelegate(JUXError::NoneError(), response.GetHeaders().GetOriginalHeaders(),
                                response.GetString());
    }
    void OnConnectionError(const HTTPRequest&, const HTTPException&) override {
        _headersRequestDelegate(JUXError::Error(connectionFailed), {}, "");
    }

private:
    LegacyServiceClient::HeadersRequestDelegate _headersRequestDelegate;
};

}  // namespace

// The empty base makes the url of each request the complete address. No builder is passed, so
// Create supplies the default one.
LegacyServiceClient::LegacyServiceClient(const std::string& gameId, const std::string& udid)
    : _apiGateway(APIGateway::Create("", gameId, udid)) {
    // The addresses are free to choose here, hence the interceptor that checks the domain before
    // it adds the user agent.
    AddHTTPInterceptor(std::make_shared<HTTPHeadersInterceptor>());
}

void LegacyServiceClient::AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor) {
    _apiGateway.AddHTTPInterceptor(std::move(interceptor));
}

HTTPCall LegacyServiceClient::GetRequest(const std::string& url, const Parameters& parameters,
                                         int connectTimeOut, int soTimeOut,
                                         HTTPRequestHeadersDelegate headers,
                                         GeneralRequestDelegate answered) const {
    // Designated initialisers must follow the order in which Options declares its members. Those
    // left out, such as customHeads and urlToLog, stay empty.
    return _apiGateway.Get(
        url, parameters,
        {.headersDelegate = std::move(headers), .requestConfig = WithTimeouts(connectTimeOut, soTimeOut)},
        std::make_shared<CallbackForGeneral>(std::move(answered)));
}

HTTPCall LegacyServiceClient::GetRequest(const std::string& url, const Parameters& parameters, int soTimeOut,
                                         HTTPRequestHeadersDelegate headers, HeadersRequestDelegate answered,
                                         const std::string& urlToLog) const {
    LogTimeout(soTimeOut);
    // This form has no parameter for the connect time-out and passes 0 for it; soTimeOut becomes
    // the read time-out.
    return _apiGateway.Get(url, parameters,
                           {.headersDelegate = std::move(headers),
                            .requestConfig = WithTimeouts(0, soTimeOut),
                            .urlToLog = urlToLog},
                           std::make_shared<GetCallbackForHeaders>(std::move(answered)));
}

HTTPCall LegacyServiceClient::PostRequest(const std::string& url, const Parameters& form, int connectTimeOut,
                                          int soTimeOut, HTTPRequestHeadersDelegate headers,
                                          GeneralRequestDelegate answered) const {
    LogTimeout(soTimeOut);
    // The form travels in the body, so the url is sent as given, without parameters added to it.
    return _apiGateway.Post(
        url, form,
        {.headersDelegate = std::move(headers), .requestConfig = WithTimeouts(connectTimeOut, soTimeOut)},
        std::make_shared<CallbackForGeneral>(std::move(answered)));
}

}  // namespace JUX
