#include "account/UISetting_Switch.h"

#include "account/sdk/AccountUtil.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/JUXNativeUtils.h"
#include "account/sdk/VantleInstance.h"
#include "account/sdk/ViewUtil.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "sdk/modules/account/JUXAccountManagementGuideline.h"
#include "session/StateManager.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"

using namespace JUX;

COMPONENT(UISetting_Switch);

namespace {

constexpr std::int32_t sdkError = 1811164, playingAlready = 1811155;

}  // namespace

void UISetting_Switch::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, JuxIDText, NowLoginType, BtnDeviceLoing);
    BIND_HANDLERS(bind, BtnClick_Close, BtnClick_DeviceLogin, BtnClick_JUXAccountLogin,
                  BtnClick_FacebookLogin, BtnClick_ThirdPrimaryLogin, primary_GameCenterLogin,
                  primary_GoogleLogin);
}

void UISetting_Switch::Init() {
    const auto profile = VantleInstance::Get().GetPreparedAccountManagementGuideline().GetUserProfile();
    JuxIDText->SetText(profile->JUXID);
    NowLoginType->SetText(BraskData::GetLoginTypeName(profile->loginType));
    const bool isGuest = profile->loginType == JUXLoginType::Guest;
    BtnDeviceLoing->SetUsable(!isGuest);
    for (Graphic* graphic : BtnDeviceLoing->object->GetAllBelow<Graphic>(true))
        graphic->SetGrey(isGuest);
}

void UISetting_Switch::UnregisterEvent() {
    _accountHelper.EndWait();  // no question about an account comes up over what the player does next
}

void UISetting_Switch::BtnClick_Close() {
    UIManager::OpenUI("UISetting");
    Show(false);
}

void UISetting_Switch::Ask(std::int32_t question, Answer yes) {
    UIHint::ShowHint(HintType::YesNo, question, {this, yes});
}
void UISetting_Switch::AskForAccount(const std::string& juxId, Answer yes) {
    constexpr std::int32_t goOnWith = 1811154;
    UIHint::ShowHint(HintType::YesNo, "", StringReader::GetString(goOnWith, juxId), {this, yes});
}

// The account of this device

void UISetting_Switch::BtnClick_DeviceLogin() {
    constexpr std::int32_t playingWithAlready = 1811150, makeAGuest = 1811151;
    const Callback<void(const std::string&)> other(
        this, [this](const std::string& id) { AskForAccount(id, &UISetting_Switch::cb_LoginByGuest); });
    _accountHelper.SwitchLoginByGuest(
        {.onJUXIDSameAsNow = {this,
                              [](const std::string& id) {
                                  UIHint::ShowHint(HintType::Yes, "",
                                                   StringReader::GetString(playingWithAlready, id));
                              }},
         .onUnbind = {this, [this] { Ask(makeAGuest, &UISetting_Switch::cb_CreateAndLoginByGuest); }},
         .onBindDifJUXID = other,
         .onBindDifLoginType = other,
         .onLoginFailed = {this, &UISetting_Switch::OnLoginFailed}});
}
void UISetting_Switch::cb_LoginByGuest() {
    _accountHelper.LoginByGuest(LoginListener());
}
void UISetting_Switch::cb_CreateAndLoginByGuest() {
    _accountHelper.CreateAndLoginByGuest(LoginListener());
}

// The maker's own account

void UISetting_Switch::BtnClick_JUXAccountLogin() {
    constexpr std::int32_t beginAGame = 1811152;
    using Context = JUXAccountLoginContext;
    const Callback<void(const Context&, const std::string&)> other(
        this, [this](const Context& context, const std::string& id) {
            _keepJUXLoginContext = context;
            AskForAccount(id, &UISetting_Switch::cb_LoginByJUXAccount);
        });
    _accountHelper.SwitchLoginByJUXAccount(
        {.onJUXIDSameAsNow = {this,
                              [](const Context&, const std::string&) {
                                  UIHint::ShowHint(HintType::Yes, playingAlready);
                              }},
         .onUnbind = {this,
                      [this](const Context& context) {
                          _keepJUXLoginContext = context;
                          Ask(beginAGame, &UISetting_Switch::cb_CreateAndLoginByJUXAccount);
                      }},
         .onBindDifJUXID = other,
         .onBindDifLoginType = other,
         .onLoginFailed = {this, &UISetting_Switch::OnJUXAccountFailed}});
}
void UISetting_Switch::cb_LoginByJUXAccount() {
    _accountHelper.LoginByJUXAccount(_keepJUXLoginContext, LoginListener());
}
void UISetting_Switch::cb_CreateAndLoginByJUXAccount() {
    _accountHelper.CreateAndLoginByJUXAccount(_keepJUXLoginContext, LoginListener());
}

void UISetting_Switch::OnJUXAccountFailed(const JUXError& error) {
    constexpr std::int32_t cancelled = 1800021;
    UIHint::ShowHint(HintType::Yes, "",
                     error.code == "114103"
                         ? StringReader::GetString(cancelled)
                         : StringReader::GetString(sdkError, error.GetReadableUniqueCode()));
}

// Accounts of platforms

void UISetting_Switch::BtnClick_ThirdPrimaryLogin() {
    Log::Info("BtnClick_ThirdPrimaryLogin");
}

void UISetting_Switch::primary_GoogleLogin() {
    constexpr std::int32_t noToken = 1811158;
    JUXNativeUtils::FetchGooglePlayToken(
        {_accountHelper.Wait(), [this](bool succeed, const std::string& token) {
             _accountHelper.EndWait();
             if (!succeed) return ViewUtil::ShowToast(StringReader::GetString(noToken));
             _accountHelper.SwitchLoginByGoogleAccount(token, JUXGoogleAccountTokenType::IdToken,
                                                       ThirdAccountListener());
         }});
}

void UISetting_Switch::primary_GameCenterLogin() {
    constexpr std::int32_t signInFailed = 1811157;
    GameCenterUtil::Login({this,
                           [this](const std::string& token) {
                               _accountHelper.SwitchLoginByGameCenter(token, ThirdAccountListener());
                           }},
                          {this, [] { ViewUtil::ShowToast(StringReader::GetString(signInFailed)); }});
}

OnSwitchLoginByThirdAccountListener UISetting_Switch::ThirdAccountListener() {
    constexpr std::int32_t noGame = 1811153;
    const Callback<void(const ThirdAccount&, const std::string&)> other(
        this, [this](const ThirdAccount& profile, const std::string& id) {
            _keepThirdAccount = profile;
            AskForAccount(id, &UISetting_Switch::cb_LoginByThirdAccount);
        });
    return {.onJUXIDSameAsNow = {this,
                                 [](const ThirdAccount&, const std::string&) {
                                     UIHint::ShowHint(HintType::Yes, playingAlready);
                                 }},
            .onUnbind = {this,
                         [this](const ThirdAccount& profile) {
                             _keepThirdAccount = profile;
                             Ask(noGame, &UISetting_Switch::cb_CreateAndLoginByThirdAccount);
                         }},
            .onBindDifJUXID = other,
            .onBindDifLoginType = other,
            .onLoginFailed = {this, &UISetting_Switch::OnLoginFailed}};
}
void UISetting_Switch::cb_LoginByThirdAccount() {
    _accountHelper.LoginByThirdAccount(_keepThirdAccount, LoginListener());
}
void UISetting_Switch::cb_CreateAndLoginByThirdAccount() {
    _accountHelper.CreateAndLoginByThirdAccount(_keepThirdAccount, LoginListener());
}

// The end of every way

OnLoginListener UISetting_Switch::LoginListener() {
    return {{this, &UISetting_Switch::OnLoginSuccess}, {this, &UISetting_Switch::OnLoginFailed}};
}

void UISetting_Switch::OnLoginSuccess(const SessionPointer&) {
    BraskData::Instance().ResetJuxGameID();
    StateManager::ChangeState<StateLoginJUX>();
}

void UISetting_Switch::OnLoginFailed(const JUXError& error) {
    ViewUtil::ShowJUXException(error, true, sdkError);
}
