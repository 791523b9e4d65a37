/*
 * Registers the entries of the "Account" group when the program starts. Those that belong to a
 * player's account wait for the login flow, and one of them for the account's safety data as well.
 * The terms are shown from a made-up signing file that is put where the agreement window finds it.
 * The remaining entries open their question or message directly.
 */
#include "account/InitFlowHelper.h"
#include "account/UIAgreement.h"
#include "account/UISetting_Account.h"
#include "account/UISetting_Switch.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/ViewUtil.h"
#include "android/StoreQuestion.h"
#include "data/StringReader.h"
#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "hud/settings/UISetting.h"
#include "session/UISessionOver.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Account";

/// With the account that the local service gives this device.
void AfterLogin(void (*show)()) {
    // Only success has a handler here; when the login does not succeed, the window is simply not
    // opened by this function.
    InitFlowHelper::SharedInstance().InitFlow(BraskData::Instance().GetJuxGameID(),
                                              {.onStageSuccess = {}, .onSuccess = {show}});
}

void ShowAccount() {
    Assets::Instantiate("widgets/UISetting_Account", Gallery::Stage(),
                        {+[](Object* made) { made->Get<UISetting_Account>()->InitSettingAccount(); }});
}

// Builds one agreement for each name, all of the same type, so that the entries differ just in
// number and length of names.
void ShowAgreement(std::initializer_list<const char*> names) {
    const auto file = std::make_shared<JUX::JUXAgreementSigningFile>();
    for (const char* name : names)
        file->agreements.push_back({.Type = 3, .LocalizedName = name});
    // The file has to be in its place before the window opens, and it replaces the one from an
    // earlier tap.
    BraskData::Instance().AgreementSigningFile = file;
    // A window left open from the other entry is closed first, so that the new one starts with the
    // new names.
    UIManager::CloseUI<UIAgreement>();
    UIManager::OpenUI<UIAgreement>();
}

const AtStart accountWindows([] {
    Gallery::Add(group, "My account", [] { AfterLogin(&ShowAccount); });
    Gallery::Add(group, "Switch account", [] {
        AfterLogin([] {
            InitFlowHelper::SharedInstance().LoadUserAccountSafety(
                {.onSuccess = +[](const JUX::JUXUserProfile&) { UIManager::OpenUI<UISetting_Switch>(); }});
        });
    });
    Gallery::Add(group, "Settings", [] { AfterLogin([] { UIManager::OpenUI<UISetting>(); }); });
    Gallery::Add(group, "New terms", [] { ShowAgreement({"Terms of service", "Privacy"}); });
    // Five names, one of them very long, to see how the window deals with many lines and with a
    // line that does not fit.
    Gallery::Add(group, "Many new terms", [] {
        ShowAgreement({"Terms of service", "Privacy", "Terms of subscription",
                       "Rules for long tables, chairs and whoever sits on them", "What the fox may do"});
    });
    Gallery::Add(group, "Rate the game", [] { StoreQuestion::Ask("http://127.0.0.1/page/store"); });
    Gallery::Add(group, "Session over",
                 [] { UISessionOver::Ask(SessionEnd::Kicked, StringReader::GetString(1900180), {}); });
    Gallery::Add(group, "System message", [] { ViewUtil::ShowToast(StringReader::GetString(1900180)); });
});

}  // namespace
