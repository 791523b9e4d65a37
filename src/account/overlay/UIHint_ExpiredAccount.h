#pragma once

#include "account/AccountHelper.h"
#include "engine/core/Binder.h"

class Picture;
class Text;

/// Lets a player log in again whose login has expired or whose account is blocked: in the way of the last
/// time, or in the other of the two ways that it knows, as a guest or by the maker's own account.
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

    void OnUnbindByGuest();
    void OnUnbindByJUXAccount(const JUX::JUXAccountLoginContext& context);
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
