/*
 * Fills the account page of the settings from the current session at first, then from the profile
 * that AccountHelper loads. OnLoadUserSuccess makes the rows and notes them in _loginDict, and the
 * later callbacks about guest, bound and unbound accounts find their row there. The `waiting`
 * object is both what the player sees and the mark that a load is under way. Binding a JUXAccount
 * starts from the button that OnUnbound gives its row.
 */
#include "account/UISetting_Account.h"

#include "account/UISetting_Switch.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/ViewUtil.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "sdk/modules/account/JUXSession.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIHint.h"

using namespace JUX;

COMPONENT(UISetting_Account);

namespace {

constexpr std::int32_t sdkError = 1811164, onAnotherDevice = 1810909;

}  // namespace

void UISetting_Account::Bind(Binder& bind) {
    BIND_FIELDS(bind, JuxIDText, NowLoginTypeText, LoginTypeDefaultItem, SavetyObj, RealNameObj, waiting);
    BIND_HANDLERS(bind, BtnClick_OpenLoginSwitch);
}

void UISetting_Account::InitSettingAccount() {
    // Has to be filled before the first LoadUser, which passes it on.
    _onLoadUserListener = {.onLoadUserSuccess = {this, &UISetting_Account::OnLoadUserSuccess},
                           .onLoadUserFailed = {this, &UISetting_Account::OnLoadUserFailed},
                           .onGuestBindState = {this, &UISetting_Account::OnGuestBindState},
                           .onBindInfo = {this, &UISetting_Account::OnBindInfo},
                           .onUnbound = {this, &UISetting_Account::OnUnbound}};
    // Gives the player something to read until the profile arrives, which then overwrites both
    // texts.
    if (const SessionPointer& session = JUXSession::CurrentSession()) {
        JuxIDText->SetText(session->GetJUXId());
        NowLoginTypeText->SetText(BraskData::GetLoginTypeName(session->GetLoginType()));
    }
    LoadUser();
    // A new connection starts the SDK anew: an answer that was still on its way never comes.
    ZOREvent::Register<OnReadyGame>(this, [this] {
        if (waiting->IsShownItself()) LoadUser();
    });
    RealNameObj->SetActive(false);
}

void UISetting_Account::Shown() {
    // No rows and no load under way means that the last load failed, so coming back to the page
    // tries again. Once there are rows, nothing is loaded here.
    if (_loginDict.empty() && !waiting->IsShownItself()) LoadUser();
}

void UISetting_Account::LoadUser() {
    waiting->SetActive(true);
    _accountHelper.LoadUser(_onLoadUserListener);
}

void UISetting_Account::OnLoadUserSuccess(const JUXUserProfile& profile) {
    waiting->SetActive(false);
    JuxIDText->SetText(profile.JUXID);
    NowLoginTypeText->SetText(BraskData::GetLoginTypeName(profile.loginType));
    LoginTypeDefaultItem.fill(
        std::array{JUXLoginType::Guest, JUXLoginType::JUXAccount},
        [&](UISettingLoginTypeItem& row, JUXLoginType type) {
            const bool isGuest = type == JUXLoginType::Guest;
            row.InitLoginTypeItem(
                type, isGuest ? nullptr : AccountHelper::GetBindMessage(profile.bindingProfiles, type));
            // The later callbacks use these pointers without a check, so the rows have to be made
            // before OnGuestBindState, OnBindInfo or OnUnbound is told. Filling again replaces the
            // entries.
            _loginDict[type] = &row;
        });
    SavetyObj->SetActive(!AccountHelper::IsAccountSafety(profile));
}

void UISetting_Account::OnLoadUserFailed(const JUXError& error) {
    // Taking the mark away lets Shown load again after a failure. The error may arrive while the
    // page is hidden, so whether it is shown is passed along.
    waiting->SetActive(false);
    ViewUtil::ShowJUXException(error, object->IsShown(), sdkError);
}

void UISetting_Account::OnGuestBindState(GuestBindState state) {
    // Indexed by the state's number, so the order must match GuestBindState: the state numbered 1
    // gives text 1810910.
    constexpr std::int32_t texts[] = {1811146, 1810910, onAnotherDevice};
    _loginDict[JUXLoginType::Guest]->UpdateGuestSetting(
        StringReader::GetString(texts[static_cast<std::size_t>(state)]));
}

void UISetting_Account::OnBindInfo(JUXLoginType type, const JUXUserBindingProfile& binding) {
    // Other types have no row in _loginDict and must not get past this line. OnUnbound does the
    // same.
    if (type != JUXLoginType::JUXAccount) return;
    const std::string name = binding.displayName.value_or("");
    // A name that is missing and one that is empty are treated alike: the row shows the general
    // text instead.
    _loginDict[type]->UpdateBindSetting(name.empty() ? StringReader::GetString(onAnotherDevice) : name);
}

void UISetting_Account::OnUnbound(JUXLoginType type) {
    if (type != JUXLoginType::JUXAccount) return;
    Log::Info("OnUnboundJUXAccount");
    _loginDict[type]->UpdateUnboundSetting({this, &UISetting_Account::BindJUXAccount});
}

// One more way to sign in

void UISetting_Account::BindJUXAccount() {
    Log::Info("Click JUXAccount bind");
    // The listener for loading goes along with those for binding, so what the helper tells through
    // it reaches the same methods as after LoadUser.
    _accountHelper.BindByJUXAccount({.onBindSuccess = {this, &UISetting_Account::OnBindSuccess},
                                     .onBindFailed = {this, &UISetting_Account::OnBindFailed},
                                     .onBoundJUXID = {this, &UISetting_Account::OnBound}},
                                    _onLoadUserListener);
}

void UISetting_Account::OnBindSuccess() {
    constexpr std::int32_t isLinked = 1811163;
    UIConfirmBox::Show_Yes({}, isLinked);
}

void UISetting_Account::OnBindFailed(const JUXError& error) {
    constexpr std::int32_t cancelled = 1800021;
    // This one code gets a plain hint in place of the error message.
    if (error.code == "114103") return UIHint::ShowHint(HintType::Yes, cancelled);
    ViewUtil::ShowJUXException(error, true, sdkError);
}

void UISetting_Account::OnBound(const std::string& juxId) {
    constexpr std::int32_t isAnothers = 1811170;
    ViewUtil::ShowToast(StringReader::GetString(isAnothers, juxId));
}

void UISetting_Account::BtnClick_OpenLoginSwitch() {
    UIManager::OpenUI<UISetting_Switch>();
    // Closed by the hash of its name, so this code doesn't need the window's type.
    UIManager::CloseUI(UIManager::HashOf("UISetting"));
}
