/*
 * Starts the Vantle facade against an account service on this machine and checks what the game is
 * told. Initialize makes a facade and begins the fetch, frames let answers and timeouts in, and
 * Game writes its calls as words into one string, whose text shows order and number at once.
 * Stored settings outlive a facade, so later starts within a test see what earlier ones left.
 */
#include "sdk/core/SdkTest.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/framework/Vantle.h"
#include "sdk/core/framework/configuration/SettingsFile.h"
#include "sdk/core/service/ServiceURLBuilder.h"
#include "sdk/modules/account/JUXSession.h"
#include "services/AccountService.h"

namespace JUX {
namespace {

using testing::ElementsAre;

// The words end with a blank, so "fresh fresh " would show a call that came twice. delivers is
// what the milestone calls return; after false the same milestone may be told again at the next
// start.
struct Game : IJUXInitializationListener, IJUXSessionErrorListener, IJUXAdvertisingListener {
    void OnInitialized(const JUXAppConf& appConf,
                       const std::optional<JUXEasternStandardTime>& time) override {
        told += "fresh ";
        conf = appConf;
        serverTime = time;
        // This comes last because the function may destroy the facade that is calling.
        if (initialized) initialized();
    }
    void OnFailback(const JUXAppConfBackup* backup, const JUXEasternStandardTime&) override {
        // Without a stored configuration backup is null, and conf keeps its old value.
        told += backup ? "stored " : "nothing ";
        if (backup) conf = backup->appconf;
    }
    void OnSessionInvalidated(const JUXError& error, JUXAccountManagementGuideline&,
                              const SessionPointer&) override {
        told += error.code + " ";
    }
    void OnBanned(JUXAccountManagementGuideline&, const SessionPointer&) override { told += "banned "; }
    void ShouldInitialize() override {}
    void OnLaunch(const SessionPointer&) override { told += "launch "; }
    bool OnInstall() override { return Note("install "); }
    bool OnSignUp(const SessionPointer&) override { return Note("signup "); }
    bool OnDayTwoRetension(const SessionPointer&) override { return Note("day2 "); }

    bool Note(const char* text) {
        told += text;
        return delivers;
    }

    std::string told;
    bool delivers = true;
    JUXAppConf conf;
    std::optional<JUXEasternStandardTime> serverTime;
    std::function<void()> initialized;
};

/// The facade over real HTTP.
class SdkStart : public SdkTest {
protected:
    SdkStart() { Deployment::SetLocalService(service.HostAndPort()); }
    // The facade holds a pointer to game and talks to service, so it is ended while both still
    // exist. Tests may have reset vantle themselves, hence the check.
    ~SdkStart() override {
        if (vantle) vantle->Uninitialize("");
        Deployment::Override(ReadSettingsFile().at("deployment"));
    }

    void Initialize(const std::string& gameId = "1001") {
        if (vantle) vantle->Uninitialize(gameId);
        game.told.clear();
        // The old facade must be uninitialized above, as the new one is made before the assignment
        // destroys the old. The assignment also comes before Initialize, so a throw there leaves
        // the new facade in vantle.
        vantle = std::make_unique<Vantle>(Provider(gameId));
        vantle->Initialize("server_config", &game);
    }
    /// What the game is told at a start.
    std::string Start() {
        Initialize();
        FramesUntil([&] { return !game.told.empty(); });
        return game.told;
    }
    static void Post(const std::string& name) {
        JUXNotificationCenter::SharedInstance().PostNotification(
            {name,
             JUXSession::FirstLoginedSession(JUXConfigurationManager::SharedInstance().GetConfiguration())});
    }

    AccountService service;
    Game game;
    std::unique_ptr<Vantle> vantle;
};

TEST_F(SdkStart, FetchesTheConfiguration) {
    EXPECT_EQ(Start(), "fresh ");
    EXPECT_EQ(game.conf.id, 42);
    EXPECT_EQ(game.conf.protocolNumber, "7");
    EXPECT_EQ(game.conf.updateAt, "2023-01-01");
    EXPECT_EQ(game.conf.node, "local");
    EXPECT_EQ(game.conf.clientIP, "127.0.0.1");
    EXPECT_EQ(game.conf.appRatingStatus.mode, JUXAppRatingMode::Minimized);
    ASSERT_TRUE(game.serverTime);
    EXPECT_NEAR(static_cast<double>(game.serverTime->Timestamp),
                static_cast<double>(DateTimeHelper::GetNowTimeStamp()), 5);
    // The key holds the game's id and the name given to Initialize.
    EXPECT_TRUE(Settings::Has("jux.sdk.appconf.cache.1001_server_config"));
    EXPECT_THAT(
        ServiceURLBuilderManager::SharedInstance().GetServiceUrlBuilder(RuleType::UMS, "").GetPrefixes(),
        ElementsAre("http://" + service.HostAndPort()));
    // The metadata is searched for plainly and in its JSON form, where escaped quotes would hide
    // it from the plain search.
    for (const std::string& secret :
         {vantle->UDID(), vantle->Configuration().SecretKey, Deployment::Text("gateway.key"),
          Deployment::Text("gateway.token"), game.conf.metaData, Json(game.conf.metaData).dump()})
        EXPECT_FALSE(Logged(secret)) << secret;
}

TEST_F(SdkStart, AnswersFromTheNextHostWhenOneFails) {
    for (const char* trouble : {"once cut appconf", "once nonsense appconf", "once fail 500 appconf"}) {
        const int before = service.CountOf("appconf");
        service.Tell(trouble);
        EXPECT_EQ(Start(), "fresh ") << trouble;
        EXPECT_EQ(service.CountOf("appconf") - before, 2) << trouble;
    }
    // Only the first host changes, to a port where nothing is expected to listen.
    Deployment::Override({{"hosts", {{"configuration", "http://127.0.0.1:1"}}}});
    EXPECT_EQ(Start(), "fresh ") << "host 1 is down";
}

TEST_F(SdkStart, GivesASlowHostFiveSeconds) {
    service.Tell("once delay 60 appconf");
    Initialize();
    const double begin = Clock::Now();
    // Frames of no length run until the request has arrived, so that this wait doesn't use up the
    // five seconds; then 0.05 a frame makes about 100 frames.
    FramesUntil([&] { return service.CountOf("appconf") == 1; }, 0);
    FramesUntil([&] { return !game.told.empty(); }, 0.05);
    EXPECT_EQ(game.told, "fresh ");
    EXPECT_GE(Clock::Now() - begin, 5);
}

TEST_F(SdkStart, FallsBackOnTheStoredConfiguration) {
    service.Tell("cut appconf");
    EXPECT_EQ(Start(), "nothing ");
    // Each of the three hosts is asked once before the facade gives up.
    EXPECT_EQ(service.CountOf("appconf"), 3);
    service.Tell("well");
    EXPECT_EQ(Start(), "fresh ");
    const JUXAppConf fresh = game.conf;
    for (const char* trouble : {"cut appconf", "nonsense appconf", "fail 404 appconf"}) {
        service.Tell(trouble);
        EXPECT_EQ(Start(), "stored ") << trouble;
        EXPECT_EQ(game.conf.rawString, fresh.rawString);
        EXPECT_EQ(game.conf.metaData, fresh.metaData);
        EXPECT_EQ(game.conf.id, 42);
        EXPECT_EQ(game.conf.node, "") << "true only when it was fetched";
    }
}

TEST_F(SdkStart, AnEndedFacadeTellsNothing) {
    service.Tell("once delay 1 appconf");
    Initialize();
    FramesUntil([&] { return service.CountOf("appconf") == 1; }, 0);
    // The request is on its way when the facade ends. Neither the timeout, which would ask the
    // next host, nor the late answer, let in by a real second of sleep, may reach the game or make
    // a second request.
    vantle->Uninitialize("1002");
    vantle.reset();
    Frame(6);  // the host's time is over
    std::this_thread::sleep_for(std::chrono::seconds(1));
    Frames(50);
    EXPECT_EQ(game.told, "");
    EXPECT_EQ(service.CountOf("appconf"), 1);

    game.initialized = [&] {  // from inside the loader's own call
        vantle->Uninitialize("");
        vantle.reset();
    };
    EXPECT_EQ(Start(), "fresh ");
    EXPECT_FALSE(vantle);
    Frames(3);
}

TEST_F(SdkStart, AnUnknownGameIdCanBeLeftAgain) {
    EXPECT_THROW(Initialize("unknown"), std::out_of_range);
    EXPECT_EQ(vantle->Configuration().GameId, "unknown");
    EXPECT_EQ(Start(), "fresh ");
}

TEST_F(SdkStart, MilestonesAreTriedThreeTimes) {
    vantle = std::make_unique<Vantle>(Provider("1001"));
    vantle->SetAdvertisingListener(&game);
    game.delivers = false;
    // Starts the same facade again, with no game listener and no frames, so the words come from
    // the calls and the posted login alone.
    const auto start = [&] {
        game.told.clear();
        vantle->Initialize("server_config", nullptr);
        Post("LOGINED");
        vantle->Uninitialize("");
        return game.told;
    };
    EXPECT_EQ(start(), "install signup launch ");
    EXPECT_EQ(start(), "install signup ") << "one launch a day";
    const std::int64_t yesterday = DateTimeHelper::GetNowTimeStamp() - 86400;
    // Puts the first login one day back, which makes this start the day-two one. Install and
    // signup are told a third time and now delivered, so the next start is silent.
    Settings::SetText("jux.sdk.primary.first.logined.date", std::to_string(yesterday));
    game.delivers = true;
    EXPECT_EQ(start(), "install signup day2 ");
    EXPECT_EQ(start(), "");
    EXPECT_EQ(Settings::GetInt("jux.sdk.primary.ad.installed.times"), 3);
}

TEST_F(SdkStart, TellsTheGameOfSessionErrors) {
    Initialize();
    vantle->SetSessionErrorListener(&game);
    for (const char* name : {"SESSION_EXPIRED", "SESSION_INVALIDED", "ACCOUNT_NOT_ALLOW_OPERATION"})
        Post(name);
    EXPECT_EQ(game.told, "110101 110102 banned ");
    vantle->Uninitialize("");
    Post("SESSION_EXPIRED");
    EXPECT_EQ(game.told, "110101 110102 banned ");
}

TEST_F(SdkStart, StartupSaysWhenItIsDone) {
    EXPECT_EQ(Start(), "fresh ");
    int done = 0;
    vantle->Startup(nullptr, {this, [&] { ++done; }});
    // The callback waits for a frame, even though the configuration is there already.
    EXPECT_EQ(done, 0);
    Frames(3);
    EXPECT_EQ(done, 1);
}

}  // namespace
}  // namespace JUX
