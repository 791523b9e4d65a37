/*
 * Carries a request from its sender to an HTTPConnection and brings the outcome back to one
 * callback. HTTPClient::Request bundles request, connection and interceptors into an HTTPTask, and
 * nothing is sent before HTTPCall::Execute. The task then prepares a copy of the request, lets the
 * interceptors change it, checks it and hands it to the connection, whose answer returns through
 * RequestReturn. Failures after the preparation go through Fail, which tells the interceptors
 * before the callback.
 */
#include "sdk/core/http/HTTPClient.h"

#include <utility>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/core/http/HTTPConnection.h"

namespace JUX {
namespace {
constexpr const char* tag = "HTTPClient";
}

/// One call on its way.
struct HTTPTask : std::enable_shared_from_this<HTTPTask> {
    /// Finds what is wrong with the request before it is queued.
    void RequestInner();
    void Send(const HTTPRequest& processedRequest);
    void RequestReturn(const HTTPConnection& connection);

    HTTPRequest Prepare();
    HTTPResponse ReadResponse(const HTTPConnection& connection) const;
    void Fail(const HTTPException& exception);
    // Leaves null behind, so a second outcome would find nobody to tell, and the task no longer
    // keeps the callback alive.
    std::shared_ptr<HTTPCallback> TakeCallback() { return std::exchange(callback, nullptr); }

    // The sender's own; what the interceptors change is a copy made in Prepare.
    HTTPRequest request;
    std::shared_ptr<HTTPConnection> urlConnection;
    std::vector<std::shared_ptr<HTTPInterceptor>> interceptors;
    std::shared_ptr<HTTPCallback> callback;
};

void HTTPTask::RequestInner() {
    std::optional<HTTPRequest> processedRequest;
    try {
        processedRequest = Prepare();
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "Exception in network thread.", error);
        // Told directly and not through Fail, so the interceptors don't hear of this failure.
        if (const auto told = TakeCallback())
            told->OnConnectionError(request,
                                    {HTTPException::NotPrepared, "http error for RuntimeException!!"});
        return;
    }
    Send(*processedRequest);
}

HTTPRequest HTTPTask::Prepare() {
    if (const auto& headers = request.GetHeadersDelegate()) {
        UniformLogger::Info(tag, "custom headers delegate.");
        // Goes into the kept request before it is copied, so the copy carries these headers and
        // the callback sees them too.
        request.GetHeaders().AddHeaders(headers());
    }
    HTTPRequest processed = request.NewBuilder().Build();
    for (const auto& interceptor : interceptors)
        interceptor->InterceptRequest(processed);
    return processed;
}

void HTTPTask::Send(const HTTPRequest& processed) {
    // Checked on the copy, after the interceptors have had their chance to change it.
    if (processed.GetURL().empty()) return Fail({HTTPException::NoAddress, "domain is null."});
    const std::string& method = processed.GetMethod();
    // A POST needs its body here because HTTPConnection::Create reads it without asking. A GET
    // that has one passes, and the body isn't sent.
    if (method != "GET" && (method != "POST" || !processed.GetBody()))
        return Fail({HTTPException::UnknownMethod, "unsupport request " + method});
    try {
        // Must come before List or Create, which use the dispatcher without testing it.
        urlConnection->OpenConnection(processed);
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "", error);
        return Fail({HTTPException::NotOpened, "http connect error."});
    }
    urlConnection->SetConnectTimeout(processed.GetHTTPRequestConfig().GetConnectTimeOut());
    urlConnection->SetReadTimeout(processed.GetHTTPRequestConfig().GetReadTimeOut());
    urlConnection->Headers(processed.GetHeaders());
    // Holding the task here keeps it alive until the answer, even when the HTTPCall has gone.
    const auto answered = [self = shared_from_this()](HTTPConnection& connection) {
        self->RequestReturn(connection);
        connection.Disconnect();
    };
    if (method == "GET")
        urlConnection->List(processed, answered);
    else
        urlConnection->Create(processed, answered);
}

void HTTPTask::RequestReturn(const HTTPConnection& connection) {
    // Asked first, because without an answer IsHTTPError is true as well and would report the
    // wrong code.
    if (connection.IsNetworkError())
        return Fail({HTTPException::NetworkFailed, "http request error for net."});
    if (connection.IsHTTPError())
        return Fail({HTTPException::StatusFailed, "http request error for server."});
    HTTPResponse response;
    try {
        response = ReadResponse(connection);
        // An interceptor that throws here turns a good answer into NotRead, and Fail then tells
        // all interceptors, also those that have seen the response.
        for (const auto& interceptor : interceptors)
            interceptor->InterceptResponse(request, response);
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "", error);
        return Fail({HTTPException::NotRead, "http read error."});
    }
    if (const auto told = TakeCallback()) told->OnResponse(request, response);
}

HTTPResponse HTTPTask::ReadResponse(const HTTPConnection& connection) const {
    HTTPResponse response;
    response.SetCode(connection.GetResponseCode());
    response.GetHeaders().SetOriginalHeaders(connection.GetHeaderFields());
    std::string body = connection.GetResponse();
    // Status 200 gets a body even when it is empty. A 201 gets one only with text, and a 304 gets
    // none, though it still reaches OnResponse.
    if (response.GetCode() == 200 || (response.IsSuccess() && !body.empty())) {
        UniformLogger::Info(tag, "Response is String.");
        response.SetBody({connection.GetContentType(), std::move(body)});
    }
    return response;
}

void HTTPTask::Fail(const HTTPException& exception) {
    for (const auto& interceptor : interceptors)
        interceptor->InterceptException(request, exception);
    if (const auto told = TakeCallback()) told->OnConnectionError(request, exception);
}

void HTTPCall::Execute(std::shared_ptr<HTTPCallback> callback) const {
    UniformLogger::Info("HTTPCall", "task execute");
    // Needs a handle that came from HTTPClient::Request; one made by default has no task.
    _task->callback = std::move(callback);
    _task->RequestInner();
}

bool HTTPCall::Cancel(bool) const {
    return true;
}

HTTPCall HTTPClient::Request(HTTPRequest request) const {
    const auto task = std::make_shared<HTTPTask>();
    task->request = std::move(request);
    task->urlConnection = std::make_shared<HTTPConnection>(_taskManager);
    // A copy of the list: interceptors added to the client later don't touch this call.
    task->interceptors = _interceptors;
    return HTTPCall(task);
}

void HTTPClient::AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor) {
    // Null is dropped here, so the loops over the interceptors needn't test for it.
    if (interceptor) _interceptors.push_back(std::move(interceptor));
}

HTTPClient HTTPFactory::CreateHTTPClient() {
    return HTTPClient(&JUXConfigurationManager::SharedInstance().GetConfiguration().QuenbyBehaviour());
}

}  // namespace JUX
