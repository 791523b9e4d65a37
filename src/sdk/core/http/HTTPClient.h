#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/life/Ref.h"
#include "sdk/core/foundation/JUXQuenbyBehaviour.h"
#include "sdk/core/http/HTTPRequest.h"
#include "sdk/core/http/HTTPResponse.h"

namespace JUX {

/// Why a call brought no answer. Its text holds no address.
class HTTPException : public std::runtime_error {
public:
    enum Code {
        NoAddress = 900,
        NotOpened = 901,  // the dispatcher has gone
        NotRead = 902,
        UnknownMethod = 903,
        NotPrepared = 904,  // an interceptor or the headers delegate threw
        NetworkFailed = 905,
        StatusFailed = 906,  // 400 and above
    };

    HTTPException(Code error, const std::string& message) : runtime_error(message), error(error) {}

    Code GetError() const { return error; }
    /// Says the same as this one.
    const std::exception& GetSysException() const { return *this; }

private:
    Code error;
};

/// Told once how a call ended. Gets the sender's own request back, never an intercepted copy.
class HTTPCallback {
public:
    virtual ~HTTPCallback() = default;
    virtual void OnResponse(const HTTPRequest& request, const HTTPResponse& response) = 0;
    virtual void OnConnectionError(const HTTPRequest& request, const HTTPException& exception) = 0;
};

/// Sees each attempt of a client and may change what goes out.
class HTTPInterceptor {
public:
    virtual ~HTTPInterceptor() = default;
    virtual void InterceptRequest(HTTPRequest&) {}
    virtual void InterceptResponse(const HTTPRequest&, const HTTPResponse&) {}
    virtual void InterceptException(const HTTPRequest&, const HTTPException&) {}
};

struct HTTPTask;

/// A prepared request. It goes on although its client or this handle has gone.
class HTTPCall {
public:
    HTTPCall() = default;
    explicit HTTPCall(std::shared_ptr<HTTPTask> task) : _task(std::move(task)) {}

    /// Sends it. What fails while it is being prepared is reported at once, everything else in a later frame.
    void Execute(std::shared_ptr<HTTPCallback> callback) const;
    /// Says yes and changes nothing: whoever gives up on a call ignores its answer.
    bool Cancel(bool mayInterruptIfRunning) const;

private:
    std::shared_ptr<HTTPTask> _task;
};

/// Sends the SDK's requests through the frame's dispatcher, one each frame.
class HTTPClient {
public:
    explicit HTTPClient(Ref<ITaskManager> taskManager) : _taskManager(std::move(taskManager)) {}

    HTTPCall Request(HTTPRequest request) const;
    /// They take their turns in the order of their coming.
    void AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor);

private:
    Ref<ITaskManager> _taskManager;
    std::vector<std::shared_ptr<HTTPInterceptor>> _interceptors;
};

namespace HTTPFactory {
/// On the dispatcher that the current configuration names.
HTTPClient CreateHTTPClient();
}  // namespace HTTPFactory

}  // namespace JUX
