#pragma once

#include <optional>
#include <string>
#include <utility>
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

    JUXLoginType GetTypeValue() const { return type; }
    void SetTypeValue(JUXLoginType value) { type = value; }
    void SetHasBound(bool value) { hasBound = value; }
    const std::optional<std::string>& GetDisplayName() const { return displayName; }
    void SetDisplayName(std::string value) { displayName = std::move(value); }
    const std::string& GetKey() const { return key; }
    void SetKey(std::string value) { key = std::move(value); }

    JUXLoginType type = JUXLoginType::None;
    bool hasBound = false;
    std::optional<std::string> displayName;
    std::string key;
};

/// What the player sees of their account.
struct JUXUserProfile {
    using BindingProfiles = std::optional<std::vector<JUXUserBindingProfile>>;

    const std::string& GetJUXId() const { return JUXID; }
    void SetJUXId(std::string value) { JUXID = std::move(value); }
    JUXLoginType GetLoginType() const { return loginType; }
    void SetLoginType(JUXLoginType value) { loginType = value; }
    void SetRealNameVerificationState(JUXRealNameVerificationState value) {
        realNameVerificationState = value;
    }
    const BindingProfiles& GetBindingProfiles() const { return bindingProfiles; }
    void SetBindingProfiles(BindingProfiles value) { bindingProfiles = std::move(value); }

    std::string JUXID;
    JUXLoginType loginType = JUXLoginType::None;
    JUXRealNameVerificationState realNameVerificationState = JUXRealNameVerificationState::Unknow;
    BindingProfiles bindingProfiles;  // none until they were loaded
};

}  // namespace JUX
