#pragma once

#include "sdk/core/foundation/Retire.h"
#include "sdk/modules/account/login/AccountLoginService.h"

namespace JUX {

/// Signs the player in. Each success leaves a new current session; the notifications "LOGINED" and
/// "ACCOUNT_NOT_ALLOW_OPERATION" go out before the caller is told. Once it has ended, or its caller has gone,
/// answers change nothing.
class JUXLogin : public Retirable {
public:
    explicit JUXLogin(const JUXConfiguration& configuration);

    /// Goes on with the stored session, else signs in by the device; a device without an account gets one.
    void Start(JUXLoginDelegate loginDelegate);

    void CheckDeviceHasBind(JUXCheckAccountBindStateDelegate delegate) const;
    void LoginAsGuest(JUXLoginDelegate loginDelegate) const;
    void CreateAndLoginWithDevice(JUXLoginDelegate loginDelegate) const;

    void CheckThirdPartyAccountHasBind(const JUXThirdPartyAuthorizationProfile& profile,
                                       JUXCheckAccountBindStateDelegate delegate) const;
    void LoginWithThirdPartyAccount(const JUXThirdPartyAuthorizationProfile& profile,
                                    JUXLoginDelegate loginDelegate) const;
    void CreateAndLoginWithThirdPartyAuthorization(const JUXThirdPartyAuthorizationProfile& profile,
                                                   JUXLoginDelegate loginDelegate) const;

private:
    void Resume(const SessionPointer& session, const JUXLoginDelegate& wrapper,
                const JUXLoginDelegate& loginDelegate) const;
    void LoginWithDevice(const JUXLoginDelegate& wrapper) const;
    LoginListener LoginResultDelegate(const JUXLoginDelegate& loginDelegate) const;

    const JUXConfiguration& configuration;
    AccountLoginService accountLoginService;
    AccountBindService accountBindService;
};

}  // namespace JUX
