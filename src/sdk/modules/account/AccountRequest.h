#pragma once

#include <functional>
#include <tuple>
#include <type_traits>

#include "engine/system/Json.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/core/service/ServiceBaseListener.h"
#include "sdk/core/service/ServiceCall.h"
#include "sdk/modules/account/ErrorCodeMaps.h"

// How the account module's services ask the account service.
namespace JUX {

class JUXThirdPartyAuthorizationProfile;

/// One request: where it goes, and the codes of its failures.
struct AccountRequest {
    struct Codes {
        const char* unknown;    // failed on the way in another manner than the map's
        const char* refused;    // by the service
        const char* exception;  // the answer can't be read
    };
    struct Sender {
        const char* tag;
        const char* warning;  // logged when nobody waits for the answer
    };

    ServiceRequest::RequestMethod method;
    const char* path;
    const JUXError::CodeMap& codeMap;  // for failures on the way
    Codes codes;
    Sender sender;
    bool isEmptyUnreadable = false;  // an empty answer counts as unreadable, not as failed on the way
};

/// What becomes of an answer. Readers may throw; what they give back is called afterwards, once.
struct AccountAnswerReader {
    using Report = std::function<void()>;

    std::function<bool()> isAwaited;
    std::function<Report(const Json& answer)> read;
    std::function<Report(const JUXError& error)> fail;
    std::function<Report(int errorCode, const Json& answer)> readRefusal;  // may be missing or give nothing
};

/// Sends it signed as this device.
void Send(const AccountRequest& request, const JUXConfiguration& configuration, const Parameters& parameters,
          AccountAnswerReader reader);

/// Asks, and hands what `read` finds in the answer to `done`. A failure goes there with empty results. An
/// answer is dropped unread when `done` has no owner any more, or nobody awaits it.
template <class... Results>
void Ask(const AccountRequest& request, const JUXConfiguration& configuration, const Parameters& parameters,
         const Callback<void(const JUXError&, Results...)>& done,
         std::type_identity_t<std::function<std::tuple<std::decay_t<Results>...>(const Json&)>> read,
         decltype(AccountAnswerReader::readRefusal) readRefusal = nullptr,
         decltype(AccountAnswerReader::isAwaited) isAwaited = nullptr) {
    const auto tell = [done](const JUXError& error, std::tuple<std::decay_t<Results>...> results) {
        return [=] { std::apply([&](const auto&... result) { done(error, result...); }, results); };
    };
    Send(request, configuration, parameters,
         {.isAwaited = [=] { return done && (!isAwaited || isAwaited()); },
          .read = [=](const Json& answer) { return tell(JUXError::NoneError(), read(answer)); },
          .fail = [=](const JUXError& error) { return tell(error, {}); },
          .readRefusal = std::move(readRefusal)});
}

/// "type" and "platform_token" of a request.
Parameters ToParameters(const JUXThirdPartyAuthorizationProfile& profile);

}  // namespace JUX
