#include "sdk/modules/account/AccountRequest.h"

#include <utility>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/modules/account/login/AuthorizationProfiles.h"

namespace JUX {
namespace {

class AccountListener : public ServiceBaseListener {
public:
    AccountListener(const AccountRequest& request, AccountAnswerReader reader)
        : _request(request), _reader(std::move(reader)) {}

protected:
    bool OnFinishedStart(const JUXError&, const std::string&) override {
        if (_reader.isAwaited()) return false;
        UniformLogger::Warn(_request.sender.tag, _request.sender.warning);
        return true;
    }
    Report OnExceptionOccurred(const JUXError& error) override {
        if (error.IsNone() && _request.isEmptyUnreadable) return Unreadable();
        return _reader.fail(JUXError::Instantiated(error, _request.codeMap, _request.codes.unknown));
    }
    Report OnBusinessError(int errorCode, const Json& response) override {
        Report report = _reader.readRefusal ? _reader.readRefusal(errorCode, response) : nullptr;
        if (report) return report;
        return _reader.fail(JUXError::Instantiated(_request.codes.refused, "20", errorCode));
    }
    Report OnSuccess(const Json& response) override { return _reader.read(response); }
    Report OnSysException(const std::exception& exception) override {
        UniformLogger::Exception(_request.sender.tag, "", exception);
        return Unreadable();
    }

private:
    Report Unreadable() const {
        return _reader.fail(JUXError::Instantiated(_request.codes.exception, "10", 5001));
    }

    const AccountRequest& _request;
    AccountAnswerReader _reader;
};

}  // namespace

void Send(const AccountRequest& request, const JUXConfiguration& configuration, const Parameters& parameters,
          AccountAnswerReader reader) {
    const auto listener = std::make_shared<AccountListener>(request, std::move(reader));
    const ServiceCall call(configuration.GameId, configuration.SecretKey,
                           UDIDManager::SharedInstance().GetUDID());
    const ServiceURLBuilderManager& addresses = ServiceURLBuilderManager::SharedInstance();
    call.Call(ServiceRequest::Builder()
                  .SetServiceUrlBuilder(addresses.GetServiceUrlBuilder(RuleType::UMS, request.path))
                  .SetMethod(request.method)
                  .SetParameters(parameters)
                  .SetRequestFinishListener([=](const JUXError& error, const std::string& answer) {
                      listener->OnFinished(error, answer);
                  })
                  .Build());
}

Parameters ToParameters(const JUXThirdPartyAuthorizationProfile& profile) {
    return {{"type", std::string(JUXLoginTypeHelper::GetLoginTypeName(profile.GetPlatform()))},
            {"platform_token", profile.ToJSON()}};
}

}  // namespace JUX
