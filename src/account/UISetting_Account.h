#pragma once

#include <map>

#include "account/AccountHelper.h"
#include "account/UISettingLoginTypeItem.h"
#include "engine/core/Panel.h"
#include "ui/look/CloneList.h"

/// The part of the settings that shows the player's account: its id, how it is signed in to, and the ways to
/// sign in that it has or could have. It warns when the account hangs on this device alone. While the account
/// service can't be reached, it asks again each time that the player comes here, and only then says so.
class UISetting_Account : public Panel {
public:
    void InitSettingAccount();

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void LoadUser();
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
    Ref<Object> SavetyObj, RealNameObj, waiting;

    std::map<JUX::JUXLoginType, Ref<UISettingLoginTypeItem>> _loginDict;
    AccountHelper _accountHelper;
    OnLoadUserListener _onLoadUserListener;
};
