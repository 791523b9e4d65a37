/*
 * Runs the player's sign-in requests against the account SDK and passes each answer on to the
 * listener that came with it. A check asks who the candidate is, then either logs in a known
 * account at once or compares it with the current one; both ways share the same check functions
 * and differ in the callback that ThenLogIn or ThenCompare builds. Logins and bindings use Answer
 * and BindAnswer instead. All four take the helper's one screen lock before the request leaves and
 * release it first thing in the answer. LoadUser takes no lock; it also follows each successful
 * binding.
 */
#include "account/AccountHelper.h"

#include <algorithm>

#include "account/JUXAccountManagerGuidelineMockCompatProxy.h"
#include "account/sdk/VantleInstance.h"
#include "sdk/modules/account/JUXAccountManagementGuideline.h"

using namespace JUX;

namespace {

JUXAccountManagementGuideline& Guideline() {
    return VantleInstance::Get().GetPreparedAccountManagementGuideline();
}
JUXLoginScene& LoginScenes() {
    return Guideline().GetAccountLoginScene();
}
JUXBindScene& BindScenes() {
    return Guideline().GetAccountBindScene();
}

ThirdAccount GoogleAccount(std::string token, JUXGoogleAccountTokenType tokenType) {
    auto profile = std::make_shared<JUXGoogleAccountAuthenticationProfile>();
    profile->SetToken(std::move(token));
    profile->SetTokenType(tokenType);
    return profile;
}
// Facebook takes the general profile class, so the login type has to be named here.
ThirdAccount FacebookAccount(std::string token) {
    return std::make_shared<JUXThirdPartyAuthorizationProfile>(JUXLoginType::Facebook, std::move(token));
}
ThirdAccount GameCenterAccount(std::string token) {
    auto profile = std::make_shared<JUXGameCenterAccountAuthenticationProfile>();
    profile->SetToken(std::move(token));
    return profile;
}

// Checks of a candidate: first who it is, then what follows from it.

/// Who the candidate is: whether they have an account, which, and what logs them in.
template <class... Candidate>
using Found =
    Callback<void(const JUXError&, bool hasBound, const std::string& juxId, const Candidate&... candidate)>;

// The answer doesn't name the profile, so the lambda keeps a copy of the shared pointer; the
// object lives until then, and a login can use the same one. profile must not be null.
void Check(const Tracked* owner, const ThirdAccount& profile, Found<ThirdAccount> found) {
    LoginScenes().thirdPartyAccountLoginScene.CheckCandidate(
        *profile, {owner, [=](const JUXError& error, bool hasBound, const std::string& juxId) {
                       found(error, hasBound, juxId, profile);
                   }});
}

template <class Context>
Callback<void(const JUXError&, const std::optional<LoginCheckResult<Context>>&)> Open(const Tracked* owner,
                                                                                      Found<Context> found) {
    return {owner, [=](const JUXError& error, const std::optional<LoginCheckResult<Context>>& result) {
                // Without a result a default one takes its place, so found must look at the error
                // first. The context it gets is part of this local copy: a listener that logs in
                // later has to copy it.
                const LoginCheckResult<Context> known = result.value_or(LoginCheckResult<Context>());
                found(error, known.hasBound, known.JUXID, known.context);
            }};
}
void CheckJUXAccount(const Tracked* owner, Found<JUXAccountLoginContext> found) {
    LoginScenes()
        .juxPassportLoginScene.SetBehavior(JUXAccountLoginBehavior::Browser)
        .CheckCandidate(Open(owner, std::move(found)));
}
void CheckApple(const Tracked* owner, Found<JUXAppleLoginContext> found) {
    LoginScenes().appleLoginScene.CheckCandidate(Open(owner, std::move(found)));
}

// The lock that Wait returns owns the callback, not the helper: once EndWait or a newer Wait has
// destroyed it, a late answer starts no login. For a guest Candidate is empty and login gets the
// listener alone.
template <class... Candidate, class Login>
Found<Candidate...> ThenLogIn(AccountHelper* helper, OnCheckCandidateListener<Candidate...> listener,
                              Login login) {
    return {helper->Wait(),
            [=](const JUXError& error, bool hasBound, const std::string&, const Candidate&... candidate) {
                // Has to come before the login, which takes a new lock in Answer. Afterwards it
                // would release that one while the login is still on its way.
                helper->EndWait();
                if (error.IsOccurred()) return listener.onLoginFailed(error);
                if (hasBound) return (helper->*login)(candidate..., listener);
                listener.onUnbind(candidate...);
            }};
}

// Logs nobody in; the listener decides what follows. loginType is the candidate's way to sign in,
// as the check's answer doesn't carry it. The lock owns the callback, as in ThenLogIn.
template <class... Candidate>
Found<Candidate...> ThenCompare(AccountHelper* helper, OnSwitchLoginListener<Candidate...> listener,
                                JUXLoginType loginType) {
    return {helper->Wait(), [=](const JUXError& error, bool hasBound, const std::string& juxId,
                                const Candidate&... candidate) {
                helper->EndWait();
                if (error.IsOccurred()) return listener.onLoginFailed(error);
                // Comes before the comparison, which could take a missing id for that of another
                // account.
                if (!hasBound) return listener.onUnbind(candidate...);
                switch (AccountHelper::CheckCandidateResult(juxId, loginType)) {
                    case SwitchOperationType::DifJUXID:
                        return listener.onBindDifJUXID(candidate..., juxId);
                    case SwitchOperationType::SameAsCurrent:
                        return listener.onJUXIDSameAsNow(candidate..., juxId);
                    case SwitchOperationType::DifLoginType:
                        return listener.onBindDifLoginType(candidate..., juxId);
                    // Same account and same way, but the session is missing or has expired: the
                    // listener hears nothing.
                    case SwitchOperationType::Unknow:
                        return;
                }
            }};
}

/// Heard in any case: from then on the SDK has the other account.
JUXLoginDelegate Answer(AccountHelper* helper, OnLoginListener listener) {
    // The lock is taken while the argument of the SDK call is built, so before the request leaves.
    // The callback belongs to the helper, not to the lock: asking again replaces the lock without
    // silencing this answer.
    helper->Wait();
    return {helper, [=](const JUXError& error, const SessionPointer& session) {
                helper->EndWait();
                error.IsNone() ? listener.onLoginSuccess(session) : listener.onLoginFailed(error);
            }};
}

/// Heard in any case, too: the account has it from then on.
JUXThirdPartyAccountBindDelegate BindAnswer(AccountHelper* helper, OnBindListener listener,
                                            OnLoadUserListener loadUserListener) {
    helper->Wait();
    return {helper, [=](const JUXError& error, const std::string& juxId) {
                helper->EndWait();
                // An id that comes with an error names the account that already has this way to
                // sign in; the listener then hears of that account and not of the error.
                if (error.IsOccurred())
                    return juxId.empty() ? listener.onBindFailed(error) : listener.onBoundJUXID(juxId);
                listener.onBindSuccess();
                // The profile loaded before doesn't have the new binding yet, so it is fetched
                // again, with the screen already unlocked.
                helper->LoadUser(loadUserListener);
            }};
}

// LoadUser reports these, in this order, and IsAccountSafety counts them, so a type added here
// changes both. Guest isn't among them; GetGuestBindingStatus deals with it.
constexpr JUXLoginType boundTypes[] = {JUXLoginType::Facebook, JUXLoginType::JUXAccount,
                                       JUXLoginType::GooglePlus};

}  // namespace

// Check, then log in

void AccountHelper::CheckCandidateByGuest(OnCheckCandidateByGuestListenr listener) {
    LoginScenes().guestLoginScene.CheckCandidate(ThenLogIn(this, listener, &AccountHelper::LoginByGuest));
}
void AccountHelper::CheckCandidateByJUXAccount(OnCheckCandidateByJUXAccountListenr listener) {
    CheckJUXAccount(this, ThenLogIn(this, listener, &AccountHelper::LoginByJUXAccount));
}
void AccountHelper::CheckCandidateByApple(OnCheckCandidateByAppleListenr listener) {
    CheckApple(this, ThenLogIn(this, listener, &AccountHelper::LoginByApple));
}
// The login type goes unused, since a login needs the profile alone; hence the None from the
// wrappers below.
void AccountHelper::CheckCandidateByThirdAccount(const ThirdAccount& profile, JUXLoginType,
                                                 OnCheckCandidateByThirdAccountListenr listener) {
    Check(this, profile, ThenLogIn(this, listener, &AccountHelper::LoginByThirdAccount));
}
void AccountHelper::CheckCandidateByGoogleAccount(std::string token, TokenType tokenType,
                                                  OnCheckCandidateByThirdAccountListenr listener) {
    CheckCandidateByThirdAccount(GoogleAccount(std::move(token), tokenType), JUXLoginType::None, listener);
}
void AccountHelper::CheckCandidateByFacebookAccount(std::string token,
                                                    OnCheckCandidateByThirdAccountListenr listener) {
    CheckCandidateByThirdAccount(FacebookAccount(std::move(token)), JUXLoginType::None, listener);
}
void AccountHelper::CheckCandidateByGameCenter(std::string token,
                                               OnCheckCandidateByThirdAccountListenr listener) {
    CheckCandidateByThirdAccount(GameCenterAccount(std::move(token)), JUXLoginType::None, listener);
}

// Log in

void AccountHelper::LoginByGuest(OnLoginListener listener) {
    LoginScenes().guestLoginScene.Login(Answer(this, std::move(listener)));
}
void AccountHelper::CreateAndLoginByGuest(OnLoginListener listener) {
    LoginScenes().guestLoginScene.CreateAndLogin(Answer(this, std::move(listener)));
}
void AccountHelper::LoginByJUXAccount(const JUXAccountLoginContext& context, OnLoginListener listener) {
    context.Login(Answer(this, std::move(listener)));
}
void AccountHelper::CreateAndLoginByJUXAccount(const JUXAccountLoginContext& context,
                                               OnLoginListener listener) {
    context.CreateAndLogin(Answer(this, std::move(listener)));
}
void AccountHelper::LoginByApple(const JUXAppleLoginContext& context, OnLoginListener listener) {
    context.Login(Answer(this, std::move(listener)));
}
void AccountHelper::CreateAndLoginByApple(const JUXAppleLoginContext& context, OnLoginListener listener) {
    context.CreateAndLogin(Answer(this, std::move(listener)));
}
void AccountHelper::LoginByThirdAccount(const ThirdAccount& profile, OnLoginListener listener) {
    LoginScenes().thirdPartyAccountLoginScene.Login(*profile, Answer(this, std::move(listener)));
}
void AccountHelper::CreateAndLoginByThirdAccount(const ThirdAccount& profile, OnLoginListener listener) {
    LoginScenes().thirdPartyAccountLoginScene.CreateAndLogin(*profile, Answer(this, std::move(listener)));
}

// Where it would lead

void AccountHelper::SwitchLoginByGuest(OnSwitchGuestLoginListener listener) {
    LoginScenes().guestLoginScene.CheckCandidate(ThenCompare(this, listener, JUXLoginType::Guest));
}
void AccountHelper::SwitchLoginByJUXAccount(OnSwitchLoginByJUXAccountListener listener) {
    CheckJUXAccount(this, ThenCompare(this, listener, JUXLoginType::JUXAccount));
}
void AccountHelper::SwitchLoginByApple(OnSwitchLoginByJUXAppleListener listener) {
    CheckApple(this, ThenCompare(this, listener, JUXLoginType::Apple));
}
// loginType has to fit the profile, as nothing derives it from there: a Facebook profile passed
// with GooglePlus gives onBindDifLoginType to a player who is signed in to that account by
// Facebook.
void AccountHelper::SwitchLoginByThirdAccount(const ThirdAccount& profile, JUXLoginType loginType,
                                              OnSwitchLoginByThirdAccountListener listener) {
    Check(this, profile, ThenCompare(this, listener, loginType));
}
void AccountHelper::SwitchLoginByGoogleAccount(std::string token, TokenType tokenType,
                                               OnSwitchLoginByThirdAccountListener listener) {
    SwitchLoginByThirdAccount(GoogleAccount(std::move(token), tokenType), JUXLoginType::GooglePlus, listener);
}
void AccountHelper::SwitchLoginByFacebookAccount(std::string token,
                                                 OnSwitchLoginByThirdAccountListener listener) {
    SwitchLoginByThirdAccount(FacebookAccount(std::move(token)), JUXLoginType::Facebook, listener);
}
void AccountHelper::SwitchLoginByGameCenter(std::string token, OnSwitchLoginByThirdAccountListener listener) {
    SwitchLoginByThirdAccount(GameCenterAccount(std::move(token)), JUXLoginType::GameCenter, listener);
}

// One more way to sign in

void AccountHelper::BindByJUXAccount(OnBindListener listener, OnLoadUserListener loadUserListener) {
    BindScenes()
        .juxPassportBindingScene.SetBehavior(JUXAccountLoginBehavior::Browser)
        .Bind(BindAnswer(this, listener, loadUserListener));
}
void AccountHelper::BindByApple(OnBindListener listener, OnLoadUserListener loadUserListener) {
    BindScenes().appleBindingScene.Bind(BindAnswer(this, listener, loadUserListener));
}
void AccountHelper::BindByThirdPartyAccount(const ThirdAccount& profile, OnBindListener listener,
                                            OnLoadUserListener loadUserListener) {
    BindScenes().thirdPartyAccountBindingScene.Bind(*profile, BindAnswer(this, listener, loadUserListener));
}
void AccountHelper::BindByGoogleAccount(std::string token, TokenType tokenType, OnBindListener listener,
                                        OnLoadUserListener loadUserListener) {
    BindByThirdPartyAccount(GoogleAccount(std::move(token), tokenType), listener, loadUserListener);
}
void AccountHelper::BindByFacebookAccount(std::string token, OnBindListener listener,
                                          OnLoadUserListener loadUserListener) {
    BindByThirdPartyAccount(FacebookAccount(std::move(token)), listener, loadUserListener);
}
void AccountHelper::BindByGameCenter(std::string token, OnBindListener listener,
                                     OnLoadUserListener loadUserListener) {
    BindByThirdPartyAccount(GameCenterAccount(std::move(token)), listener, loadUserListener);
}

// The current account

void AccountHelper::LoadUser(OnLoadUserListener listener) {
    Guideline().SetCompatProxy(std::make_shared<JUXAccountManagerGuidelineMockCompatProxy>());
    Guideline().LoadUser({this, [=](const JUXError& error, const std::shared_ptr<JUXUserProfile>& profile) {
                              if (error.IsOccurred()) return listener.onLoadUserFailed(error);
                              listener.onLoadUserSuccess(*profile);
                              listener.onGuestBindState(GetGuestBindingStatus(*profile));
                              // With Facebook alone bound, onGuestBindState is followed by
                              // onBindInfo for Facebook, then onUnbound for JUXAccount and
                              // GooglePlus. Each binding is a reference into the profile, so a
                              // listener that keeps it must copy it.
                              for (const JUXLoginType type : boundTypes) {
                                  if (const auto* binding = GetBindMessage(profile->bindingProfiles, type))
                                      listener.onBindInfo(type, *binding);
                                  else
                                      listener.onUnbound(type);
                              }
                          }});
}

// A guest binding alone gives false, and so does a profile without a list of bindings.
bool AccountHelper::IsAccountSafety(const JUXUserProfile& profile) {
    return std::any_of(std::begin(boundTypes), std::end(boundTypes),
                       [&](JUXLoginType type) { return GetBindMessage(profile.bindingProfiles, type); });
}

// The result points into the list and lasts only as long as that stays unchanged. The loop has no
// break, so of two Facebook entries the second is returned; a missing list gives null like an
// empty one.
const JUXUserBindingProfile* AccountHelper::GetBindMessage(const Bindings& bindings, JUXLoginType type) {
    const JUXUserBindingProfile* last = nullptr;
    if (bindings)
        for (const JUXUserBindingProfile& binding : *bindings)
            if (binding.type == type) last = &binding;
    return last;
}

GuestBindState AccountHelper::GetGuestBindingStatus(const JUXUserProfile& profile) {
    // Also proves that there is a list, which the loop below dereferences.
    if (!GetBindMessage(profile.bindingProfiles, JUXLoginType::Guest)) return GuestBindState::NONE;
    const std::string& device = VantleInstance::Get().UDID();
    // Looks through the guest entries, not just at the last: with keys A and B on device A the
    // answer is BIND_CURRENT_DEVICE. An empty device id matches nothing, or it would fit an entry
    // with an empty key.
    for (const JUXUserBindingProfile& binding : *profile.bindingProfiles)
        if (binding.type == JUXLoginType::Guest && !device.empty() && binding.key == device)
            return GuestBindState::BIND_CURRENT_DEVICE;
    return GuestBindState::BIND_NO_CURRENT_DEVICE;
}

// Account first, then way to sign in, then session. If the current account is 7 by Facebook, 8
// gives DifJUXID whatever the type, 7 by GooglePlus gives DifLoginType, and 7 by Facebook gives
// SameAsCurrent while the session lasts. The current profile is read at once and has to be there.
SwitchOperationType AccountHelper::CheckCandidateResult(const std::string& juxId, JUXLoginType loginType) {
    const JUXUserProfile& now = *Guideline().GetUserProfile();
    if (juxId != now.JUXID) return SwitchOperationType::DifJUXID;
    if (loginType != now.loginType) return SwitchOperationType::DifLoginType;
    const SessionPointer& session = JUXSession::CurrentSession();
    const bool hasExpired = !session || session->IsSessionExpired();
    return hasExpired ? SwitchOperationType::Unknow : SwitchOperationType::SameAsCurrent;
}
