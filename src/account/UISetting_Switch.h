#pragma once

#include <functional>

#include "account/AccountHelper.h"
#include "ui/UIBase.h"

class Button;
class Text;

/// Lets the player go on with another account. It says first where a way to sign in leads, and asks.
class UISetting_Switch : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void UnregisterEvent() override;

private:
    void BtnClick_Close();
    void BtnClick_DeviceLogin();
    void BtnClick_JUXAccountLogin();
    void BtnClick_FacebookLogin() {}
    void BtnClick_ThirdPrimaryLogin();
    void primary_GameCenterLogin();
    void primary_GoogleLogin();

    /// What confirming a question does.
    using Answer = void (UISetting_Switch::*)();
    void Ask(std::int32_t question, Answer yes);
    void AskForAccount(const std::string& juxId, Answer yes);

    void cb_LoginByGuest();
    void cb_CreateAndLoginByGuest();
    void cb_LoginByJUXAccount();
    void cb_CreateAndLoginByJUXAccount();
    void cb_LoginByThirdAccount();
    void cb_CreateAndLoginByThirdAccount();

    OnLoginListener LoginListener();
    OnSwitchLoginByThirdAccountListener ThirdAccountListener();
    void OnLoginSuccess(const JUX::SessionPointer& session);
    void OnLoginFailed(const JUX::JUXError& error);
    void OnJUXAccountFailed(const JUX::JUXError& error);

    Ref<Text> JuxIDText, NowLoginType;
    Ref<Button> BtnDeviceLoing;

    AccountHelper _accountHelper;
    // Who the last question was about
    JUX::JUXAccountLoginContext _keepJUXLoginContext;
    ThirdAccount _keepThirdAccount;
};
