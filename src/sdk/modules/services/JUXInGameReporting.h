#pragma once

#include <string>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

/// Whom and what a player reports.
struct JUXRuleViolation {
    std::string JUXID;
    std::string nickname;
    std::string content;
    std::string type = "1";
};
using JUXInGameReportingDelegate = Callback<void(const JUXError& error)>;

/// Reports players who offend.
class JUXInGameReporting : public AbstractBaseModule {
public:
    /// As the current player. Throws `std::invalid_argument`, and sends nothing, when an id, a name or the
    /// content is missing.
    void Report(const JUXRuleViolation& violation, JUXInGameReportingDelegate delegate) const;
    void Destroy() override {}
};

}  // namespace JUX
