/*
 * Queues a request on the dispatcher, sends it from there as a web request and keeps the answer
 * for its listener to read. OpenConnection comes first, then the time limits and headers, then
 * List or Create, since Prepare reads those settings only when the queued task runs. The queued
 * task and the web callback both hold the connection, so it lives until it is answered.
 */
#include "sdk/core/http/HTTPConnection.h"

#include <stdexcept>
#include <utility>

#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

void Log(const std::string& line) {
    UniformLogger::Info("HTTPConnection", line);
}

}  // namespace

void HTTPConnection::OpenConnection(const HTTPRequest&) {
    Log("create android native HTTPURLConnection");
    if (!_taskManager) throw std::runtime_error("the dispatcher has gone");
}

void HTTPConnection::List(const HTTPRequest& request, ResponseListener listener) {
    Log("list");
    // Captures the request by value: the one passed in is a local of the sending task and has gone
    // by the time this runs.
    AddTask([=, self = shared_from_this()] {
        Log("listConnect");
        Log("listInternal");
        self->_webRequest = Web::Get(self->Prepare(request, ""), self->Answering(listener));
    });
}

void HTTPConnection::Create(const HTTPRequest& request, ResponseListener listener) {
    Log("create");
    AddTask([=, self = shared_from_this()] {
        Log("createConnect");
        Log("createInternal");
        // Relies on the sender having checked that a POST has a body.
        const HTTPPostRequestBody& body = *request.GetBody();
        self->_webRequest = Web::Post(self->Prepare(request, body.GetContentType()), body.GetContent(),
                                      self->Answering(listener));
    });
}

void HTTPConnection::AddTask(std::function<void()> task) {
    _taskManager->AddRunnable({_taskManager.Get(), std::move(task)});
}

WebRequest HTTPConnection::Prepare(const HTTPRequest& request, std::string contentType) {
    Log("sendWebRequest pre");
    _contentType = std::move(contentType);
    // Whole seconds, cut off: 15000 and 15000 give 30, but 400 and 500 give 0, which means no
    // limit.
    WebRequest sent{.address = request.GetURL(),
                    .timeout = (_connectTimeout + _readTimeout) / 1000,
                    .isSecret = true};  // each names the device, most have a key or a token
    Log("webRequest.timeout:" + std::to_string(sent.timeout));
    if (const std::string* charset = _headers.Find("Charset"); !charset || charset->empty())
        _headers.Set("Charset", "UTF-8");
    // The form's type replaces one that the sender set; a GET has none and leaves the header
    // alone.
    if (!_contentType.empty()) _headers.Set("Content-Type", _contentType);
    for (const auto& [name, value] : _headers) {
        // Names only, since the values may be secret.
        Log("key:" + name);
        sent.headers.emplace_back(name, value);
    }
    return sent;
}

WebCallback HTTPConnection::Answering(ResponseListener listener) {
    return {_taskManager.Get(), [=, self = shared_from_this()](const WebAnswer& answer) {
                Log("sendWebRequest ok");
                if (answer.Failed()) Log(answer.error);
                // Stored before the listener is called, because the listener reads it through this
                // connection.
                self->_answer = answer;
                listener(*self);
            }};
}

WebHeaders HTTPConnection::GetHeaderFields() const {
    if (!_answer) return {};
    for (const auto& [name, value] : _answer->headers)
        Log("response:" + name);
    return _answer->headers;
}

}  // namespace JUX
