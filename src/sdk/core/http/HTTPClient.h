#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/life/Ref.h"
#include "engine/web/Web.h"
#include "sdk/core/foundation/JUXQuenbyBehaviour.h"
#include "sdk/core/http/HTTPRequest.h"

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

    Code error;
};

struct HTTPResponse {
    int code = 0;
    WebHeaders headers;
    std::optional<std::string> body;  // of a success; always there with status 200

    bool IsSuccess() const { return code >= 200 && code <= 299; }
};

/// How a call ended: with a response, or else with an exception.
struct HTTPTaskResult {
    std::optional<HTTPResponse> response;
    std::optional<HTTPException> t;
};
/// Gets the sender's own request back, never an intercepted copy.
using HTTPCallback = std::function<void(const HTTPRequest&, const HTTPTaskResult&)>;

/// Sees each attempt of a client and may change what goes out.
class HTTPInterceptor {
public:
    virtual ~HTTPInterceptor() = default;
    virtual void InterceptRequest(HTTPRequest&) {}
    virtual void InterceptResponse(const HTTPRequest&, const HTTPResponse&) {}
    virtual void InterceptException(const HTTPRequest&, const HTTPException&) {}
};

/// A prepared request. It goes on although its client or this handle has gone.
class HTTPCall {
public:
    /// Sends it. What fails while it is being prepared is reported at once, everything else in a later frame.
    void Execute(HTTPCallback callback);
    /// Says yes and changes nothing: whoever gives up on a call ignores its answer.
    bool Cancel(bool mayInterruptIfRunning);

private:
    friend class HTTPClient;
    struct Task;
    std::shared_ptr<Task> _task;
};

/// Sends the SDK's requests through the frame's dispatcher, one each frame.
class HTTPClient {
public:
    explicit HTTPClient(Ref<JUXQuenbyBehaviour> taskManager) : _taskManager(std::move(taskManager)) {}

    HTTPCall Request(HTTPRequest request) const;
    /// They take their turns in the order of their coming.
    void AddHTTPInterceptor(std::shared_ptr<HTTPInterceptor> interceptor);

private:
    Ref<JUXQuenbyBehaviour> _taskManager;
    std::vector<std::shared_ptr<HTTPInterceptor>> _interceptors;
};

namespace HTTPFactory {
/// On the dispatcher that the current configuration names.
HTTPClient CreateHTTPClient();
}  // namespace HTTPFactory

}  // namespace JUX
