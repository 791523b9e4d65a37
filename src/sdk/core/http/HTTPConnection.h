#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/life/Ref.h"
#include "engine/web/Web.h"
#include "sdk/core/foundation/JUXQuenbyBehaviour.h"
#include "sdk/core/http/HTTPRequest.h"

namespace JUX {

/// Takes one request through the frame's dispatcher to its server, and holds what came back.
class HTTPConnection : public std::enable_shared_from_this<HTTPConnection> {
public:
    /// Told in a later frame that the answer is there.
    using ResponseListener = std::function<void(HTTPConnection&)>;

    explicit HTTPConnection(Ref<ITaskManager> taskManager) : _taskManager(std::move(taskManager)) {}

    /// Throws when the dispatcher has gone.
    void OpenConnection(const HTTPRequest& request);
    void SetConnectTimeout(int milliseconds) { _connectTimeout = milliseconds; }
    void SetReadTimeout(int milliseconds) { _readTimeout = milliseconds; }
    void Headers(HTTPRequestHeaders headers) { _headers = std::move(headers); }

    /// Sends a GET.
    void List(const HTTPRequest& request, ResponseListener listener);
    /// Posts the request's form.
    void Create(const HTTPRequest& request, ResponseListener listener);
    /// Ends what is on its way: the listener hears that the network failed.
    void Disconnect() { Web::Abort(_webRequest); }

    // The answer. Until it is there the network counts as failed.
    bool IsNetworkError() const { return !_answer || _answer->networkFailed; }
    bool IsHTTPError() const { return !_answer || _answer->StatusFailed(); }
    int GetResponseCode() const { return _answer ? _answer->status : -1; }
    WebHeaders GetHeaderFields() const;
    /// That of the form that was sent; empty for a GET.
    const std::string& GetContentType() const { return _contentType; }
    std::string GetResponse() const { return _answer ? _answer->body : ""; }

private:
    void AddTask(std::function<void()> task);
    WebRequest Prepare(const HTTPRequest& request, std::string contentType);
    WebCallback Answering(ResponseListener listener);

    Ref<ITaskManager> _taskManager;
    int _connectTimeout = 0;
    int _readTimeout = 0;
    HTTPRequestHeaders _headers;
    std::string _contentType;
    Web::Number _webRequest = 0;  // none yet
    std::optional<WebAnswer> _answer;
};

}  // namespace JUX
