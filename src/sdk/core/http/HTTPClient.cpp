#include "sdk/core/http/HTTPClient.h"

#include <algorithm>
#include <utility>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

struct HTTPCall::Task : std::enable_shared_from_this<Task> {
    void Run();
    void Send();
    void RequestReturn(const WebAnswer& answer);

    void Prepare();
    HTTPResponse ReadResponse(const WebAnswer& answer) const;
    void Fail(const HTTPException& exception);
    void Finish(const HTTPTaskResult& result) {
        if (callback) std::exchange(callback, nullptr)(request, result);
    }

    HTTPRequest request;
    HTTPRequest processedRequest;
    Ref<JUXQuenbyBehaviour> taskManager;
    std::vector<std::shared_ptr<HTTPInterceptor>> interceptors;
    HTTPCallback callback;
};

namespace {

constexpr const char* clientTag = "HTTPClient";
constexpr const char* connectionTag = "HTTPConnection";

void LogConnection(const std::string& line) {
    UniformLogger::Info(connectionTag, line);
}

WebRequest ToWebRequest(const HTTPRequest& request) {
    WebRequest sent{.address = request.url,
                    .timeout = (request.config.connectTimeOut + request.config.readTimeOut) / 1000,
                    .isSecret = true};  // each names the device, most have a key or a token
    LogConnection("webRequest.timeout:" + std::to_string(sent.timeout));
    HTTPHeaders headers = request.headers;
    if (const std::string* charset = headers.Find("Charset"); !charset || charset->empty())
        headers.Set("Charset", "UTF-8");
    if (request.body) headers.Set("Content-Type", std::string(HTTPPostRequestBody::contentType));
    for (const auto& [name, value] : headers) {
        LogConnection("key:" + name);
        sent.headers.emplace_back(name, value);
    }
    return sent;
}

}  // namespace

/// Finds what is wrong with the request before it is queued.
void HTTPCall::Task::Run() {
    try {
        Prepare();
    } catch (const std::exception& error) {
        UniformLogger::Exception(clientTag, "Exception in network thread.", error);
        return Finish({.t = HTTPException(HTTPException::NotPrepared, "http error for RuntimeException!!")});
    }
    if (processedRequest.url.empty()) return Fail({HTTPException::NoAddress, "domain is null."});
    const std::string& method = processedRequest.method;
    if (method != "GET" && (method != "POST" || !processedRequest.body))
        return Fail({HTTPException::UnknownMethod, "unsupport request " + method});
    if (!taskManager) return Fail({HTTPException::NotOpened, "http connect error."});
    LogConnection("create android native HTTPURLConnection");
    LogConnection(method == "GET" ? "list" : "create");
    taskManager->AddRunnable({taskManager.Get(), [task = shared_from_this()] { task->Send(); }});
}

void HTTPCall::Task::Prepare() {
    if (request.headersDelegate) {
        UniformLogger::Info(clientTag, "custom headers delegate.");
        request.headers.AddAll(request.headersDelegate());
    }
    processedRequest = request;
    for (const auto& interceptor : interceptors)
        interceptor->InterceptRequest(processedRequest);
}

void HTTPCall::Task::Send() {
    const bool isForm = processedRequest.body.has_value();
    LogConnection(isForm ? "createConnect" : "listConnect");
    LogConnection(isForm ? "createInternal" : "listInternal");
    LogConnection("sendWebRequest pre");
    const WebCallback answered(taskManager.Get(), [task = shared_from_this()](const WebAnswer& answer) {
        task->RequestReturn(answer);
    });
    if (isForm)
        Web::Post(ToWebRequest(processedRequest), processedRequest.body->content, answered);
    else
        Web::Get(ToWebRequest(processedRequest), answered);
}

void HTTPCall::Task::RequestReturn(const WebAnswer& answer) {
    LogConnection("sendWebRequest ok");
    if (answer.Failed()) LogConnection(answer.error);
    if (answer.networkFailed) return Fail({HTTPException::NetworkFailed, "http request error for net."});
    if (answer.StatusFailed()) return Fail({HTTPException::StatusFailed, "http request error for server."});
    HTTPTaskResult result;
    try {
        result.response = ReadResponse(answer);
        for (const auto& interceptor : interceptors)
            interceptor->InterceptResponse(request, *result.response);
    } catch (const std::exception& error) {
        UniformLogger::Exception(clientTag, "", error);
        return Fail({HTTPException::NotRead, "http read error."});
    }
    Finish(result);
}

HTTPResponse HTTPCall::Task::ReadResponse(const WebAnswer& answer) const {
    HTTPResponse response{.code = answer.status, .headers = answer.headers};
    for (const auto& [name, value] : answer.headers)
        LogConnection("response:" + name);
    if (answer.status == 200 || (response.IsSuccess() && !answer.body.empty())) {
        UniformLogger::Info(clientTag, "Response is String.");
        response.body = answer.body;
    }
    return response;
}

void HTTPCall::Task::Fail(const HTTPException& exception) {
    for (const auto& interceptor : interceptors)
        interceptor->InterceptException(request, exception);
    Finish({.t = exception});
}

void HTTPCall::Execute(HTTPCallback callback) {
    UniformLogger::Info("HTTPCall", "task execute");
    _task->callback = std::move(callback);
    _task->Run();
}

bool HTTPCall::Cancel(bool) {
    return true;
}

HTTPCall HTTPClient::Request(HTTPRequest request) const {
    HTTPCall call;
    call._task = std::make_shared<HTTPCall::Task>();
    call._task->request = std::move(request);
    call._task->taskManager = _taskManager;
    call._task->interceptors = _interceptors;
    return call;
}

void HTTPClient::AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor) {
    if (interceptor) _interceptors.push_back(std::move(interceptor));
}

HTTPClient HTTPFactory::CreateHTTPClient() {
    return HTTPClient(&JUXConfigurationManager::SharedInstance().GetConfiguration().QuenbyBehaviour());
}

}  // namespace JUX
