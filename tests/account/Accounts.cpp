/*
 * Tests signing in, binding and switching accounts against the test service, first through
 * AccountHelper alone and then through the windows. Accounts logs a guest in and has listeners
 * that write a short name into one shared list, so a test reads which callbacks came and in which
 * order. AccountWindows adds the loaded interface and runs frames until a condition holds. Later
 * steps of a test build on the accounts and bindings that earlier steps made, so their order
 * matters.
 */
#include <gmock/gmock.h>

#include "account/UISetting_Account.h"
#include "account/UISetting_Switch.h"
#include "account/overlay/UIHintLoading.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/JUXSDKManager.h"
#include "account/sdk/VantleInstance.h"
#include "android/Classes.h"
#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "engine/Frame.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "sdk/modules/AccountTest.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIHint.h"

namespace JUX {
namespace {

using testing::ElementsAre;

/// The account functions with a guest who is logged in.
class Accounts : public AccountTest {
protected:
    Accounts() {
        VantleInstance::SetConfigurationProvider(Provider("1001"));
        VantleInstance::Get();
        Start();
        Listen(&AccountHelper::LoadUser, listener);
    }
    ~Accounts() override { VantleInstance::Reset(""); }

    /// Calls the helper and gives the names of the callbacks that came.
    template <class... Taken, class... Given>
    std::vector<std::string> Listen(void (AccountHelper::*call)(Taken...), Given... given) {
        events.clear();
        (helper.*call)(given...);
        FramesUntil([&] { return !events.empty(); });
        // Once the first callback has come, 20 more frames let a second one show itself. A list
        // with one name thus also proves that nothing else followed in that time.
        Frames(20);
        return std::exchange(events, {});
    }
    struct Noted {
        // A reference, so that the copies held by the listeners all write to the fixture's list.
        std::vector<std::string>& events;
        std::string name;
        void operator()(const auto&...) const { events.push_back(name); }
    };
    Noted Note(std::string name) { return {events, std::move(name)}; }
    template <class... Candidate>
    OnSwitchLoginListener<Candidate...> Switch() {
        return {.onJUXIDSameAsNow = {this, Note("same")},
                .onUnbind = {this, Note("unbound")},
                .onBindDifJUXID = {this, Note("another")},
                .onBindDifLoginType = {this, Note("another way")},
                .onLoginFailed = {this, Note("failed")}};
    }

    std::vector<std::string> events;
    AccountHelper helper;
    OnLoginListener login{{this, Note("in")}, {this, Note("failed")}};
    OnBindListener bind{{this, Note("bound")}, {this, Note("failed")}, {this, Note("another's")}};
    OnLoadUserListener listener{{this, Note("user")}, {this, Note("failed")}};
};

// Goes from one account to two: the guest's, to which Google is bound, and one made with Facebook.
// What the same question gives depends on which of them is logged in.
TEST_F(Accounts, TellWhereAWayToSignInLeads) {
    const auto google = [&](auto call, auto given) {
        return Listen(call, std::string("google-secret"), JUXGoogleAccountTokenType::IdToken, given);
    };
    const auto toGoogle = &AccountHelper::SwitchLoginByGoogleAccount;
    EXPECT_THAT(Listen(&AccountHelper::SwitchLoginByGuest, Switch<>()), ElementsAre("same"));
    EXPECT_THAT(google(toGoogle, Switch<ThirdAccount>()), ElementsAre("unbound"));
    // Two callbacks are due, the binding's and then the loaded user's, so it waits for both
    // instead of using Listen.
    events.clear();
    helper.BindByGoogleAccount("google-secret", JUXGoogleAccountTokenType::IdToken, bind, listener);
    FramesUntil([&] { return events.size() == 2; });
    EXPECT_THAT(events, ElementsAre("bound", "user"));
    // The same call gave "unbound" before the binding; now Google leads to the account already in
    // use.
    EXPECT_THAT(google(toGoogle, Switch<ThirdAccount>()), ElementsAre("another way"));

    // Another account, which the guest's device then has nothing to do with.
    EXPECT_THAT(Listen(&AccountHelper::CheckCandidateByFacebookAccount, std::string("facebook-secret"),
                       OnCheckCandidateByThirdAccountListenr{login, {this, Note("unbound")}}),
                ElementsAre("unbound"));
    const auto facebook = std::make_shared<JUXThirdPartyAuthorizationProfile>(JUXLoginType::Facebook, "f");
    EXPECT_THAT(Listen(&AccountHelper::CreateAndLoginByThirdAccount, facebook, login), ElementsAre("in"));
    JUXAccountManagementGuideline::SharedInstance()->ClearAccountInfo();
    EXPECT_THAT(Listen(&AccountHelper::LoadUser, listener), ElementsAre("user"));
    // The guest's login still leads to the first account while the Facebook one is in use; at the
    // start this gave "same".
    EXPECT_THAT(Listen(&AccountHelper::SwitchLoginByGuest, Switch<>()), ElementsAre("another"));
    EXPECT_THAT(Listen(&AccountHelper::BindByThirdPartyAccount,
                       std::make_shared<JUXThirdPartyAuthorizationProfile>(JUXLoginType::GooglePlus, "g"),
                       bind, listener),
                ElementsAre("another's"));
    // From here until it is told "well", the service fails these requests, and each has to end in
    // exactly one failure.
    service.Tell("cut binding");
    EXPECT_THAT(Listen(&AccountHelper::BindByThirdPartyAccount, facebook, bind, listener),
                ElementsAre("failed"));
    EXPECT_THAT(Listen(&AccountHelper::SwitchLoginByGuest, Switch<>()), ElementsAre("failed"));
    service.Tell("well");

    EXPECT_THAT(Listen(&AccountHelper::CheckCandidateByGuest,
                       OnCheckCandidateByGuestListenr{login, {this, Note("unbound")}}),
                ElementsAre("in"));
    // Both tokens went through the helper, and neither may turn up in the log.
    EXPECT_FALSE(Logged("google-secret"));
    EXPECT_FALSE(Logged("facebook-secret"));
}

/// The lock lifts before a slow answer comes: the player asks again, or leaves.
TEST_F(Accounts, AnswerTheLastQuestionAndEachChange) {
    // No answer is waited for: the next question takes its place, and "same" must not be among the
    // names.
    helper.SwitchLoginByGuest(Switch<>());
    EXPECT_THAT(Listen(&AccountHelper::SwitchLoginByGoogleAccount, std::string("google-secret"),
                       JUXGoogleAccountTokenType::IdToken, Switch<ThirdAccount>()),
                ElementsAre("unbound"));
    helper.SwitchLoginByGuest(Switch<>());
    helper.EndWait();
    // A login changes something, so its answer comes even after EndWait; that of the switch before
    // it is dropped.
    helper.LoginByGuest(login);
    helper.EndWait();
    FramesUntil([&] { return !events.empty(); });
    Frames(20);
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("in"));
    // The binding is reported with its user although a question followed, while that question
    // lapses with EndWait.
    helper.BindByGoogleAccount("google-secret", JUXGoogleAccountTokenType::IdToken, bind, listener);
    helper.SwitchLoginByGuest(Switch<>());
    helper.EndWait();
    FramesUntil([&] { return events.size() == 2; });
    EXPECT_THAT(events, ElementsAre("bound", "user"));
}

// Builds profiles by hand, without asking the service. A guest entry is this device's when its key
// equals the UDID set here.
TEST_F(Accounts, TellHowSafeOneIs) {
    const auto binding = [](JUXLoginType type, std::string key) {
        JUXUserBindingProfile made;
        made.type = type;
        made.key = std::move(key);
        return made;
    };
    UDIDManager::SharedInstance().SetUDID("here");
    const auto here = binding(JUXLoginType::Guest, "here"), there = binding(JUXLoginType::Guest, "there");
    JUXUserProfile profile;
    EXPECT_EQ(AccountHelper::GetGuestBindingStatus(profile), GuestBindState::NONE);
    EXPECT_FALSE(AccountHelper::IsAccountSafety(profile));
    profile.bindingProfiles = {there};
    EXPECT_EQ(AccountHelper::GetGuestBindingStatus(profile), GuestBindState::BIND_NO_CURRENT_DEVICE);
    profile.bindingProfiles = {here, there};
    EXPECT_EQ(AccountHelper::GetGuestBindingStatus(profile), GuestBindState::BIND_CURRENT_DEVICE);
    // Of two guest entries it gives the second, not this device's.
    EXPECT_EQ(AccountHelper::GetBindMessage(profile.bindingProfiles, JUXLoginType::Guest)->key, "there");
    // Two guest bindings don't satisfy IsAccountSafety, but one of another kind does, even with an
    // empty key.
    EXPECT_FALSE(AccountHelper::IsAccountSafety(profile));
    profile.bindingProfiles->push_back(binding(JUXLoginType::GooglePlus, ""));
    EXPECT_TRUE(AccountHelper::IsAccountSafety(profile));
}

/// The same with the windows.
class AccountWindows : public Accounts {
protected:
    // Waits until both windows are loaded, since the tests use them right away, and closes the
    // hint so that a later IsShow<UIHint> means a new one.
    AccountWindows() {
        LoadFileManager::set_IsDownloadFinish(true);
        for (const Java::Class& usual : Java::SignInClasses())
            Java::Define(usual);
        UIManager::Create().LoadBaseUI();
        Run([] { return UIManager::GetUI<UIHint>() && UIManager::GetUI<UIConfirmBox>(); });
        UIManager::CloseUI<UIHint>();
    }
    // Runs before ~Accounts, so the loads have ended while the account functions are still set up.
    ~AccountWindows() override {
        UIManager::instance()->LoadBaseUI();
        UIManager::instance()->UnloadOther();
        Run([] { return !Assets::IsBusy(); });
    }

    static void Run(const std::function<bool()>& done) {
        // At 2 ms a frame it waits for 3 seconds at least before it gives up. The failure doesn't
        // end the test, and done is called once more after the loop, so it must bear repeated
        // calls.
        for (int frame = 0; frame < 1500 && !done(); ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            ::Frame::Run(0.05, false);
        }
        EXPECT_TRUE(done()) << "gave up waiting";
    }
    static const std::string& TextAt(const Object& window, const char* name) {
        return window.FindDeep(name)->Get<Text>()->GetText();
    }
};

TEST_F(AccountWindows, LinkAnAccount) {
    Object* panel = Assets::LoadNow<Template>("widgets/UISetting_Account")->Make(Interface::Root());
    panel->Get<UISetting_Account>()->InitSettingAccount();
    const Object* rows = panel->FindDeep("LoginTypeScrollContent");
    // The rows come some frames after the call. Child 1 is the guest's row and child 2 that of an
    // account to bind.
    Run([&] { return rows->ChildCount() == 3; });
    const Object &guest = *rows->Child(1), &account = *rows->Child(2);
    EXPECT_EQ(TextAt(*panel, "JuxIDText"), CurrentId());
    EXPECT_EQ(TextAt(guest, "BindStatus"), StringReader::GetString(1810910));
    // Shown while the guest login is the only binding, and hidden after the click below.
    EXPECT_TRUE(panel->FindDeep("SavetyObj")->IsShown());

    account.FindDeep("BindBtn")->Get<Button>()->click();
    Run([&] { return account.FindDeep("BindStatus")->IsShown(); });
    EXPECT_TRUE(UIManager::IsShow<UIConfirmBox>());
    EXPECT_EQ(TextAt(account, "BindStatus"), "Player " + CurrentId());
    EXPECT_FALSE(account.FindDeep("BindBtn")->IsShown());
    EXPECT_FALSE(panel->FindDeep("SavetyObj")->IsShown());
    // Made here and not by UIManager, so the test has to destroy it.
    panel->Destroy();
}

TEST_F(AccountWindows, GoOnWithAnotherOnceThePlayerAgrees) {
    const std::string guest = CurrentId();
    UIManager::OpenUI<UISetting_Switch>();
    Run([] { return UIManager::IsShow<UISetting_Switch>(); });
    const Object& window = *UIManager::GetUI<UISetting_Switch>()->object;
    EXPECT_EQ(TextAt(window, "JuxIDText"), guest);
    EXPECT_FALSE(window.FindDeep("BtnDeviceLoing")->Get<Button>()->IsUsable());

    const auto buttons = window.GetAllBelow<Button>();
    for (Button* button : {buttons[1], buttons[2]}) {  // the game's own accounts, then the platform's
        // Set anew in each round, since agreeing deletes it.
        Settings::SetText("current_gameid", "1001");
        const std::string before = CurrentId();
        button->click();
        Run([] { return UIManager::IsShow<UIHint>(); });
        EXPECT_EQ(CurrentId(), before) << "nothing has changed yet";
        // An entry from the first round would end the wait of the second before anything happened.
        sdkLog.clear();
        UIManager::GetUI<UIHint>()->object->FindDeep("typeYesNo")->GetAllBelow<Button>()[1]->click();
        Run([&] { return Logged("StateLoginJUX"); });
        EXPECT_NE(CurrentId(), before);
        EXPECT_FALSE(Settings::Has("current_gameid"));
    }
}

TEST_F(AccountWindows, ABarredPlayerReadsSoAlsoWithAStoredLogin) {
    UIHintLoading::Load({});
    Run([] { return UIHintLoading::Instance(); });
    BraskData::Instance().UpdateSessionExpiredStatus(false);
    Settings::Delete("jux.sdk.account.last.refresh.session.timestamp");  // it was yesterday
    // Must be told before Init, which leads to the request for the token.
    service.Tell("refuse 911 client/access_token");
    JUXSDKManager::Instance().Init({});
    const Object* prompt = UIHintLoading::Instance()->object->FindDeep("_hint");
    Run([&] { return prompt->IsShown(); });
    EXPECT_EQ(TextAt(*prompt, "_title"), StringReader::GetString(1811420));
    UIHintLoading::Instance()->object->Destroy();
}

}  // namespace
}  // namespace JUX
