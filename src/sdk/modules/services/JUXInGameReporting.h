#pragma once

#include <string>

#include "engine/core/time/Arrivals.h"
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

/// Reports players who offend.
class JUXInGameReporting : public AbstractBaseModule {
public:
    /// Nothing is sent yet, and the caller is told so.
    void Report(const JUXRuleViolation&, Callback<void(const JUXError& error)> done) const {
        Arrivals::Post([=] { done(JUXError::Error("-1")); });
    }
    void Destroy() override {}
};

}  // namespace JUX
