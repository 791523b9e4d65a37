#include "android/StandIn.h"
#include "sdk/modules/AccountTest.h"

namespace JUX {
namespace {

/// The player's account as the game's windows handle it.
class GuidelineTest : public AccountTest {
protected:
    // Runs before each test body, so there is already a signed-in guest when a test begins.
    GuidelineTest() { Start(); }

    static JUXAccountManagementGuideline& Guideline() {
        return *JUXAccountManagementGuideline::SharedInstance();
    }

    /// The error's code and the id, for operations that answer both.
    template <class Begin>
    std::string Bind(Begin begin) {
        // The id is added before the answer, so the result reads id, space, code: "0 0" for a
        // success, and a leading space where the id is empty.
        return Wait([&](auto answer) {
            begin(JUXThirdPartyAccountBindDelegate(this,
                                                   [=, this](const JUXError& error, const std::string& id) {
                                                       told += id + " ";
                                                       answer(error);
                                                   }));
        });
    }
    std::string BindPlatform(JUXLoginType platform) {
        return Bind([&](auto done) {
            Guideline().GetAccountBindScene().thirdPartyAccountBindingScene.Bind({platform, "token"}, done);
        });
    }
    // The profile is stored before the answer is given, so it is up to date when the wait ends.
    // After a failure it may be null, and a test must check that before calling `Types`.
    std::string LoadUser() {
        return Wait([&](auto answer) {
            Guideline().LoadUser(
                {this, [=, this](const JUXError& error, const std::shared_ptr<JUXUserProfile>& user) {
                     profile = user;
                     answer(error);
                 }});
        });
    }
    // Needs a loaded profile, because `profile` is dereferenced without a check. The order is that
    // of the bindings in the profile.
    std::vector<JUXLoginType> Types() const {
        std::vector<JUXLoginType> types;
        for (const JUXUserBindingProfile& binding : profile->bindingProfiles.value())
            types.push_back(binding.type);
        return types;
    }

    std::shared_ptr<JUXUserProfile> profile;
};

using testing::ElementsAre;

TEST_F(GuidelineTest, BindsAPlatformAccountAndShowsIt) {
    EXPECT_EQ(LoadUser(), "0");
    ASSERT_TRUE(profile);
    EXPECT_EQ(profile->JUXID, CurrentId());
    EXPECT_THAT(Types(), ElementsAre(JUXLoginType::Guest));
    EXPECT_EQ(BindPlatform(JUXLoginType::GooglePlus), "0 0");
    // Nothing was loaded in between: the binding was added to the same profile object that the
    // test holds through its shared pointer.
    EXPECT_THAT(Types(), ElementsAre(JUXLoginType::Guest, JUXLoginType::GooglePlus));

    const int before = service.CountOf("member/binding");
    EXPECT_EQ(LoadUser(), "0");
    EXPECT_EQ(service.CountOf("member/binding"), before) << "asked for once";
    // Drops the kept profile, so the next load has to ask the service. The two loads before it
    // shared one answer.
    Guideline().ClearAccountInfo();
    EXPECT_EQ(LoadUser(), "0");
    EXPECT_THAT(Types(), ElementsAre(JUXLoginType::Guest, JUXLoginType::GooglePlus))
        << "the service knows it too";
}

TEST_F(GuidelineTest, APlatformAccountOfSomebodyElseIsNamed) {
    const std::string guest = CurrentId();
    EXPECT_EQ(LogIn(JUXLoginType::Facebook), "LOGINED 0");
    const std::string other = CurrentId();
    ASSERT_NE(other, guest);
    // Going back to the guest leaves the Facebook account with its own id. Binding Facebook to the
    // guest then has to fail and name that id as the owner.
    EXPECT_EQ(Wait([&](auto answer) {
                  Guideline().GetAccountLoginScene().guestLoginScene.Login(
                      {this, [=](const JUXError& error, const SessionPointer&) { answer(error); }});
              }),
              "LOGINED 0");
    EXPECT_EQ(CurrentId(), guest);
    EXPECT_EQ(BindPlatform(JUXLoginType::Facebook), other + " 111411-12204");
    // Code 910 ends the session when it answers a request for the bindings, but not when it
    // answers an attempt to bind. Only the operation fails here.
    service.Tell("refuse 910 binding/platform");
    EXPECT_EQ(BindPlatform(JUXLoginType::Facebook), " 111409-910") << "the session goes on";
    EXPECT_FALSE(JUXSession::CurrentSession()->IsSessionError());
}

TEST_F(GuidelineTest, ALateBindingIsntShownToTheNextPlayer) {
    // The delay lets the next login overtake the binding, which was begun for the guest.
    service.Tell("once delay 1 binding/platform");
    std::string bound;
    Guideline().GetAccountBindScene().thirdPartyAccountBindingScene.Bind(
        {JUXLoginType::GooglePlus, "token"},
        {this, [&](const JUXError& error, const std::string&) { bound = error.code; }});
    EXPECT_EQ(LogIn(JUXLoginType::Facebook), "LOGINED 0");
    EXPECT_EQ(LoadUser(), "0");
    // Proves that the binding is still under way after the new player's profile was loaded;
    // otherwise the last check would show nothing.
    EXPECT_EQ(bound, "");
    FramesUntil([&] { return !bound.empty(); });
    EXPECT_EQ(bound, "0");
    // The caller was told of the success, yet the profile now on show belongs to the Facebook
    // player and gains no Google entry.
    EXPECT_THAT(Types(), ElementsAre(JUXLoginType::Facebook));
}

TEST_F(GuidelineTest, TheBindingsOfAnEndedSessionEndIt) {
    service.Tell("refuse 910 member/binding");
    EXPECT_EQ(LoadUser(), "SESSION_INVALIDED 111504-910");
    EXPECT_FALSE(profile);
    // An unreadable answer is a plain failure and doesn't carry the SESSION_INVALIDED mark that
    // code 910 brought.
    service.Tell("nonsense member/binding");
    EXPECT_EQ(LoadUser(), "111505-5001");
}

TEST_F(GuidelineTest, SignsInWithAPassport) {
    const std::string guest = CurrentId();
    std::optional<JUXAccountLoginResult> candidate;
    const auto check = [&] {
        return Wait([&](auto answer) {
            Guideline().GetAccountLoginScene().juxPassportLoginScene.CheckCandidate(
                {this,
                 [&, answer](const JUXError& error, const std::optional<JUXAccountLoginResult>& result) {
                     candidate = result;
                     answer(error);
                 }});
        });
    };
    EXPECT_EQ(check(), "0");
    ASSERT_TRUE(candidate);
    EXPECT_FALSE(candidate->hasBound);
    // The answer of this login is ignored; the change of the current id below shows that it has
    // finished.
    const JUXLoginDelegate ignore(this, [](const JUXError&, const SessionPointer&) {});
    candidate->context.CreateAndLogin(ignore);
    FramesUntil([&] { return CurrentId() != guest; });
    EXPECT_EQ(JUXSession::CurrentSession()->GetLoginType(), JUXLoginType::JUXAccount);
    // The same passport is checked again: it now has an account, and the candidate names the one
    // just created.
    EXPECT_EQ(check(), "0");
    EXPECT_TRUE(candidate->hasBound);
    EXPECT_EQ(candidate->JUXID, CurrentId());
    EXPECT_FALSE(Logged(candidate->context.profile.GetToken()));
}

TEST_F(GuidelineTest, BindsAPassport) {
    EXPECT_EQ(Bind([](auto done) { Guideline().GetAccountBindScene().juxPassportBindingScene.Bind(done); }),
              "0 0");
    EXPECT_EQ(LoadUser(), "0");
    EXPECT_THAT(Types(), ElementsAre(JUXLoginType::Guest, JUXLoginType::JUXAccount));
}

TEST_F(GuidelineTest, ThereIsNoAppleSignIn) {
    // The refusal has no id, so the text begins with the bare space from `Bind`.
    EXPECT_EQ(Bind([](auto done) { Guideline().GetAccountBindScene().appleBindingScene.Bind(done); }),
              " 114201-114201");
}

TEST_F(GuidelineTest, EachEndOfAPassportSignInIsAnswered) {
    // Replaces the Java helper by one whose `enterWeb` does nothing. No window opens, and the test
    // itself delivers the activity results.
    const StandIn helperClass(
        {"com.jux.sdk.account.juxpassport.JUXPassportHelper",
         {{"enterWeb", [](const Java::Object&, const Java::Arguments&) { return Java::Value(); }}}});
    JUXAccountLoginManager manager(Configuration());
    JUXAccountLoginManagerHelper helper;
    std::string outcome;
    const JUXAccountLoginManagerRequestTokenDelegate done(
        this, [&](const JUXError& error, const std::optional<JUXAccountTokenResult>& result) {
            // Outcomes are appended, not assigned, so a delegate called twice would show up as a
            // doubled text.
            outcome += error.GetReadableUniqueCode() + (result ? result->token : "") + " ";
        });
    const auto intent = [](const char* name, const char* text) {
        return Java::New("Intent", Java::New("Bundle", name, text));
    };
    constexpr int login = JUXAccountLoginManagerHelper::loginRequestCode;
    constexpr int binding = JUXAccountLoginManagerHelper::bindingRequestCode;
    // Result 16897 carries a token; without one it is an error. Result 16898 carries an error
    // code, which chooses the first number and is kept as the second: 950 gives 114102-950. Where
    // there is no such code, the first number is repeated. In the first row the hyphen is part of
    // the token's own text.
    const struct {
        int result;
        Java::Object intent;
        const char* outcome;
    } cases[] = {{16897, intent("JUX_PASSPORT_TOKEN", "-token"), "0-token "},
                 {16897, intent("OTHER", ""), "114101-114101 "},
                 {16898, intent("KEY_EXCEPTION_CODE", "0"), "114101-0 "},
                 {16898, intent("KEY_EXCEPTION_CODE", "950"), "114102-950 "},
                 {16898, intent("KEY_EXCEPTION_CODE", "1001"), "114103-1001 "},
                 {16898, intent("KEY_EXCEPTION_CODE", "1002"), "114104-1002 "},
                 {16898, intent("KEY_EXCEPTION_CODE", "2000"), "114105-2000 "},
                 {16899, intent("OTHER", ""), "114103-114103 "},
                 {1, intent("OTHER", ""), "114101-114101 "}};
    for (const auto& one : cases) {
        outcome.clear();
        helper.EnterWeb(login, Configuration(), done);
        // Neither another request code nor a missing intent may use up the waiting delegate, since
        // the real result is still to come.
        helper.OnActivityResult(binding, one.result, one.intent);
        helper.OnActivityResult(login, one.result, nullptr);
        EXPECT_EQ(outcome, "") << "a result of something else";
        helper.OnActivityResult(login, one.result, one.intent);
        // The same result delivered again finds no delegate waiting, so the outcome stays as it
        // was.
        helper.OnActivityResult(login, one.result, one.intent);
        EXPECT_EQ(outcome, one.outcome) << "once";
    }
    outcome.clear();
    manager.SetBehavior(JUXAccountLoginBehavior::Native);
    manager.Login(login, done);
    EXPECT_EQ(outcome, "114106-114106 ") << "no such app";

    // This delegate begins another sign-in from inside its own answer. The helper has to let go of
    // the old delegate before calling it; clearing it afterwards would throw away the new one, and
    // the second result would reach nobody.
    const JUXAccountLoginManagerRequestTokenDelegate again(
        this, [&](const JUXError&, const std::optional<JUXAccountTokenResult>&) {
            helper.EnterWeb(login, Configuration(), done);
        });
    outcome.clear();
    helper.EnterWeb(login, Configuration(), again);
    helper.OnActivityResult(login, 16897, cases[0].intent);
    helper.OnActivityResult(login, 16897, cases[0].intent);
    EXPECT_EQ(outcome, "0-token ") << "the answer may begin the next sign-in";
}

}  // namespace
}  // namespace JUX
