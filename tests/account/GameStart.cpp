/*
 * Drives the start of the account SDK against a local service and checks whether the game may go
 * on. Begin() replays one run of the program: it stores and reloads the settings, clears
 * leftovers, calls Init and waits for its callback or a telling log line. The tests first shape
 * the service's answers, the settings or BraskData, then call Begin() and read the outcome from
 * the same places. BraskData is shared by the whole process, so the fixture clears flags on the
 * way in and out. The last two tests call the configuration parser and the version comparison
 * directly.
 */
#include "account/JUXSDKProcess.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/JUXSDKManager.h"
#include "account/sdk/VantleInstance.h"
#include "buying/adverts/PlayerAds.h"
#include "engine/system/Device.h"
#include "engine/system/ciphers/ProtectedStore.h"
#include "sdk/modules/AccountTest.h"

namespace JUX {
namespace {

/// The start of the SDK as the login state asks for it, with the local service.
class GameStart : public AccountTest {
protected:
    GameStart() { data.SetAnnounceMentFlags(false, false, false); }
    // Later tests in the same process get the same singletons, so a maintenance or expired session
    // left behind here would hold back their start too.
    ~GameStart() override {
        VantleInstance::Reset("");
        data.SetMaintainStatus(false);
        data.SetAnnounceMentFlags(false, false, false);
        data.UpdateCheckMsgFlag(false);
        data.UpdateSessionExpiredStatus(false);
    }

    /// What a new run of the program does. Whether the game may go on.
    bool Begin() {
        // Writing comes before loading, so that values a test has just set are in the store when
        // the start reads them back.
        Settings::Write();
        Settings::Load();
        // The maintenance and announcement flags are left alone here, because
        // NoticesHoldTheGameBack sets them before the call and expects the start to heed them.
        data.ResetBrask();
        data.UpdateCheckMsgFlag(false);
        data.UpdateSessionExpiredStatus(false);
        // Lines of an earlier start would otherwise end the wait below at once.
        sdkLog.clear();
        int ends = 0;
        JUXSDKManager::Instance().Init({this, [&] { ++ends; }});
        // The callback comes when the game may go on. A start that is held back never calls it, so
        // the wait also ends on log lines that mark a relogin, an expired session or a finished
        // initialisation.
        FramesUntil([&] {
            return ends > 0 || Logged("check is need reLogin") || Logged("Login Session Expried") ||
                   Logged("Brask Init Success!!");
        });
        // Gives a callback that follows the log line time to arrive, and lets a wrong second one
        // show up in the check below.
        Frames(20);
        EXPECT_LE(ends, 1);
        return ends == 1;
    }

    BraskData& data = BraskData::Instance();
};

TEST_F(GameStart, TheFirstMakesAGuestAndTheSecondRemembersIt) {
    EXPECT_TRUE(Begin());
    const std::string id = Settings::GetText("juxID"), key = ProtectedStore::Get("juxToken");
    EXPECT_EQ(id, CurrentId());
    EXPECT_EQ(key, JUXSession::CurrentSession()->GetAccesskey());
    EXPECT_TRUE(data.IsGetJUXServerTime);
    EXPECT_EQ(Settings::GetText("appconfig_gameid"), "1001");
    const std::string firstLog = sdkLog;

    EXPECT_TRUE(Begin());
    EXPECT_EQ(Settings::GetText("juxID"), id);
    EXPECT_LE(service.CountOf("member/guest"), 1) << "none when an earlier test has made it";
    // Neither start may leak the token or the device ids into the log or the plain settings file.
    // A missing value fails as well, since an empty string is found at position 0.
    for (const std::string& secret : {key, Device::UniqueId(), UDIDManager::SharedInstance().GetUDID()}) {
        EXPECT_EQ((firstLog + sdkLog).find(secret), std::string::npos);
        EXPECT_EQ(Files::Read("settings.json").value_or("").find(secret), std::string::npos);
    }
}

TEST_F(GameStart, GoesOnWithoutAConfigurationButNotWithoutALogin) {
    service.Tell("fail 500 appconf");
    EXPECT_TRUE(Begin()) << "with what the game has";
    EXPECT_EQ(Settings::GetText("appconfig_gameid"), "");
    service.Tell("nonsense appconf");
    EXPECT_TRUE(Begin());
    service.Tell("well");
    EXPECT_TRUE(Begin());
    // The good start just before has left a stored configuration, so this failure falls back on
    // it, unlike the first one. The time flag is cleared by hand to prove that this start sets it
    // again.
    service.Tell("fail 500 appconf");
    data.IsGetJUXServerTime = false;
    EXPECT_TRUE(Begin());
    EXPECT_TRUE(Logged("AppConf content : Update")) << "the stored copy";
    EXPECT_TRUE(data.IsGetJUXServerTime) << "else a stored maintenance never ends";

    // With the settings gone there is no remembered login to fall back on, so cutting off the
    // client calls stops the start at the LOGIN stage. The same process must still be able to
    // start once the service is well.
    Settings::DeleteAll();
    service.Tell("cut client/");
    EXPECT_FALSE(Begin());
    EXPECT_TRUE(Logged("OnFailed now stage : LOGIN"));
    service.Tell("well");
    EXPECT_TRUE(Begin());
}

TEST_F(GameStart, AnExpiredSessionLeadsBackToTheLogin) {
    EXPECT_TRUE(Begin());
    JUXSession::CurrentSession()->InvalidateCurrentSession();
    EXPECT_FALSE(Begin());
    EXPECT_TRUE(Logged("Login Session Expried Code: 110101"));
    EXPECT_TRUE(Logged("StateLoginJUX"));
    EXPECT_TRUE(data.IsExpiredLogin);
}

TEST_F(GameStart, AnUnknownGameIdIsForgotten) {
    // Nothing is repaired between the two starts, so the second can pass only if the first has
    // dropped the bad id.
    Settings::SetText("current_gameid", "nonsense");
    EXPECT_FALSE(Begin());
    EXPECT_TRUE(Logged("Stage Success : INIT"));
    EXPECT_TRUE(Logged("server_config Error..."));
    EXPECT_TRUE(Begin());
}

TEST_F(GameStart, NoticesHoldTheGameBack) {
    service.Tell("fail 500 appconf");  // what is set below stays
    ASSERT_TRUE(Begin());
    Settings::SetText("appconfig_gameid", "1001");
    const Json self = Json::parse(R"([{"userList": ")" + CurrentId() + R"("}])");
    const std::int64_t now = static_cast<std::int64_t>(data.JuxServerTime);
    // The first three columns are set up, the last two expected. Maintenance stops the start
    // unless the player is on the list; a wanted update raises the notice flag but still lets
    // Begin() return true.
    const struct {
        bool isMaintained, isOnList, wantsUpdate;
        bool isNoticed, goesOn;
    } cases[] = {{false, false, false, false, true},
                 {true, false, false, true, false},
                 {true, true, false, false, true},
                 {true, true, true, true, true},  // the login state looks at the flag itself
                 {false, false, true, true, true}};
    for (const auto& one : cases) {
        data.SetMaintainStatus(one.isMaintained);
        // The server's time lies inside this window, so whether maintenance holds depends on the
        // status flag alone.
        data.SetMaintainTimeData(now - 100, now + 1000);
        data.SetJUXWhiteList(one.isOnList ? self : Json::array());
        data.SetAnnounceMentFlags(false, one.wantsUpdate, false);
        EXPECT_EQ(Begin(), one.goesOn);
        EXPECT_EQ(data.HasCheckMsgFlag, one.isNoticed);
    }
    // The last case has left the update flag set, so what keeps the notice away is the stored
    // configuration's game id differing from the current one.
    Settings::SetText("appconfig_gameid", "another");
    EXPECT_TRUE(Begin());
    EXPECT_FALSE(data.HasCheckMsgFlag) << "it was another game's configuration";
}

TEST_F(GameStart, ReadsWhatTheConfigurationSays) {
    data.NowJuxGameID = "1001";
    JUXSDKProcess::ParseAppConfig(R"({
        "Messages": {"content": {"maintain": "Closed [TIME], then [REWARD] coins", "login": "Hello"}},
        "Update": {"isMaintain": {"state": 1, "startAt": "2023-01-31 08:00:00", "endAt": "2023/2/1 8:30"},
                   "maintainItemNum": 5, "googleUrl": "https://example.org/store"},
        "LoginBox": {"forceVersion": "0.0.1", "version": "999.0.0", "ShowLoginPop": 1},
        "InformedConsent": {"mode": "Asap"}, "Misc": {"adMoney": "0", "rating": {"a": 1}},
        "LoginServer": [{"host": "example.org", "port": 81}],
        "streams": {"secret": "stream-secret"}})");
    EXPECT_TRUE(data.IsMaintain);
    // 08:00 at five hours behind UTC is 13:00 UTC, which gives 1675170000. The end date shows that
    // slashes, single digits and missing seconds are accepted too.
    EXPECT_EQ(data.StartTimeZone, 1675170000) << "its dates lie five hours behind UTC";
    EXPECT_EQ(data.EndTimeZone, 1675258200);
    EXPECT_THAT(data.MaintainMsg, testing::MatchesRegex("Closed 2023-.* - 2023-.*, then 5 coins"));
    EXPECT_EQ(data.LoginPopMsg, "Hello");
    // The forced version 0.0.1 is older than the game and the offered 999.0.0 is newer, so the
    // player is prompted but not forced.
    EXPECT_FALSE(data.IsShowForceVer);
    EXPECT_TRUE(data.IsShowPromptVer);
    EXPECT_TRUE(data.IsShowLoginPop);
    EXPECT_EQ(data.UpdateVerURL, "https://example.org/store");
    EXPECT_EQ(data.UseAgreementType, AgreementType::Kindly);
    EXPECT_EQ(data.GetConfigLoginServer(0)->port, "81");
    EXPECT_FALSE(PlayerAds::AdMobShowFlag);
    EXPECT_FALSE(Logged("stream-secret"));
    JUXSDKProcess::ParseAppConfig(R"({"Update": {}})");
    EXPECT_FALSE(data.IsMaintain) << "who waits for its end gets in as well as who comes";

    // Values of the wrong type or form count as absent: the maintenance stays off, the address
    // becomes empty and [TIME] is left in the text.
    JUXSDKProcess::ParseAppConfig(R"({
        "Update": {"isMaintain": {"startAt": "soon"}, "googleUrl": null},
        "LoginBox": "nothing", "Messages": {"content": {"maintain": "Until [TIME]"}}, "Misc": {"adMoney": "1"}})");
    EXPECT_FALSE(data.IsMaintain);
    EXPECT_EQ(data.MaintainMsg, "Until [TIME]") << "nobody knows when";
    EXPECT_EQ(data.UpdateVerURL, "");
    EXPECT_TRUE(PlayerAds::AdMobShowFlag);
    for (const char* broken : {"", "[]", "{\"Update\": {\"isMaintain\": 7}}", "{\"LoginServer\": 7}"})
        EXPECT_NO_THROW(JUXSDKProcess::ParseAppConfig(broken)) << broken;
}

TEST_F(GameStart, ComparesVersions) {
    // Build 591 is appended to the installed version for the comparison, so the same version with
    // build 592 counts as newer.
    const std::string now = Device::AppVersion() + ".591";
    const std::string major = now.substr(0, now.find('.'));
    // Parts are compared as numbers from the left, and the first that differs decides. A part too
    // large for an int or not a number must give false instead of an exception.
    const std::pair<std::string, bool> cases[] = {
        {"", false},
        {now, false},
        {Device::AppVersion() + ".592", true},
        {std::to_string(std::stoi(major) + 1), true},
        {major + ".-1.600", false},  // an older one, whatever its build
        {"999999999999.0", false},
        {"1.x", false}};
    for (const auto& [version, isNewer] : cases)
        EXPECT_EQ(JUXSDKProcess::checkTargetVerOverNowVer(version), isNewer) << version;
}

}  // namespace
}  // namespace JUX
