#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/life/Callback.h"
#include "engine/core/time/Arrivals.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

enum class JUXRealNameVerificationState : std::int32_t {
    Sumbitted,
    Authorized,
    Denied,
    Unauthorized = -1,
    Unknow = -2
};

struct JUXRealNameVerificationResult {
    JUXRealNameVerificationState State = JUXRealNameVerificationState::Unknow;
};

using JUXVerificationStateDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXRealNameVerificationResult>& result)>;

/// Asks for the state of a player's real-name registration.
struct RealNameVerificationService {
    static void RequestState(const std::string&, const std::string&, const std::string&,
                             JUXVerificationStateDelegate done) {
        Arrivals::Post([=] { done(JUXError::NoneError(), JUXRealNameVerificationResult()); });
    }
};

}  // namespace JUX
