/*
 * Fetches a player's real-name state with one GET and hands the delegate either a result or an
 * error. RequestState builds the address and sends it; the answer comes back through
 * RequestStateFinished, which tells transport errors, refusals by the service and unreadable
 * bodies apart and gives each its own code. Only a body with error code 0 reaches ReadResult,
 * where the state is required and the other fields fall back to their defaults.
 */
#include "sdk/modules/services/RealNameVerificationService.h"

#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/LegacyServiceClient.h"
#include "sdk/core/service/ServiceAnswer.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/modules/services/ServiceFailures.h"

namespace JUX {
namespace {

using State = JUXRealNameVerificationState;

constexpr const char* tag = "RealNameVerificationService";
constexpr const char* VERIFICATION_ERROR_FOR_UNKNOW = "290101";
constexpr const char* STATE_ERROR_FOR_UNKNOW = "290102";
constexpr const char* STATE_ERROR_FOR_REQUEST_SERVER_NETWORK = "290103";
constexpr const char* STATE_ERROR_FOR_REMOTE_DATA = "290104";

/// What can't be read keeps its value.
template <class Read>
void Try(Read read) {
    try {
        read();
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "", error);
    }
}

// The numbers -1 to 2 are the enumerators from Unauthorized to Denied. Any other, such as 3,
// becomes Unknow instead of an enum value without a name.
State ReadState(const Json& value) {
    const std::int64_t number = JsonInt(value);
    const bool isKnown = number >= -1 && number <= 2;
    return isKnown ? static_cast<State>(number) : State::Unknow;
}

// A missing "state" throws out of here, and RequestStateFinished reports the whole answer as
// unreadable.
JUXRealNameVerificationResult ReadResult(const Json& data) {
    JUXRealNameVerificationResult result{.State = ReadState(data.at("state"))};
    // Without "is_adult" the player counts as no minor. The level is read for minors only, so for
    // an adult it stays Unknow even if the answer names one.
    if (data.contains("is_adult")) {
        result.IsMinor = JsonInt(data["is_adult"]) == 0;
        if (result.IsMinor)
            Try([&] {
                result.JuvenilesLevel = static_cast<JUXJuvenilesLevel>(JsonInt(data.at("juveniles_level")));
            });
    }
    // The three share one Try, so the first that is missing stops those after it: without "idcard"
    // the name is filled in, but IDCard and IsLegalHoliday keep their defaults.
    Try([&] {
        result.Name = JsonText(data.at("name"));
        result.IDCard = JsonText(data.at("idcard"));
        result.IsLegalHoliday = JsonInt(data.at("extra").at("today_is_legal_holiday")) == 1;
    });
    return result;
}

void RequestStateFinished(const JUXError& error, const std::string& text,
                          const JUXVerificationStateDelegate& delegate) {
    if (error.IsOccurred()) {
        constexpr TransportCodes codes{STATE_ERROR_FOR_REQUEST_SERVER_NETWORK, STATE_ERROR_FOR_REMOTE_DATA,
                                       STATE_ERROR_FOR_UNKNOW};
        return delegate(FailureOf(error, codes), std::nullopt);
    }
    // The result stays empty until ReadResult has returned, so an exception halfway can't leave a
    // partly filled one beside the error.
    JUXError failure = JUXError::NoneError();
    std::optional<JUXRealNameVerificationResult> result;
    try {
        const ServiceAnswer answer(text);
        if (answer.errorCode == 0)
            result = ReadResult(answer.response.at("data"));
        else
            failure = JUXError::Instantiated(VERIFICATION_ERROR_FOR_UNKNOW, "10", answer.errorCode);
    } catch (const std::exception& exception) {
        constexpr int unreadable = 301;
        UniformLogger::Exception(tag, "", exception);
        failure = JUXError::Instantiated(STATE_ERROR_FOR_REMOTE_DATA, "20", unreadable);
    }
    delegate(failure, result);
}

}  // namespace

void RealNameVerificationService::RequestState(const std::string& accessKey, const std::string& mID,
                                               const std::string& gID,
                                               JUXVerificationStateDelegate delegate) const {
    // Empty values are only logged. The request goes out all the same, with nothing in that place
    // of its path.
    if (accessKey.empty()) UniformLogger::Warn(tag, "accessKey is empty!");
    if (mID.empty()) UniformLogger::Warn(tag, "JUXID is empty!");
    if (gID.empty()) UniformLogger::Warn(tag, "gameId is empty!");
    constexpr int readTimeOut = 10000;
    const std::string url = RealNameVerificationServiceURLMatcher().URL() + "/api/v1/get-verify-state/";
    // Captured by value, so the delegate is still there when the answer comes after RequestState
    // has returned.
    const auto answered = [=](const JUXError& error, const WebHeaders&, const std::string& text) {
        RequestStateFinished(error, text, delegate);
    };
    // The order of the three parts matters, because FindRealName takes them off the end of the
    // path: ".../get-verify-state/KEY/10000001/1001". The last argument is the address without
    // them.
    ServiceFactory::CreateService(_configuration.GameId, UDIDManager::SharedInstance().GetUDID())
        .GetRequest(url + accessKey + '/' + mID + '/' + gID, {}, readTimeOut, DefaultRequestHeaders(),
                    {this, answered}, url);
}

}  // namespace JUX
