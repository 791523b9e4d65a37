#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/system/JsonFwd.h"
#include "sdk/modules/account/login/JUXLoginType.h"
#include "sdk/modules/services/RealNameVerificationService.h"

namespace JUX {

/// One of the ways in which an account can be signed in to.
struct JUXUserBindingProfile {
    /// From a binding as the service lists it; throws when that is none.
    static JUXUserBindingProfile Read(const Json& binding);
    /// From the answer to a new binding; none when it can't be read.
    static std::optional<JUXUserBindingProfile> Create(const Json& response);

    JUXLoginType type = JUXLoginType::None;
    bool hasBound = false;
    std::optional<std::string> displayName;
    std::string key;
};

/// What the player sees of their account.
struct JUXUserProfile {
    std::string JUXID;
    JUXLoginType loginType = JUXLoginType::None;
    JUXRealNameVerificationState realNameVerificationState = JUXRealNameVerificationState::Unknow;
    std::optional<std::vector<JUXUserBindingProfile>> bindingProfiles;  // none until they were loaded
};

}  // namespace JUX
