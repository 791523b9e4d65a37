#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "sdk/modules/account/JUXUserProfile.h"
#include "sdk/modules/account/login/LoginScenes.h"

// What the callers of `AccountHelper` want to hear. Any callback may be left out.

/// What a platform gave the player to prove who they are. Shared, since each platform has a class of its own.
using ThirdAccount = std::shared_ptr<const JUX::JUXThirdPartyAuthorizationProfile>;

struct OnLoginListener {
    Callback<void(const JUX::SessionPointer& session)> onLoginSuccess;
    Callback<void(const JUX::JUXError& error)> onLoginFailed;
};

/// `onUnbind`: the candidate has no account yet. `Candidate` is what logs them in; a guest needs nothing.
template <class... Candidate>
struct OnCheckCandidateListener : OnLoginListener {
    Callback<void(const Candidate&... candidate)> onUnbind;
};
using OnCheckCandidateByGuestListenr = OnCheckCandidateListener<>;
using OnCheckCandidateByThirdAccountListenr = OnCheckCandidateListener<ThirdAccount>;
using OnCheckCandidateByJUXAccountListenr = OnCheckCandidateListener<JUX::JUXAccountLoginContext>;
using OnCheckCandidateByAppleListenr = OnCheckCandidateListener<JUX::JUXAppleLoginContext>;

/// Where a way to sign in leads: to the account that is signed in that way already, to none yet, to another
/// account, or to the same one by another way.
template <class... Candidate>
struct OnSwitchLoginListener {
    using Account = Callback<void(const Candidate&... candidate, const std::string& juxId)>;

    Account onJUXIDSameAsNow;
    Callback<void(const Candidate&... candidate)> onUnbind;
    Account onBindDifJUXID;
    Account onBindDifLoginType;
    Callback<void(const JUX::JUXError& error)> onLoginFailed;
};
using OnSwitchGuestLoginListener = OnSwitchLoginListener<>;
using OnSwitchLoginByThirdAccountListener = OnSwitchLoginListener<ThirdAccount>;
using OnSwitchLoginByJUXAccountListener = OnSwitchLoginListener<JUX::JUXAccountLoginContext>;
using OnSwitchLoginByJUXAppleListener = OnSwitchLoginListener<JUX::JUXAppleLoginContext>;

/// `onBoundJUXID`: that way to sign in belongs to another account.
struct OnBindListener {
    Callback<void()> onBindSuccess;
    Callback<void(const JUX::JUXError& error)> onBindFailed;
    Callback<void(const std::string& juxId)> onBoundJUXID;
};

/// Whether the account can be reached from a device.
enum class GuestBindState : std::int32_t { NONE, BIND_CURRENT_DEVICE, BIND_NO_CURRENT_DEVICE };

/// The profile first, then what it says of each way to sign in.
struct OnLoadUserListener {
    Callback<void(const JUX::JUXUserProfile& profile)> onLoadUserSuccess;
    Callback<void(const JUX::JUXError& error)> onLoadUserFailed;
    Callback<void(GuestBindState state)> onGuestBindState;
    Callback<void(JUX::JUXLoginType type, const JUX::JUXUserBindingProfile& binding)> onBindInfo;
    Callback<void(JUX::JUXLoginType type)> onUnbound;
};
