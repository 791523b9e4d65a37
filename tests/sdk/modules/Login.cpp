/*
 * Follows a session through its life: created at the first start, restored at later ones, checked
 * daily, expired, refused or replaced by another login. Single steps run through the `AccountTest`
 * helpers, while `WholeStart` takes the complete SDK from configuration to sign-in, with `Player`
 * acting as the game. The test service counts requests and fails on demand, so a test can tell a
 * stored answer from a fresh one. Results are compared as text, made of an optional state and the
 * readable error code. Passing time is imitated by changing stored timestamps.
 */
#include <regex>

#include <httplib.h>

#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/framework/Vantle.h"
#include "sdk/core/framework/configuration/SettingsFile.h"
#include "sdk/modules/AccountTest.h"

namespace JUX {
namespace {

// Settings that the tests change to imitate the passing of time. Once the first time is reached,
// the session counts as expired; without the second, the daily check is due again.
constexpr const char* timeToVerify = "jux.sdk.account.time.to.verify";
constexpr const char* lastCheck = "jux.sdk.account.last.refresh.session.timestamp";

TEST_F(AccountTest, FirstStartMakesAGuestAndLaterOnesRememberIt) {
    EXPECT_EQ(Start(), "LOGINED 0");
    ASSERT_TRUE(session);
    EXPECT_EQ(session, JUXSession::CurrentSession());
    EXPECT_EQ(session->GetLoginType(), JUXLoginType::Guest);
    EXPECT_TRUE(session->IsValid());
    EXPECT_FALSE(session->IsSessionError());
    const std::string id = session->GetJUXId();
    const std::string key = session->GetAccesskey();

    // Restores the session from what was stored, so id and key must be the same as before.
    EXPECT_EQ(Start(), "LOGINED 0");
    EXPECT_EQ(session->GetJUXId(), id);
    EXPECT_EQ(session->GetAccesskey(), key);
    EXPECT_EQ(service.CountOf("/client/"), 3) << "the check, the new account and the day's verification";
    EXPECT_EQ(Start(), "LOGINED 0");
    EXPECT_EQ(service.CountOf("/client/"), 3) << "one verification a day";

    // The stored session is gone, but the service still knows the device. It gives back the same
    // account, so the count of created guests stays at one.
    Settings::DeleteAll();  // installed anew on the same device
    EXPECT_EQ(Start(), "LOGINED 0");
    EXPECT_EQ(session->GetJUXId(), id);
    EXPECT_EQ(service.CountOf("/client/member/guest"), 1);

    // The key may have changed with the new installation, so both the old and the present one are
    // looked for, along with the device's id. A settings file that doesn't exist counts as empty.
    for (const std::string& secret :
         {key, session->GetAccesskey(), UDIDManager::SharedInstance().GetUDID()}) {
        EXPECT_FALSE(Logged(secret));
        EXPECT_EQ(Files::Read("settings.json").value_or("").find(secret), std::string::npos);
    }
}

/// The game's part in a start: whatever becomes of the configuration, it signs the player in.
struct Player : IJUXInitializationListener, IJUXQuickLoginListener {
    // Assigns where `Finish` appends, so each start begins a new text: "fresh in" means that a new
    // configuration came and the player got in.
    void OnInitialized(const JUXAppConf&, const std::optional<JUXEasternStandardTime>&) override {
        told = "fresh ";
        vantle->QuickLogin(this);
    }
    // Called when no configuration could be fetched. A null backup means that none was stored
    // either, and the sign-in is tried all the same.
    void OnFailback(const JUXAppConfBackup* backup, const JUXEasternStandardTime&) override {
        told = backup ? "stored " : "nothing ";
        vantle->QuickLogin(this);
    }
    void OnLoggedIn(const SessionPointer& session) override {
        vantle->Startup(session, {this, [this] { Finish("in"); }});
    }
    void OnError(const JUXError& error) override { Finish(error.GetReadableUniqueCode()); }
    void Finish(const std::string& how) {
        told += how;
        isOver = true;
    }

    std::unique_ptr<Vantle> vantle;
    std::string told;
    bool isOver = false;
};

/// Starts of the whole SDK, one after the other, on the same device.
class WholeStart : public AccountTest {
protected:
    // The override is shared by the whole program, so the deployment from the settings file is put
    // back for the tests that follow.
    ~WholeStart() override { Deployment::Override(ReadSettingsFile().at("deployment")); }

    // Writing and loading the settings stands for a restart of the program: only what was really
    // stored survives. `isOver` is cleared because one player serves several starts, and a new
    // facade takes the place of the last. The service is told to behave again before returning, so
    // trouble lasts for one start only.
    std::string Begin(const std::string& trouble = "well") {
        service.Tell(trouble);
        Settings::Write();
        Settings::Load();
        player.isOver = false;
        player.vantle = std::make_unique<Vantle>(Provider("1001"));
        player.vantle->Initialize("server_config", &player);
        FramesUntil([&] { return player.isOver; });
        player.vantle->Uninitialize("");
        service.Tell("well");
        return player.told;
    }

    Player player;
};

TEST_F(WholeStart, EndsInTheRightState) {
    const std::string living = service.HostAndPort();
    // Nothing is expected to answer at this address. Without a stored configuration or session,
    // the start ends with the failed check of the device.
    Deployment::SetLocalService("127.0.0.1:1");
    EXPECT_EQ(Begin(), "nothing 110602-4000") << "a first start without any host";
    Deployment::SetLocalService(living);
    EXPECT_EQ(Begin(), "fresh in") << "a first start";
    const std::string player = CurrentId();
    EXPECT_EQ(Begin(), "fresh in") << "a second one";
    // Only the first configuration host is replaced, so the others can still answer and the
    // configuration is fresh.
    Deployment::Override({{"hosts", {{"configuration", "http://127.0.0.1:1"}}}});
    EXPECT_EQ(Begin(), "fresh in") << "host 1 is down";
    // The start gets by with stored data: the configuration comes from the backup, and the session
    // needs no request because today's check has been made.
    Deployment::SetLocalService("127.0.0.1:1");
    EXPECT_EQ(Begin(), "stored in") << "all hosts are down";
    Deployment::SetLocalService(living);
    for (const char* trouble : {"cut", "nonsense", "fail 500"})
        EXPECT_EQ(Begin(trouble), "stored in") << trouble;

    // Makes the daily check due. The trouble is limited to requests with "client" in them, so the
    // configuration still arrives fresh.
    Settings::Delete(lastCheck);
    EXPECT_EQ(Begin("cut client"), "fresh 111902-4000") << "the daily check got lost";
    EXPECT_EQ(Begin(), "fresh in");
    // The last check lies 86401 seconds ahead, one second more than a day, as after a clock was
    // set back. The check has to be made nevertheless, or it could be put off for as long as the
    // clock is behind.
    Settings::SetText(lastCheck, std::to_string(DateTimeHelper::GetNowTimeStamp() + 86401));
    EXPECT_EQ(Begin("refuse 910 client"), "fresh 111904-910") << "signed in elsewhere";
    // The refusal at the previous start was stored, so the session now counts as expired. The
    // player's id stays known.
    EXPECT_EQ(Begin(), "fresh 110101") << "expired";
    EXPECT_EQ(CurrentId(), player);
    EXPECT_EQ(JUXSession::FirstLoginedSession(Configuration())->GetJUXId(), player);

    // A platform login and a web token bring further secrets into play before the log is searched.
    EXPECT_EQ(LogIn(JUXLoginType::GooglePlus), "LOGINED 0");
    EXPECT_EQ(Wait([&](auto answer) {
                  JUXSession::CurrentSession()->RequestSSOTokenForWeb(
                      {this, [=](const JUXError& error, const std::string&) { answer(error); }});
              }),
              "0");
    // Access keys, signatures and digests are long runs of such characters; ids of devices have four hyphens.
    const std::regex secret(
        "[0-9A-Za-z+/]{27,}=|[0-9a-f]{32}|[0-9a-f]{8}(-[0-9a-f]{4}){3}|platform-secret|web" + CurrentId());
    // Proves that the pattern recognises real secrets. If it matched none of them, finding nothing
    // in the log would mean nothing.
    for (const std::string& one :
         {JUXSession::CurrentSession()->GetAccesskey(), Deployment::Text("gateway.key") + "=",
          UDIDManager::SharedInstance().GetUDID()})
        ASSERT_TRUE(std::regex_search(one, secret));
    std::smatch found;
    EXPECT_FALSE(std::regex_search(sdkLog, found, secret)) << found.str();
}

TEST_F(AccountTest, AnExpiredSessionIsReportedAndKept) {
    Start();
    // A time that equals the present one is already over, so the session is expired at the next
    // start.
    Settings::SetText(timeToVerify, std::to_string(DateTimeHelper::GetNowTimeStamp()));
    const int before = service.CountOf("");
    EXPECT_EQ(Start(), "SESSION_EXPIRED 110101");
    EXPECT_TRUE(session->IsValid());
    EXPECT_TRUE(session->IsSessionError());
    // The expiry is read from the settings alone, without a request to the service.
    EXPECT_EQ(service.CountOf(""), before);

    EXPECT_EQ(
        Wait([&](auto answer) {
            login->LoginAsGuest({this, [=](const JUXError& error, const SessionPointer&) { answer(error); }});
        }),
        "LOGINED 0");
    EXPECT_EQ(Start(), "LOGINED 0");
    // The invalidation has to outlast the restart that follows.
    JUXSession::CurrentSession()->InvalidateCurrentSession();
    EXPECT_EQ(Start(), "SESSION_EXPIRED 110101");
}

TEST_F(AccountTest, TheDailyCheckEndsASessionOnlyWhenTheServiceSaysSo) {
    Start();
    service.Tell("cut access_token");
    // The failed check is reported, yet the session is handed over with the error.
    EXPECT_EQ(Start(), "111902-4000");
    ASSERT_TRUE(session);
    EXPECT_FALSE(session->IsSessionError()) << "it can be used without the network";
    EXPECT_EQ(Start(), "LOGINED 0") << "the next check is due tomorrow, also after a failed one";

    // Today's check has already been tried, so it has to be made due again for the refusal to be
    // met.
    Settings::Delete(lastCheck);
    service.Tell("refuse 910 access_token");
    EXPECT_EQ(Start(), "SESSION_INVALIDED 111904-910");
    EXPECT_EQ(Start(), "SESSION_EXPIRED 110101");
}

TEST_F(AccountTest, AnAccountHasANumber) {
    ASSERT_EQ(Start(), "LOGINED 0");
    // Apart from the id this answer is complete, so a throw below can be put down to the id.
    // Refused are a fraction, zero, a negative number, a truth value, empty text, letters, a list
    // and a number too large for an integer.
    Json answer = ParseJson(R"({"data": {"access_token": "key", "token_info": {
        "type": "guest", "lifecycle": 60, "key": null}}})");
    for (const char* id : {"0.5", "0", "-1", "true", "\"\"", "\"abc\"", "[]", "1e300"}) {
        answer["data"]["juxid"] = ParseJson(id);
        EXPECT_ANY_THROW(JUXSession::CreateFromJsonObjectAndUpdateCurrentSession(Configuration(), answer))
            << id;
    }
    // The id has to be checked before the current session is replaced; a late throw would leave a
    // broken one in its place.
    EXPECT_EQ(session, JUXSession::CurrentSession());
}

TEST_F(AccountTest, AFailedCheckOfTheDeviceCreatesNoAccount) {
    // Without a clear answer it isn't known whether the device already has an account. Creating
    // one anyway could give the player a second, so no creation may be requested.
    service.Tell("cut binding/guest");
    EXPECT_EQ(Start(), "110602-4000");
    EXPECT_FALSE(session);
    service.Tell("refuse 17 binding/guest");
    EXPECT_EQ(Start(), "110604-17");
    EXPECT_EQ(service.CountOf("member/guest"), 0);
}

TEST_F(AccountTest, EachFailureHasItsCode) {
    Start();
    const SessionPointer before = JUXSession::CurrentSession();
    // One login fails in different ways. The first number tells at which stage, the second gives
    // the cause: the service's own code after a refusal, as in 110404-3, or a code for the kind of
    // failure, such as 4000 for a cut connection.
    const std::pair<const char*, const char*> troubles[] = {
        {"refuse 911",
         "ACCOUNT_NOT_ALLOW_OPERATION 110404-911"},  // a wrong password has no other way to show
        {"refuse 3", "110404-3"},
        {"cut", "110402-4000"},
        {"fail 500", "110401-906"},
        {"fail 204", "110403-6000"},
        {"nonsense", "110405-5001"}};
    for (const auto& [trouble, expected] : troubles) {
        service.Tell(trouble);
        EXPECT_EQ(LogIn(JUXLoginType::Facebook, false), expected) << trouble;
    }
    service.Tell("well");
    // Six failed logins leave the very same session object in place.
    EXPECT_EQ(JUXSession::CurrentSession(), before);
    EXPECT_FALSE(Logged("platform-secret"));
}

TEST_F(AccountTest, AnEmptyAnswerIsAFailureToo) {
    Start();
    // Answers GET requests successfully but with an empty body. One request per connection keeps
    // idle connections from holding up the stop at the end.
    httplib::Server silent;
    silent.Get(".*", [](const httplib::Request&, httplib::Response&) {});
    silent.set_keep_alive_max_count(1);
    // The port is bound before the thread starts, so the address is known when the override is
    // made.
    const std::string host = "http://127.0.0.1:" + std::to_string(silent.bind_to_any_port("127.0.0.1"));
    std::thread thread([&] { silent.listen_after_bind(); });
    Deployment::Override({{"account_prefixes", {host}}});
    EXPECT_EQ(Wait([&](auto answer) {
                  login->CheckDeviceHasBind(
                      {this, [=](const JUXError& error, const std::string&, bool, bool) { answer(error); }});
              }),
              "110601-0");
    EXPECT_EQ(Wait([&](auto answer) {
                  JUXSession::CurrentSession()->RequestBindingProfile(
                      "",
                      {this, [=](const JUXError& error, const std::vector<std::string>&) { answer(error); }});
              }),
              "111505-5001");
    // Requests are turned away from the silent server before it stops. The thread must be joined
    // before it goes out of scope, since destroying a joinable thread ends the program.
    Deployment::Override(ReadSettingsFile().at("deployment"));
    silent.stop();
    thread.join();
}

TEST_F(AccountTest, AnEndedLoginChangesNothing) {
    Start();
    const SessionPointer before = JUXSession::CurrentSession();
    bool isTold = false;
    login->CreateAndLoginWithThirdPartyAuthorization(
        {JUXLoginType::Facebook, "token"},
        {this, [&](const JUXError&, const SessionPointer&) { isTold = true; }});
    login->End();
    // Waits until the service has received the request, then runs more frames so that its answer
    // has time to arrive. Checking earlier would pass even if the answer were still obeyed.
    FramesUntil([&] { return service.CountOf("member/platform") == 1; });
    Frames(100);
    EXPECT_FALSE(isTold);
    EXPECT_EQ(JUXSession::CurrentSession(), before);

    // Nor does one whose window has gone.
    login.emplace(Configuration());
    // The delegate belongs to this object. Destroying it while the request is under way must
    // silence the delegate and keep the login from taking effect.
    auto window = std::make_unique<Tracked>();
    login->CreateAndLoginWithThirdPartyAuthorization(
        {JUXLoginType::Facebook, "another"},
        {window.get(), [&](const JUXError&, const SessionPointer&) { isTold = true; }});
    window.reset();
    told.clear();
    FramesUntil([&] { return service.CountOf("member/platform") == 2; });
    Frames(100);
    EXPECT_EQ(told, "");
    EXPECT_EQ(JUXSession::CurrentSession(), before);
    // A new start reads the stored session, so it would reveal a login that had been saved without
    // being shown.
    Start();
    EXPECT_EQ(CurrentId(), before->GetJUXId()) << "nothing was stored";
}

TEST_F(AccountTest, AnswersToAnEarlierSessionChangeNothing) {
    Start();
    // Kept alive on purpose: requests through this pointer go on belonging to the earlier session
    // after another login has replaced it.
    const SessionPointer old = JUXSession::CurrentSession();
    EXPECT_EQ(LogIn(JUXLoginType::GooglePlus), "LOGINED 0");
    const SessionPointer current = JUXSession::CurrentSession();
    ASSERT_NE(old->GetJUXId(), current->GetJUXId());

    // The bare code, without SESSION_INVALIDED before it, shows that the refusal of the old
    // session isn't announced as the end of the current one.
    service.Tell("refuse 910 client/access_token");
    EXPECT_EQ(Wait([&](auto answer) {
                  old->RequestVerifyAccessKey(
                      {this, [=](const JUXError& error, bool, const std::string&) { answer(error); }});
              }),
              "111904-910")
        << "the caller is told, and nobody else";
    service.Tell("well");
    const auto askForWebToken = [&](const SessionPointer& asking) {
        return Wait([&](auto answer) {
            asking->RequestSSOTokenForWeb(
                {this, [=](const JUXError& error, const std::string&) { answer(error); }});
        });
    };
    EXPECT_EQ(askForWebToken(old), "0");

    EXPECT_EQ(Start(), "LOGINED 0");
    EXPECT_EQ(session->GetJUXId(), current->GetJUXId());
    EXPECT_EQ(session->GetAccesskey(), current->GetAccesskey());
    // The old session has just received a web token. The new one must still ask for its own, which
    // raises the count by one.
    const int before = service.CountOf("web_sso_token");
    EXPECT_EQ(askForWebToken(session), "0");
    EXPECT_EQ(service.CountOf("web_sso_token"), before + 1) << "the old session's token isn't the new one's";
    EXPECT_EQ(Start(), "LOGINED 0");
    EXPECT_EQ(askForWebToken(session), "0");
    EXPECT_EQ(service.CountOf("web_sso_token"), before + 1) << "kept over restarts";
    // With 290 seconds left, the kept token is no longer handed out and a new one is requested.
    // The start below is needed for the session to read the changed time.
    Settings::SetText("jux.sdk.account.ssotoken.time.to.verify",
                      std::to_string(DateTimeHelper::GetNowTimeStamp() + 290));
    Start();
    EXPECT_EQ(askForWebToken(session), "0");
    EXPECT_EQ(service.CountOf("web_sso_token"), before + 2) << "it would end too soon";
}

TEST_F(AccountTest, TheFirstLoginIsRemembered) {
    Start();
    const SessionPointer first = JUXSession::CurrentSession();
    // Has to happen while the guest is still current. The login after it must change neither the
    // id, the key nor the type of this record.
    first->PersistFirstLoginedSession();
    LogIn(JUXLoginType::GooglePlus);
    const SessionPointer read = JUXSession::FirstLoginedSession(Configuration());
    EXPECT_EQ(read->GetJUXId(), first->GetJUXId());
    EXPECT_EQ(read->GetAccesskey(), first->GetAccesskey());
    EXPECT_EQ(read->GetLoginType(), JUXLoginType::Guest);
    EXPECT_NE(CurrentId(), first->GetJUXId());
}

}  // namespace
}  // namespace JUX
