#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "sdk/modules/account/AccountDelegates.h"
#include "sdk/modules/account/login/AuthorizationProfiles.h"
#include "sdk/modules/account/login/JUXAccountLoginManager.h"

// The ways in which the game lets the player sign in. Each first checks who the candidate is; then the game
// logs in to the account that the candidate has, or creates one.
namespace JUX {

using JUXGuestLoginCheckingDelegate =
    Callback<void(const JUXError& error, bool hasBound, const std::string& juxId)>;
using JUXThirdPartyAccountLoginCheckDelegate = JUXGuestLoginCheckingDelegate;

/// The account of this device.
struct JUXGuestLoginScene {
    void CheckCandidate(JUXGuestLoginCheckingDelegate callback) const;
    void Login(JUXLoginDelegate callback) const;
    void CreateAndLogin(JUXLoginDelegate callback) const;
};

/// An account of a platform whose token the game has.
struct JUXThirdPartyAccountLoginScene {
    void CheckCandidate(const JUXThirdPartyAuthorizationProfile& profile,
                        JUXThirdPartyAccountLoginCheckDelegate callback) const;
    void Login(const JUXThirdPartyAuthorizationProfile& profile, JUXLoginDelegate callback) const;
    void CreateAndLogin(const JUXThirdPartyAuthorizationProfile& profile, JUXLoginDelegate callback) const;
};

/// A candidate who has proved who they are. May be kept and used again.
template <class Profile>
struct LoginContext {
    void Login(JUXLoginDelegate callback) const { JUXThirdPartyAccountLoginScene().Login(profile, callback); }
    void CreateAndLogin(JUXLoginDelegate callback) const {
        JUXThirdPartyAccountLoginScene().CreateAndLogin(profile, callback);
    }

    Profile profile;
};
struct JUXAccountLoginContext : LoginContext<JUXThirdPartyAuthorizationProfile> {
    explicit JUXAccountLoginContext(std::string token = {})
        : LoginContext{{JUXLoginType::JUXAccount, std::move(token)}} {}
};
using JUXAppleLoginContext = LoginContext<JUXAppleAccountAuthorizationProfile>;

template <class Context>
struct LoginCheckResult {
    bool HasBound() const { return hasBound; }
    void SetHasBound(bool value) { hasBound = value; }
    const std::string& GetJUXId() const { return JUXID; }
    void SetJUXId(std::string value) { JUXID = std::move(value); }
    const Context& GetContext() const { return context; }
    void SetContext(Context value) { context = std::move(value); }

    bool hasBound = false;
    std::string JUXID;  // the account that the candidate has
    Context context;
};
using JUXAccountLoginDelegate = JUXLoginDelegate;
using JUXAppleLoginDelegate = JUXLoginDelegate;
using JUXAccountLoginResult = LoginCheckResult<JUXAccountLoginContext>;
using JUXAppleLoginResult = LoginCheckResult<JUXAppleLoginContext>;
using JUXAccountLoginCheckDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXAccountLoginResult>& result)>;
using JUXAppleLoginCheckDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXAppleLoginResult>& result)>;

/// The maker's own account: the player signs in on its pages or in its app.
class JUXAccountLoginScene {
public:
    explicit JUXAccountLoginScene(const JUXConfiguration& configuration) : manager(configuration) {}

    JUXAccountLoginScene& SetBehavior(JUXAccountLoginBehavior behavior);
    void CheckCandidate(JUXAccountLoginCheckDelegate callback);

private:
    JUXAccountLoginManager manager;
};

struct JUXAppleLoginScene {
    void CheckCandidate(JUXAppleLoginCheckDelegate callback) const;

    const JUXConfiguration& configuration;
};

struct JUXLoginScene {
    explicit JUXLoginScene(const JUXConfiguration& configuration)
        : juxPassportLoginScene(configuration), appleLoginScene{configuration} {}

    JUXGuestLoginScene& GetGuestLoginScene() { return guestLoginScene; }
    JUXThirdPartyAccountLoginScene& GetThirdPartyAccountLoginScene() { return thirdPartyAccountLoginScene; }
    JUXAccountLoginScene& GetJUXAccountLoginScene() { return juxPassportLoginScene; }
    JUXAppleLoginScene& GetAppleLoginScene() { return appleLoginScene; }

    JUXGuestLoginScene guestLoginScene;
    JUXThirdPartyAccountLoginScene thirdPartyAccountLoginScene;
    JUXAccountLoginScene juxPassportLoginScene;
    JUXAppleLoginScene appleLoginScene;
};

}  // namespace JUX
