#pragma once

#include "account/AccountListeners.h"
#include "ui/dialog/ScreenLock.h"

/// What a candidate's account is to the current one.
enum class SwitchOperationType : std::int32_t { DifJUXID, SameAsCurrent, DifLoginType, Unknow };

/// The game's front to the account functions of the SDK. Each window has its own; what is still on its way
/// when that goes reaches nobody. Each answer comes by one callback. What the player asks for locks the
/// screen until then.
class AccountHelper : public Tracked {
public:
    using TokenType = JUX::JUXGoogleAccountTokenType;

    /// Locks the screen for something that the player waits for, and owns the callback that hears of it. When
    /// the answer is slow and the player asks again, only the later one counts.
    const Tracked* Wait() { return &_waiting.emplace(); }
    /// The answer is there, or nobody wants it any more. A login or a new way to sign in that is on its way
    /// is heard all the same.
    void EndWait() { _waiting.reset(); }

    // Who would that be? One who has an account is logged in at once.

    void CheckCandidateByGuest(OnCheckCandidateByGuestListenr listener);
    void CheckCandidateByJUXAccount(OnCheckCandidateByJUXAccountListenr listener);
    void CheckCandidateByApple(OnCheckCandidateByAppleListenr listener);
    void CheckCandidateByThirdAccount(const ThirdAccount& profile, JUX::JUXLoginType loginType,
                                      OnCheckCandidateByThirdAccountListenr listener);
    void CheckCandidateByGoogleAccount(std::string token, TokenType tokenType,
                                       OnCheckCandidateByThirdAccountListenr listener);
    void CheckCandidateByFacebookAccount(std::string token, OnCheckCandidateByThirdAccountListenr listener);
    void CheckCandidateByGameCenter(std::string token, OnCheckCandidateByThirdAccountListenr listener);

    // Log in, to the account that the candidate has or to a new one

    void LoginByGuest(OnLoginListener listener);
    void CreateAndLoginByGuest(OnLoginListener listener);
    void LoginByJUXAccount(const JUX::JUXAccountLoginContext& context, OnLoginListener listener);
    void CreateAndLoginByJUXAccount(const JUX::JUXAccountLoginContext& context, OnLoginListener listener);
    void LoginByApple(const JUX::JUXAppleLoginContext& context, OnLoginListener listener);
    void CreateAndLoginByApple(const JUX::JUXAppleLoginContext& context, OnLoginListener listener);
    void LoginByThirdAccount(const ThirdAccount& profile, OnLoginListener listener);
    void CreateAndLoginByThirdAccount(const ThirdAccount& profile, OnLoginListener listener);

    // Where would that lead? Nothing changes yet.

    void SwitchLoginByGuest(OnSwitchGuestLoginListener listener);
    void SwitchLoginByJUXAccount(OnSwitchLoginByJUXAccountListener listener);
    void SwitchLoginByApple(OnSwitchLoginByJUXAppleListener listener);
    void SwitchLoginByThirdAccount(const ThirdAccount& profile, JUX::JUXLoginType loginType,
                                   OnSwitchLoginByThirdAccountListener listener);
    void SwitchLoginByGoogleAccount(std::string token, TokenType tokenType,
                                    OnSwitchLoginByThirdAccountListener listener);
    void SwitchLoginByFacebookAccount(std::string token, OnSwitchLoginByThirdAccountListener listener);
    void SwitchLoginByGameCenter(std::string token, OnSwitchLoginByThirdAccountListener listener);

    // One more way to sign in to the current account. After a success the profile is loaded again.

    void BindByJUXAccount(OnBindListener listener, OnLoadUserListener loadUserListener);
    void BindByApple(OnBindListener listener, OnLoadUserListener loadUserListener);
    void BindByThirdPartyAccount(const ThirdAccount& profile, OnBindListener listener,
                                 OnLoadUserListener loadUserListener);
    void BindByGoogleAccount(std::string token, TokenType tokenType, OnBindListener listener,
                             OnLoadUserListener loadUserListener);
    void BindByFacebookAccount(std::string token, OnBindListener listener,
                               OnLoadUserListener loadUserListener);
    void BindByGameCenter(std::string token, OnBindListener listener, OnLoadUserListener loadUserListener);

    // The current account

    void LoadUser(OnLoadUserListener listener);

    using Bindings = std::optional<std::vector<JUX::JUXUserBindingProfile>>;

    /// It can be reached without this device.
    static bool IsAccountSafety(const JUX::JUXUserProfile& profile);
    /// The last of that type, or null.
    static const JUX::JUXUserBindingProfile* GetBindMessage(const Bindings& bindings, JUX::JUXLoginType type);
    static GuestBindState GetGuestBindingStatus(const JUX::JUXUserProfile& profile);
    static SwitchOperationType CheckCandidateResult(const std::string& juxId, JUX::JUXLoginType loginType);

private:
    std::optional<ScreenLock> _waiting;
};
