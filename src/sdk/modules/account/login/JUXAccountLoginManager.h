#pragma once

#include <optional>
#include <string>
#include <utility>

#include "android/Java.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/account/login/AuthorizationProfiles.h"

namespace JUX {

enum class JUXAccountLoginBehavior { Native, Browser };  // the maker's app, or a page
enum class JUXAccountScenario { Binding, Login };

struct JUXAccountTokenResult {
    const std::string& GetToken() const { return token; }
    void SetToken(std::string text) { token = std::move(text); }

    std::string token;
    bool isCancel = false;
};
/// Either an error or a result.
using JUXAccountLoginManagerRequestTokenDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXAccountTokenResult>& result)>;

/// The bridge to the Java class that shows the maker's sign-in. One sign-in runs at a time.
class JUXAccountLoginManagerHelper : public Tracked {
public:
    static constexpr int loginRequestCode = 16641;
    static constexpr int bindingRequestCode = 16642;

    static JUXAccountScenario GetJUXAccountScenario(int requestCode);

    void EnterWeb(int requestCode, const JUXConfiguration& configuration,
                  JUXAccountLoginManagerRequestTokenDelegate delegate);
    void EnterNativeApp(int requestCode, const JUXConfiguration& configuration,
                        JUXAccountLoginManagerRequestTokenDelegate delegate);
    /// The sign-in has ended.
    void OnActivityResult(int requestCode, int resultCode, const Java::Object& intent);

private:
    void Enter(const char* method, int requestCode, const Java::Arguments& arguments,
               JUXAccountLoginManagerRequestTokenDelegate delegate);

    JUXAccountLoginManagerRequestTokenDelegate passportLoginManagerRequestTokenDelegate;
    int requestCode = 0;
};

/// Gets a token for the maker's own account, the player's passport.
class JUXAccountLoginManager {
public:
    explicit JUXAccountLoginManager(const JUXConfiguration& configuration) : configuration(configuration) {}

    void SetBehavior(JUXAccountLoginBehavior chosen) { behavior = chosen; }
    void Login(int requestCode, JUXAccountLoginManagerRequestTokenDelegate delegate);

private:
    const JUXConfiguration& configuration;
    JUXAccountLoginBehavior behavior = JUXAccountLoginBehavior::Browser;
    JUXAccountLoginManagerHelper helper;
};

/// What the sign-in finds is what proves the player's identity.
using JUXAppleTokenResult = JUXAppleAccountAuthorizationProfile;
using JUXAppleLoginManagerRequestTokenDelegate =
    Callback<void(const JUXError& error, const std::optional<JUXAppleTokenResult>& result)>;

namespace JUXAppleLoginManager {
/// Fails in a later frame: this platform has no such sign-in.
void Login(const JUXConfiguration& configuration, JUXAppleLoginManagerRequestTokenDelegate delegate);
}  // namespace JUXAppleLoginManager

}  // namespace JUX
