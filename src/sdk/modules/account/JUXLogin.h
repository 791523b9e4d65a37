#pragma once

#include <memory>

#include "sdk/core/foundation/Retire.h"
#include "sdk/core/framework/JUXConfiguration.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/modules/account/JUXSession.h"

namespace JUX {

/// Signs the player in.
class JUXLogin : public Retirable {
public:
    using LoginDelegate = Callback<void(const JUXError& error, const std::shared_ptr<JUXSession>& session)>;

    explicit JUXLogin(const JUXConfiguration&) {}
    void Start(LoginDelegate done) { done(JUXError::Error("110201"), nullptr); }
};

}  // namespace JUX
