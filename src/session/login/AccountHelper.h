#pragma once

#include "sdk/modules/account/LoginScenes.h"

struct OnLoginListener {
    Callback<void(const JUX::SessionPointer& session)> onLoginSuccess;
    Callback<void(const JUX::JUXError& error)> onLoginFailed;
};
/// `onUnbind`: the candidate has no account yet.
struct OnCheckCandidateByGuestListenr : OnLoginListener {
    Callback<void()> onUnbind;
};
struct OnCheckCandidateByJUXAccountListenr : OnLoginListener {
    Callback<void(const JUX::JUXAccountLoginContext& context)> onUnbind;
};

/// The game's front to the account functions of the SDK. Each call is answered by one callback.
class AccountHelper : public Tracked {
public:
    // Who would that be? One who has an account is logged in at once.

    void CheckCandidateByGuest(OnCheckCandidateByGuestListenr listener);
    void CheckCandidateByJUXAccount(OnCheckCandidateByJUXAccountListenr listener);

    void CreateAndLoginByGuest(OnLoginListener listener);
    void CreateAndLoginByJUXAccount(const JUX::JUXAccountLoginContext& context, OnLoginListener listener);
};
