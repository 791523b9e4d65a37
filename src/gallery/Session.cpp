/*
 * Fills the "Account" and "Light" groups of the gallery while the static objects are initialised.
 * Windows that need an account go through AfterLogin, which hands their function to the login flow
 * to be called on success; the session question and the toast open straight away. The light
 * entries are instances of two templates, so that each is a plain function without arguments.
 * Effects remember what they made and take it away on the next tap, while a time of day stays
 * until another is chosen.
 */
#include "account/InitFlowHelper.h"
#include "account/UISetting_Account.h"
#include "account/UISetting_Switch.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/ViewUtil.h"
#include "data/StringReader.h"
#include "engine/assets/Assets.h"
#include "gallery/Gallery.h"
#include "hud/settings/UISetting.h"
#include "session/TimeComponent.h"
#include "session/UISessionOver.h"
#include "ui/UIManager.h"

namespace {

// Time runs from 0 for dawn over day and dusk to 3 for night. Season 1 is summer, 2 fall and 3
// winter, so ShowTime<2, 2> is the dusk in fall; entries that name no season pass 0.
template <int time, int season>
void ShowTime() {
    Gallery::Stage();
    TimeComponent::SetSeasonTime(time, season, false);
}

/// The same again takes it away.
constexpr const char* effects[] = {"Effect/Rain", "Effect/Snow", "Effect/Leaves", "Effect/Petals",
                                   "Effect/Fireflies"};
template <int effect>
void ShowEffect() {
    // Each instance of the template has a static of its own, so rain and snow can be shown
    // together and are taken away one by one.
    static Ref<Object> shown;
    // Nothing here clears the reference after Destroy, so the toggle rests on a Ref testing false
    // once its object is gone.
    if (shown) return shown->Destroy();
    // The reference is set in the callback, when the object has been made. A static needs no
    // capture, which lets the lambda become a plain function pointer.
    Assets::Instantiate(effects[effect], {}, {+[](Object* made) { shown = made; }});
}

/// With the account that the local service gives this device.
void AfterLogin(void (*show)()) {
    InitFlowHelper::SharedInstance().InitFlow(BraskData::Instance().GetJuxGameID(),
                                              {.onStageSuccess = {}, .onSuccess = {show}});
}

void ShowAccount() {
    // The widget is set up in the callback because there is no component to call before it has
    // been made.
    Assets::Instantiate("widgets/UISetting_Account", Gallery::Stage(),
                        {+[](Object* made) { made->Get<UISetting_Account>()->InitSettingAccount(); }});
}

// The lambda is called on the spot, and its result exists only so that the registration runs as an
// initialiser. Nothing reads the value, hence the attribute.
[[maybe_unused]] const bool added = [] {
    constexpr const char* account = "Account";
    Gallery::Add(account, "My account", [] { AfterLogin(&ShowAccount); });
    Gallery::Add(account, "Switch account", [] {
        // Two answers are awaited in turn: first the login, then the account's safety data. The
        // window opens after the second; the profile that comes with it is not used here.
        AfterLogin([] {
            InitFlowHelper::SharedInstance().LoadUserAccountSafety(
                {.onSuccess = +[](const JUX::JUXUserProfile&) { UIManager::OpenUI<UISetting_Switch>(); }});
        });
    });
    Gallery::Add(account, "Settings", [] { AfterLogin([] { UIManager::OpenUI<UISetting>(); }); });
    Gallery::Add(account, "Session over",
                 [] { UISessionOver::Ask(SessionEnd::Kicked, StringReader::GetString(1900180), {}); });
    Gallery::Add(account, "System message", [] { ViewUtil::ShowToast(StringReader::GetString(1900180)); });
    constexpr const char* light = "Light";
    Gallery::Add(light, "Dawn", &ShowTime<0, 0>);
    Gallery::Add(light, "Day", &ShowTime<1, 0>);
    Gallery::Add(light, "Dusk", &ShowTime<2, 0>);
    Gallery::Add(light, "Night", &ShowTime<3, 0>);
    Gallery::Add(light, "Summer day", &ShowTime<1, 1>);
    Gallery::Add(light, "Fall dusk", &ShowTime<2, 2>);
    Gallery::Add(light, "Winter day", &ShowTime<1, 3>);
    Gallery::Add(light, "Summer night", &ShowTime<3, 1>);
    Gallery::Add(light, "Fall day", &ShowTime<1, 2>);
    Gallery::Add(light, "Winter dawn", &ShowTime<0, 3>);
    Gallery::Add(light, "Rain", &ShowEffect<0>);
    Gallery::Add(light, "Snow", &ShowEffect<1>);
    Gallery::Add(light, "Drifting leaves", &ShowEffect<2>);
    Gallery::Add(light, "Petals", &ShowEffect<3>);
    Gallery::Add(light, "Fireflies", &ShowEffect<4>);
    Gallery::Add(light, "Season sign", [] { Gallery::ShowFile("widgets/UISeasonTime"); });
    return true;
}();

}  // namespace
