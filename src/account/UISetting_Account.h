#pragma once

#include <map>

#include "account/AccountHelper.h"
#include "account/UISettingLoginTypeItem.h"
#include "ui/look/CloneList.h"

/// The part of the settings that shows the player's account: its id, how it is signed in to, and the ways to
/// sign in that it has or could have. It warns when the account hangs on this device alone.
class UISetting_Account : public Component {
public:
    void InitSettingAccount();

    void Bind(Binder& bind) override;

private:
    void BtnClick_OpenLoginSwitch();

    void OnLoadUserSuccess(const JUX::JUXUserProfile& profile);
    void OnLoadUserFailed(const JUX::JUXError& error);
    void OnGuestBindState(GuestBindState state);
    void OnBindInfo(JUX::JUXLoginType type, const JUX::JUXUserBindingProfile& binding);
    void OnUnbound(JUX::JUXLoginType type);

    void BindJUXAccount();
    void OnBindSuccess();
    void OnBindFailed(const JUX::JUXError& error);
    void OnBound(const std::string& juxId);

    Ref<Text> JuxIDText, NowLoginTypeText;
    CloneList<UISettingLoginTypeItem> LoginTypeDefaultItem;
    Ref<Object> SavetyObj, RealNameObj;

    std::map<JUX::JUXLoginType, Ref<UISettingLoginTypeItem>> _loginDict;
    AccountHelper _accountHelper;
    OnLoadUserListener _onLoadUserListener;
};
