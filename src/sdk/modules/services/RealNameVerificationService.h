#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/life/Callback.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

enum class JUXRealNameVerificationState : std::int32_t {
    Sumbitted,
    Authorized,
    Denied,
    Unauthorized = -1,
    Unknow = -2
};
enum class JUXJuvenilesLevel : std::int32_t { Unknow, Level1, Level2, Level3 };

struct JUXRealNameVerificationResult {
    JUXRealNameVerificationState State = JUXRealNameVerificationState::Unknow;
    bool IsMinor = false;
    std::string Name;
    std::string IDCard;
    JUXJuvenilesLevel JuvenilesLevel = JUXJuvenilesLevel::Unknow;  // of a minor
    bool IsLegalHoliday = false;                                   // today
};
/// There is no result on failure.
using JUXVerificationStateDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXRealNameVerificationResult>& result)>;

/// Asks for the state of a player's real-name registration.
class RealNameVerificationService : public Tracked {
public:
    explicit RealNameVerificationService(const JUXConfiguration& configuration)
        : _configuration(configuration) {}

    /// `mID` is the player, `gID` the game.
    void RequestState(const std::string& accessKey, const std::string& mID, const std::string& gID,
                      JUXVerificationStateDelegate delegate) const;

private:
    const JUXConfiguration& _configuration;
};

}  // namespace JUX
