#pragma once

#include "account/AccountHelper.h"
#include "engine/core/Binder.h"

class Picture;
class Text;

/// Lets a player log in again whose login has expired or whose account is blocked: in the way of the last
/// time, or else as a guest; a guest can take the maker's own account instead.
class UIHint_ExpiredAccount : public Component {
public:
    /// Shows who was logged in last.
    void UpdateExpiredUI();
    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    /// The picture's address.
    static std::string getChangeSprite(JUX::JUXLoginType loginType);
    void BtnClick_LastLogin();
    void BtnClick_OtherLogin();
    void loginByJUXType(JUX::JUXLoginType juxType);
    void LogInByGoogle(bool succeed, const std::string& token);

    void OnUnbindByGuest();
    void OnUnbindByJUXAccount(const JUX::JUXAccountLoginContext& context);
    void OnUnbindByThirdAccount(const ThirdAccount& profile);
    void cb_CreateAndLoginByGuest();
    void cb_CreateAndLoginByJUXAccount();
    void OnLoginSuccess(const JUX::SessionPointer& session);
    void OnLoginFailed(const JUX::JUXError& error);
    OnLoginListener Listener();

    Ref<Picture> LastLoginImg, AnotherLoginImg;
    Ref<Text> LastLoginText, AnotherLoginText;

    AccountHelper _accountHelper;
    JUX::JUXAccountLoginContext _keepJUXLoginContext;  // of a player who has no account yet
    JUX::JUXLoginType _anotherLoginType = JUX::JUXLoginType::JUXAccount;
};
