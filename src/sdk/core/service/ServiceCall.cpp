/*
 * Sends a service request to one host after another until one of them answers. Call picks the
 * member function for the method and starts a RepeatRequestResponseListener, which keeps the hosts
 * still to be tried. Each attempt goes through the shared gateway, and APIGatewayCallback turns
 * its outcome into a pair of codes and a text. The listener then either repeats with the next host
 * or passes the result to the request's finish listener.
 */
#include "sdk/core/service/ServiceCall.h"

#include <utility>

#include "sdk/core/service/CommonHeaders.h"

namespace JUX {
namespace {

class JUXSignHeadersBuilder : public AbstractSignHeadersBuilder {
public:
    using AbstractSignHeadersBuilder::AbstractSignHeadersBuilder;

private:
    std::string GetResourceFromPath(const std::string& path) const override {
        constexpr std::string_view client = "/client/";
        // Cuts the marker out with both its slashes: "/v1/client/login" gives "/v1login" and
        // "/client/user/login" gives "user/login". A path without the marker gives an empty
        // resource, which AddSign leaves out of the signed text.
        return path.find(client) == path.npos ? "" : Without(path, client);
    }
};

/// Translates an outcome into the request layer's codes.
class APIGatewayCallback : public IAPIGatewayCallback {
public:
    explicit APIGatewayCallback(ServiceCallResponseListener listener) : _listener(std::move(listener)) {}

    void OnResponse(const HTTPRequest&, const HTTPResponse& response) override {
        const int status = response.GetCode();
        // The first code is the HTTP status, the second the outcome for the caller: 200 gives 0
        // and the text, 404 gives 6000 and no text.
        if (status == 200)
            _listener({{status, 0, "success"}, response.GetString()});
        else
            _listener({{status, 6000, "fail"}, ""});
    }
    void OnConnectionError(const HTTPRequest&, const HTTPException& exception) override {
        // The exception's code takes the place of the HTTP status, and the listener above uses it
        // to decide about another host.
        const auto code = exception.GetError();
        _listener({{code, BusinessErrorOf(code), exception.GetSysException().what()}, ""});
    }

private:
    static int BusinessErrorOf(HTTPException::Code code) {
        switch (code) {
            case HTTPException::NoAddress:
            case HTTPException::UnknownMethod:
                return 3000;
            case HTTPException::StatusFailed:
                // Passes the exception's own code on instead of a common one.
                return code;
            default:
                return 4000;
        }
    }

    ServiceCallResponseListener _listener;
};

/// A request on its way from host to host.
class RepeatRequestResponseListener : public std::enable_shared_from_this<RepeatRequestResponseListener> {
public:
    using Attempt = void (ServiceCall::*)(const std::string& prefix, const std::string& path,
                                          const Parameters& parameters, const HTTPRequestHeaders& heads,
                                          ServiceCallResponseListener listener) const;

    // Call and request are kept as copies, because the answer may come when the caller's objects
    // are gone. There must be at least one prefix, since Repeat takes the first unchecked.
    RepeatRequestResponseListener(const ServiceCall& call, Attempt attempt, const ServiceRequest& request,
                                  std::vector<std::string> prefixes)
        : _call(call), _attempt(attempt), _request(request), _prefixes(std::move(prefixes)) {}

    /// Asks the first host that is left.
    void Repeat() {
        // The callback holds a shared pointer to this object, which keeps it alive until the
        // answer is there. That works only if a shared pointer owns the object already, as Call
        // sees to with make_shared.
        const auto answered = [self = shared_from_this()](const RequestResponse& response) {
            self->OnReponse(response);
        };
        (_call.*_attempt)(_prefixes.front(), _request.GetServiceURLBuilder()->GetPath(),
                          _request.GetParameters(), _request.GetHeads(), answered);
    }

private:
    void OnReponse(const RequestResponse& response) {
        // With hosts A and B, a NotOpened from A removes A and asks B. If B answers 200, B is
        // picked and the finish listener gets "0" with the data. If B gives NotOpened too, no host
        // is picked and the listener gets "4000" with an empty text.
        if (CanSelectThisPrefixe(response.error.requestError)) {
            _request.GetServiceURLBuilder()->SetPickPrefix(_prefixes.front());
        } else if (_prefixes.size() > 1) {
            // Done only while another host is left, so the list never becomes empty. The return
            // keeps the finish listener from being called before the last attempt is over.
            _prefixes.erase(_prefixes.begin());
            return Repeat();
        }
        // A request may come without a finish listener; its outcome is then dropped.
        if (const auto& finished = _request.GetRequestFinishListener())
            finished(JUXError::Error(std::to_string(response.error.businessErrorCode)), response.data);
    }

    /// Whether the host could be reached, whatever it said.
    static bool CanSelectThisPrefixe(int requestError) { return !IsNeedRetry(requestError); }
    static bool IsNeedRetry(int requestError) {
        // The number is either an HTTP status or an exception code, so the two must not overlap.
        // UnknownMethod and StatusFailed aren't in the list and end the round even if hosts are
        // left.
        return requestError == HTTPException::NoAddress || requestError == HTTPException::NotOpened ||
               requestError == HTTPException::NotRead || requestError == HTTPException::NetworkFailed;
    }

    ServiceCall _call;
    Attempt _attempt;
    ServiceRequest _request;
    std::vector<std::string> _prefixes;  // not yet given up, the one in use first
};

RepeatRequestResponseListener::Attempt AttemptOf(ServiceRequest::RequestMethod method) {
    switch (method) {
        case ServiceRequest::RequestMethod::POST:
            return &ServiceCall::Post;
        case ServiceRequest::RequestMethod::GET:
            return &ServiceCall::Get;
        case ServiceRequest::RequestMethod::PUT:
            return &ServiceCall::Put;
        case ServiceRequest::RequestMethod::PATCH:
            return &ServiceCall::Path;
        default:
            // Tells Call that there is no way to send this method.
            return nullptr;
    }
}

}  // namespace

ServiceCall::ServiceCall(const std::string& gameId, const std::string& secretKey, const std::string& udid) {
    // Filled by position: the order must stay that of the struct's members. The third value goes
    // out as "JUX-Ver".
    const ServiceDefaultCommonHeadsBuilder commonHeads{gameId, secretKey, "2.3", udid};
    // The base is empty because each attempt brings its own host as prefix.
    const auto gateway = std::make_shared<APIGateway>(
        APIGateway::Create("", gameId, udid, std::make_shared<JUXSignHeadersBuilder>(commonHeads)));
    gateway->AddHTTPInterceptor(std::make_shared<HTTPCustomCommonInterceptor>());
    _apiGateway = gateway;
}

void ServiceCall::Call(const ServiceRequest& request) const {
    const auto attempt = AttemptOf(request.GetMethod());
    // Without a known method, a URL builder or a prefix nothing is sent, and the finish listener
    // isn't called.
    if (!attempt || !request.GetServiceURLBuilder()) return;
    const auto prefixes = request.GetServiceURLBuilder()->GetPrefixes();
    if (!prefixes.empty())
        std::make_shared<RepeatRequestResponseListener>(*this, attempt, request, prefixes)->Repeat();
}

void ServiceCall::Get(const std::string& prefix, const std::string& path, const Parameters& parameters,
                      const HTTPRequestHeaders& heads, ServiceCallResponseListener listener) const {
    // The heads are sent along but aren't covered by "JUX-Sign", which the builder makes from path
    // and parameters. The returned call is dropped, so the outcome comes only through the
    // listener.
    _apiGateway->Get(prefix + path, parameters, {.customHeads = heads},
                     std::make_shared<APIGatewayCallback>(std::move(listener)));
}

void ServiceCall::Post(const std::string& prefix, const std::string& path, const Parameters& parameters,
                       const HTTPRequestHeaders& heads, ServiceCallResponseListener listener) const {
    // Differs from Get in that the parameters travel as a form in the body.
    _apiGateway->Post(prefix + path, parameters, {.customHeads = heads},
                      std::make_shared<APIGatewayCallback>(std::move(listener)));
}

}  // namespace JUX
