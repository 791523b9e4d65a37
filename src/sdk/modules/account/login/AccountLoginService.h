#pragma once

#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/account/AccountDelegates.h"
#include "sdk/modules/account/login/AuthorizationProfiles.h"

namespace JUX {

/// The requests that sign in. Each success makes a new current session, unless the delegate's owner has gone.
struct AccountLoginService {
    void LoginAsGuest(JUXLoginDelegate loginDelegate) const;
    void LoginWithThirdPartyAccount(const JUXThirdPartyAuthorizationProfile& profile,
                                    JUXLoginDelegate loginDelegate) const;
    void CreateAndLoginWithDevice(JUXLoginDelegate loginDelegate) const;
    void CreateAndLoginWithThirdPartyAuthorization(const JUXThirdPartyAuthorizationProfile& profile,
                                                   JUXLoginDelegate loginDelegate) const;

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
