#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/modules/account/BindScenes.h"
#include "sdk/modules/account/JUXSession.h"
#include "sdk/modules/account/JUXUserProfile.h"
#include "sdk/modules/account/login/JUXLogin.h"
#include "sdk/modules/account/login/LoginScenes.h"
#include "sdk/modules/services/RealNameVerificationService.h"

namespace JUX {

using JUXLoadUserProfileDelegate =
    Callback<void(const JUXError& error, const std::shared_ptr<JUXUserProfile>& userProfile)>;

/// Whose account it is about, and which sign-in methods the game offers. The game may have its own.
struct JUXAccountManagerGuidelineCompatProxy {
    virtual ~JUXAccountManagerGuidelineCompatProxy() = default;
    virtual SessionPointer GetJUXSession() = 0;
    /// Those whose bindings are asked for; none stands for all.
    virtual std::vector<JUXLoginType> GetSupportedLoginTypes() = 0;
};

/// The current session, and all methods.
struct JUXAccountManagerGuidelineDefaultCompatProxy : JUXAccountManagerGuidelineCompatProxy {
    SessionPointer GetJUXSession() override { return JUXSession::CurrentSession(); }
    std::vector<JUXLoginType> GetSupportedLoginTypes() override { return {}; }
};

/// The game's way to the player's account: scenes to sign in and to bind further methods, and the profile.
class JUXAccountManagementGuideline : public AbstractBaseModule {
public:
    static const std::shared_ptr<JUXAccountManagementGuideline>& SharedInstance();
    /// The next `SharedInstance` is a new one.
    void Destroy() override;

    /// None changes nothing.
    void SetCompatProxy(std::shared_ptr<JUXAccountManagerGuidelineCompatProxy> proxy);
    JUXAccountManagerGuidelineCompatProxy& GetCompactProxy() const { return *proxy; }

    JUXLoginScene& GetAccountLoginScene() { return loginScene; }
    JUXBindScene& GetAccountBindScene() { return bindScene; }
    const JUXLogin& LoginClient() const { return loginClient; }

    /// The account with its sign-in methods, which are asked for once, and the real-name state where the law
    /// wants one.
    void LoadUser(JUXLoadUserProfileDelegate callback);
    /// The one loaded last; an empty one before.
    const std::shared_ptr<JUXUserProfile>& GetUserProfile();
    void AddUserBindingProfile(const std::optional<JUXUserBindingProfile>& binding);
    /// Another account signed in.
    void ClearAccountInfo() { userProfile = nullptr; }

private:
    using Profile = std::shared_ptr<JUXUserProfile>;

    void RequestRealNameVerification(const Profile& profile, const JUXSession& session,
                                     const JUXLoadUserProfileDelegate& callback);

    inline static std::shared_ptr<JUXAccountManagementGuideline> instance;

    Profile userProfile;
    JUXLogin loginClient{configuration};
    RealNameVerificationService realNameVerification{configuration};
    JUXLoginScene loginScene{configuration};
    JUXBindScene bindScene{configuration};
    std::shared_ptr<JUXAccountManagerGuidelineCompatProxy> proxy =
        std::make_shared<JUXAccountManagerGuidelineDefaultCompatProxy>();
};

}  // namespace JUX
