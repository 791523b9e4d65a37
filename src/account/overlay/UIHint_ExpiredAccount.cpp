/*
 * Logs a player in again by the last way used or by one alternative. `UpdateExpiredUI` chooses the
 * alternative and shows both; each button then starts a check through `_accountHelper`, which gets
 * callbacks for success, for failure and for a login that no account belongs to yet. In that last
 * case a yes-no hint comes first and carries the creation of the account as its action. A
 * successful login clears the expiry flags and moves on to loading the game data.
 */
#include "account/overlay/UIHint_ExpiredAccount.h"

#include "account/sdk/BraskData.h"
#include "account/sdk/JUXNativeUtils.h"
#include "account/sdk/ViewUtil.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "session/StateManager.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"

using JUX::JUXLoginType;

COMPONENT(UIHint_ExpiredAccount);

namespace {

/// Before a first login this device's guest stands in its place.
JUXLoginType LastLoginType() {
    const JUXLoginType last = BraskData::Instance().ReadLastLoginType();
    return last == JUXLoginType::None ? JUXLoginType::Guest : last;
}

}  // namespace

void UIHint_ExpiredAccount::Bind(Binder& bind) {
    BIND_FIELDS(bind, LastLoginImg, LastLoginText, AnotherLoginImg, AnotherLoginText);
    BIND_HANDLERS(bind, BtnClick_LastLogin, BtnClick_OtherLogin);
}

void UIHint_ExpiredAccount::Start() {
    // It asks with the common hint, which the first start hasn't loaded yet.
    if (!UIManager::GetUI<UIHint>()) UIManager::Create().Load(TypeName<UIHint>(), false);
}

void UIHint_ExpiredAccount::UpdateExpiredUI() {
    const JUXLoginType last = LastLoginType();
    // The guest is the alternative unless it was the last way itself: after Google the other
    // button offers the guest, after a guest or no login at all it offers the JUX account.
    _anotherLoginType = last == JUXLoginType::Guest ? JUXLoginType::JUXAccount : JUXLoginType::Guest;
    LastLoginImg->SetAddress(getChangeSprite(last));
    LastLoginText->SetText(BraskData::GetLoginTypeName(last));
    AnotherLoginImg->SetAddress(getChangeSprite(_anotherLoginType));
    AnotherLoginText->SetText(BraskData::GetLoginTypeName(_anotherLoginType));
}

std::string UIHint_ExpiredAccount::getChangeSprite(JUXLoginType loginType) {
    return BraskData::GetLoginTypeIconName(loginType);
}

void UIHint_ExpiredAccount::BtnClick_LastLogin() {
    // The last type is read again at the click, while the other button uses what `UpdateExpiredUI`
    // stored.
    loginByJUXType(LastLoginType());
}
void UIHint_ExpiredAccount::BtnClick_OtherLogin() {
    loginByJUXType(_anotherLoginType);
}

OnLoginListener UIHint_ExpiredAccount::Listener() {
    return {{this, &UIHint_ExpiredAccount::OnLoginSuccess}, {this, &UIHint_ExpiredAccount::OnLoginFailed}};
}

// The JUX account and the guest can be checked at once. Google needs a token first, so its check
// only starts in `LogInByGoogle`, when the token has come.
void UIHint_ExpiredAccount::loginByJUXType(JUXLoginType juxType) {
    if (juxType == JUXLoginType::JUXAccount)
        _accountHelper.CheckCandidateByJUXAccount(
            {Listener(), {this, &UIHint_ExpiredAccount::OnUnbindByJUXAccount}});
    else if (juxType == JUXLoginType::Guest)
        _accountHelper.CheckCandidateByGuest({Listener(), {this, &UIHint_ExpiredAccount::OnUnbindByGuest}});
    else if (juxType == JUXLoginType::GooglePlus)
        JUXNativeUtils::FetchGooglePlayToken(
            {_accountHelper.Wait(),
             [this](bool succeed, const std::string& token) { LogInByGoogle(succeed, token); }});
}

void UIHint_ExpiredAccount::LogInByGoogle(bool succeed, const std::string& token) {
    constexpr std::int32_t noToken = 1811158;
    // Ends the wait that `loginByJUXType` began. It has to come before the early return, or a
    // failed fetch would leave the wait in place.
    _accountHelper.EndWait();
    if (!succeed) return ViewUtil::ShowToast(StringReader::GetString(noToken));
    _accountHelper.CheckCandidateByGoogleAccount(
        token, JUX::JUXGoogleAccountTokenType::IdToken,
        {Listener(), {this, &UIHint_ExpiredAccount::OnUnbindByThirdAccount}});
}

void UIHint_ExpiredAccount::OnUnbindByGuest() {
    constexpr std::int32_t makeAGuest = 1811151;
    UIHint::ShowHint(HintType::YesNo, makeAGuest, {this, &UIHint_ExpiredAccount::cb_CreateAndLoginByGuest});
}
void UIHint_ExpiredAccount::OnUnbindByJUXAccount(const JUX::JUXAccountLoginContext& context) {
    constexpr std::int32_t makeAnAccount = 1811152;
    // The hint's action takes no arguments, so the context is kept here until
    // `cb_CreateAndLoginByJUXAccount` reads it after the player's answer.
    _keepJUXLoginContext = context;
    UIHint::ShowHint(HintType::YesNo, makeAnAccount,
                     {this, &UIHint_ExpiredAccount::cb_CreateAndLoginByJUXAccount});
}
void UIHint_ExpiredAccount::OnUnbindByThirdAccount(const ThirdAccount& profile) {
    constexpr std::int32_t beginAGame = 1811153;
    // `[=, this]` copies the profile itself, not the reference to it: the answer comes later, when
    // the caller's object may be gone.
    const auto begin = [=, this] { _accountHelper.CreateAndLoginByThirdAccount(profile, Listener()); };
    UIHint::ShowHint(HintType::YesNo, beginAGame, {this, begin});
}
void UIHint_ExpiredAccount::cb_CreateAndLoginByGuest() {
    _accountHelper.CreateAndLoginByGuest(Listener());
}
void UIHint_ExpiredAccount::cb_CreateAndLoginByJUXAccount() {
    _accountHelper.CreateAndLoginByJUXAccount(_keepJUXLoginContext, Listener());
}

void UIHint_ExpiredAccount::OnLoginSuccess(const JUX::SessionPointer&) {
    // Both flags go before the check for a state, so the login counts as renewed even if the
    // method returns early and the panel stays.
    BraskData::Instance().UpdateSessionExpiredStatus(false);
    BraskData::Instance().UpdateSessionKickExpiredStatus(false);
    if (!StateManager::state()) return;
    StateManager::ChangeState<StateLoadGameData>();
    object->SetActive(false);
}

void UIHint_ExpiredAccount::OnLoginFailed(const JUX::JUXError& error) {
    constexpr std::int32_t loginFailed = 1811164;
    ViewUtil::ShowJUXException(error, true, loginFailed);
}
