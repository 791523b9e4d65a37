#pragma once

#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/account/AccountDelegates.h"
#include "sdk/modules/account/login/AuthorizationProfiles.h"

namespace JUX {

/// Who hears of a login, and for whom: when either has gone, the account stays the one that it was.
struct LoginListener {
    JUXLoginDelegate told;
    JUXLoginDelegate asker;
};

/// The requests that sign in. Each success makes a new current session.
struct AccountLoginService {
    void LoginAsGuest(const LoginListener& listener) const;
    void LoginWithThirdPartyAccount(const JUXThirdPartyAuthorizationProfile& profile,
                                    const LoginListener& listener) const;
    void CreateAndLoginWithDevice(const LoginListener& listener) const;
    void CreateAndLoginWithThirdPartyAuthorization(const JUXThirdPartyAuthorizationProfile& profile,
                                                   const LoginListener& listener) const;

    const JUXConfiguration& configuration;
};

/// The requests that ask which account a sign-in method belongs to.
struct AccountBindService {
    void CheckDeviceHasBind(JUXCheckAccountBindStateDelegate delegate) const;
    void CheckThirdPartyAccountHasBind(const JUXThirdPartyAuthorizationProfile& profile,
                                       JUXCheckAccountBindStateDelegate delegate) const;

    const JUXConfiguration& configuration;
};

}  // namespace JUX
