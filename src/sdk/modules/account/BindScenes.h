#pragma once

#include <string>

#include "sdk/modules/account/login/AuthorizationProfiles.h"
#include "sdk/modules/account/login/JUXAccountLoginManager.h"

// The ways in which the player adds a sign-in method to the account that is signed in.
namespace JUX {

/// An id together with an error names the other account that has this method.
using JUXThirdPartyAccountBindDelegate = Callback<void(const JUXError& error, const std::string& juxId)>;
using JUXAccountBindingDelegate = JUXThirdPartyAccountBindDelegate;
using JUXAppleBindingDelegate = JUXThirdPartyAccountBindDelegate;

struct JUXThirdPartyAccountBindingScene {
    void Bind(const JUXThirdPartyAuthorizationProfile& profile,
              JUXThirdPartyAccountBindDelegate callback) const;
};

class JUXAccountBindingScene {
public:
    explicit JUXAccountBindingScene(const JUXConfiguration& configuration) : manager(configuration) {}

    JUXAccountBindingScene& SetBehavior(JUXAccountLoginBehavior behavior);
    void Bind(JUXAccountBindingDelegate callback);

private:
    JUXAccountLoginManager manager;
};

struct JUXAppleBindingScene {
    void Bind(JUXAppleBindingDelegate callback) const;

    const JUXConfiguration& configuration;
};

struct JUXBindScene {
    explicit JUXBindScene(const JUXConfiguration& configuration)
        : juxPassportBindingScene(configuration), appleBindingScene{configuration} {}

    JUXThirdPartyAccountBindingScene& GetThirdPartyAccountBindingScene() {
        return thirdPartyAccountBindingScene;
    }
    JUXAccountBindingScene& GetJUXAccountBindingScene() { return juxPassportBindingScene; }
    JUXAppleBindingScene& GetAppleBindingScene() { return appleBindingScene; }

    JUXThirdPartyAccountBindingScene thirdPartyAccountBindingScene;
    JUXAccountBindingScene juxPassportBindingScene;
    JUXAppleBindingScene appleBindingScene;
};

}  // namespace JUX
