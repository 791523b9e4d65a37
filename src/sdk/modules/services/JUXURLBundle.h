#pragma once

#include <string>

#include "engine/core/time/Arrivals.h"
#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

/// The addresses of the maker's service pages.
class JUXURLBundle : public AbstractBaseModule {
public:
    /// There is none yet, and the caller is told so.
    void ServiceURL(Callback<void(const JUXError& error, const std::string& url)> done) const {
        Arrivals::Post([=] { done(JUXError::Error("-1"), ""); });
    }
    void Destroy() override {}
};

}  // namespace JUX
