#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "data/LangList.h"
#include "sdk/modules/services/JUXAgreementSigning.h"
#include "ui/UIBase.h"

class Dropdown;
class DropDownItem;
class Text;
class Toggle;
class UISetting_Account;

/// The player's settings: picture, sound, controls, language, account, and the makers' pages. Most controls
/// are connected to their setting by the window's file (`UISettingKey`).
class UISetting : public UIBase {
public:
    /// Applies what is stored under a key, right after a change.
    static void ResetSetting(std::string_view key);
    /// Applies all that is stored, at each start. What isn't there yet, or all with `clear`, gets its usual
    /// value first.
    static void ResetAllSetting(bool clear);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    void initLangDropDown();
    void ChangeLanguage(int index);

    void ResponseAssignedAgreements(const JUX::JUXError& error, const JUX::JUXAssignedAgreements& result);
    void OnToggleAreaMore(bool isOn);
    void OpenAgreement(int type);

    void BtnClick_TermsOfService() { OpenAgreement(1); }
    void BtnClick_PrivacyPolicy() { OpenAgreement(2); }
    void BtnClick_TermsOfSubscription() { OpenAgreement(3); }
    void BtnClick_Guide();
    void BtnClick_Ticket();
    void BtnClick_Facebook();

    Ref<Text> versionText;
    Ref<UISetting_Account> AccountSetting;
    Ref<DropDownItem> qualityDropdown;

    Ref<Dropdown> langDropdown;
    std::vector<LangList> langs;  // in the order of the entries
    LangList _nowLang{};

    // What the player has agreed to, by its type

    Ref<Toggle> TabToggleAreaMore;
    Ref<Object> TermsOfServiceObj, PrivacyPolicyObj, TermsOfSubscriptionObj;
    Ref<Text> TermsOfServiceName, PrivacyPolicyName, TermsOfSubscriptionName;
    std::map<int, JUX::JUXAgreement> _settingAgreementDict;
};
