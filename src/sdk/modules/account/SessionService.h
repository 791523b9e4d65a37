#pragma once

#include <string>

#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/account/AccountDelegates.h"
#include "sdk/modules/account/login/AuthorizationProfiles.h"

namespace JUX {

/// The requests that a signed-in player's access key allows.
struct SessionService {
    void RequestVerifyAccessKey(const std::string& accessKey, JUXVerifyAccessKeyDelegate delegate) const;
    void RequestSSOToken(const std::string& accessKey, RequestWebSSOTokenCompleteDelegate delegate) const;

    /// The account's sign-in methods: those of the platforms, named with commas between them, or all.
    void RequestBindingProfile(const std::string& accessKey, const std::string& platform,
                               JUXCheckBoundResultDelegate delegate) const;
    void BindToThirdPartyAccount(const std::string& accessKey,
                                 const JUXThirdPartyAuthorizationProfile& profile,
                                 JUXBindThirdPartyAccountDelegate delegate) const;

    const JUXConfiguration& configuration;
};

}  // namespace JUX
