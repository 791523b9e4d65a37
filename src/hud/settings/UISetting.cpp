/*
 * Runs the settings window: version, account, quality, language, agreements and links to web
 * pages. RegisterEvent has the single settings load themselves and asks for the agreements, and
 * UnregisterEvent writes everything to disk. The answer about agreements arrives later and fills
 * _settingAgreementDict, which decides which of the three entries are visible and which page each
 * opens. The language list depends on langs having the same order as the entries of the dropdown.
 */
#include "hud/settings/UISetting.h"

#include <algorithm>

#include "account/UISetting_Account.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/JUXNativeUtils.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/system/Settings.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "hud/settings/UISettingKey.h"
#include "player/PlayerData.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"
#include "social/chat/PlayerChat.h"
#include "ui/UIManager.h"
#include "ui/web/UIWebview.h"
#include "ui/widgets/DropDownItem.h"

COMPONENT(UISetting);

void UISetting::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, versionText, AccountSetting, qualityDropdown, langDropdown, TabToggleAreaMore,
                TermsOfServiceObj, TermsOfServiceName, PrivacyPolicyObj, PrivacyPolicyName,
                TermsOfSubscriptionObj, TermsOfSubscriptionName);
    BIND_HANDLERS(bind, ChangeLanguage, OnToggleAreaMore, BtnClick_TermsOfService, BtnClick_PrivacyPolicy,
                  BtnClick_TermsOfSubscription, BtnClick_Guide, BtnClick_Ticket, BtnClick_Facebook);
}

void UISetting::Init() {
    versionText->SetText(StringReader::GetVersion());
    AccountSetting->InitSettingAccount();
    qualityDropdown->InitSetting();
    initLangDropDown();
}

void UISetting::RegisterEvent() {
    // Agreements already received are kept, so opening the window again sends no further request.
    if (_settingAgreementDict.empty())  // an answer may have been lost
        BraskData::Instance().AgreementSigning().RequestAssignedAgreements(
            {this, &UISetting::ResponseAssignedAgreements});
    for (UISettingKey* setting : object->GetAllBelow<UISettingKey>(true))
        setting->Load();
}

/// To disk: a phone may end the program without notice.
void UISetting::UnregisterEvent() {
    Settings::Write();
}

// Language

void UISetting::initLangDropDown() {
    constexpr std::int32_t firstRow = 3010000;
    _nowLang = LangList{Settings::GetInt("lang")};
    langs.clear();
    std::vector<std::string> names;
    for (const auto& [language, name] : EnumList(LangList())) {
        if (language == LangList::Default) continue;
        // Rows are numbered by the language's value: 3 is found in row 3010003. Without a row, the
        // name from the enumeration is shown.
        const auto row = GameDataManager::GetData<LanguageSetting>(
            firstRow + static_cast<std::int32_t>(language), Key::Full);
        // Both lists grow together, past the skipped Default, so that an index of the dropdown
        // finds its language in langs.
        langs.push_back(language);
        names.push_back(row ? StringReader::GetString(row->LanguageName) : std::string(name));
    }
    const auto now = std::ranges::find(langs, _nowLang);
    langDropdown->SetEntries(std::move(names));
    // A language that isn't in the list, such as Default, shows the first entry. The value is set
    // quietly, since this is no choice by the player.
    langDropdown->SetValueQuietly(now == langs.end() ? 0 : static_cast<int>(now - langs.begin()));
}

/// All windows are built anew with the other texts, which the start of the game does.
void UISetting::ChangeLanguage(int index) {
    // An index outside of the list throws; a negative one becomes huge through the cast and does
    // so too.
    const LangList chosen = langs.at(static_cast<std::size_t>(index));
    // Choosing the present language again must not restart the loading of the game.
    if (chosen == _nowLang) return;
    BraskData::Instance().ResetJuxGameID();
    SysPlugin::Sys_SetLanguage(static_cast<std::int32_t>(chosen));
    StateManager::ChangeState<StateLoadGameData>();
    PlayerData::Of<PlayerChat>().ClearChannelChatMsg(ChannelType::Language);
    ZORProtocol::Q_SetLanguage();
}

// Agreements

void UISetting::ResponseAssignedAgreements(const JUX::JUXError& error,
                                           const JUX::JUXAssignedAgreements& result) {
    if (error.IsOccurred()) return Log::Error("error ID : {}", error.GetReadableUniqueCode());
    if (result.Agreements.empty()) return Log::Error("未配置協議，請後台確認!");
    // Cleared only after both checks, so a failed or empty answer leaves what was there.
    _settingAgreementDict.clear();
    for (const JUX::JUXAgreement& agreement : result.Agreements) {
        Text* const names[] = {TermsOfServiceName, PrivacyPolicyName, TermsOfSubscriptionName};
        // Types 1 to 3 stand for the labels in the order above: type 2 sets PrivacyPolicyName.
        // Other types are kept in the dictionary without a label.
        if (agreement.Type >= 1 && agreement.Type <= 3)
            names[agreement.Type - 1]->SetText(agreement.LocalizedName);
        // If a type comes twice, the later agreement wins.
        _settingAgreementDict[agreement.Type] = agreement;
    }
    // The area may have been opened before the answer came, so its entries are brought up to date
    // now.
    OnToggleAreaMore(TabToggleAreaMore->Value());
}

void UISetting::OnToggleAreaMore(bool isOn) {
    // Nothing needs to change when the area closes; the entries are set again when it next opens.
    if (!isOn) return;
    TermsOfServiceObj->SetActive(_settingAgreementDict.contains(1));
    PrivacyPolicyObj->SetActive(_settingAgreementDict.contains(2));
    TermsOfSubscriptionObj->SetActive(_settingAgreementDict.contains(3));
}

void UISetting::OpenAgreement(int type) {
    const auto found = _settingAgreementDict.find(type);
    // A type without an agreement opens nothing, for instance while the answer is still awaited.
    if (found != _settingAgreementDict.end()) UIManager::OpenUI<UIWebview>(found->second.URL);
}

// Pages of the makers

void UISetting::BtnClick_Guide() {
    UIManager::OpenUI<UIWebview>(BraskData::Instance().GetGuideURL());
}

void UISetting::BtnClick_Ticket() {
    BraskData::Instance().OpenTicketURL(TicketType::TICKET);
}

void UISetting::BtnClick_Facebook() {
    JUXNativeUtils::OpenBrowser(BraskData::Instance().FacebookURL);
}
