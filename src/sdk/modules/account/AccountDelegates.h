#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/life/Callback.h"
#include "sdk/core/framework/JUXError.h"

// What the account module's operations answer: first the error, then the result, which is empty on failure.
namespace JUX {

class JUXSession;
struct JUXUserBindingProfile;
using SessionPointer = std::shared_ptr<JUXSession>;

using JUXLoginDelegate = Callback<void(const JUXError& error, const SessionPointer& session)>;

/// The flags say whether the session has expired, by this device's clock and by the service.
using JUXSessionExpiredDelegate = Callback<void(const JUXError& error, bool isLocalExpired,
                                                bool isServerExpired, const SessionPointer& session)>;
/// The info is the answer's data as JSON.
using JUXVerifyAccessKeyDelegate =
    Callback<void(const JUXError& error, bool isValid, const std::string& info)>;
using JUXRequestWebSSOTokenCompleteDelegate =
    Callback<void(const JUXError& error, const std::string& ssoToken)>;
/// With the Unix time at which the token ends.
using RequestWebSSOTokenCompleteDelegate =
    Callback<void(const JUXError& error, const std::string& ssoToken, std::int64_t expirationTime)>;

/// The id of the account that the device or platform account is bound to, "0" for none. Nothing is ever
/// assigned.
using JUXCheckAccountBindStateDelegate =
    Callback<void(const JUXError& error, const std::string& juxId, bool hasBound, bool hasAssigned)>;
/// One JSON text for each binding.
using JUXCheckBoundResultDelegate =
    Callback<void(const JUXError& error, const std::vector<std::string>& bindings)>;
/// An id together with an error names the other account that has this binding.
using JUXBindThirdPartyAccountDelegate = Callback<void(const JUXError& error, const std::string& boundJuxId,
                                                       const std::optional<JUXUserBindingProfile>& binding)>;

}  // namespace JUX
