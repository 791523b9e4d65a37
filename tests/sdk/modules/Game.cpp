/*
 * Drives the shared objects between the game and its account SDK and checks what the player sees,
 * what goes to the log and what stays in the settings. The fixture adds an error builder and a
 * frame loop, because answers from the web come in later frames. A typical test sets shared state,
 * calls one entry point, runs frames until a visible sign appears and then compares. Windows, the
 * facade and the log level are shared, so tests close, reset or set them back by hand.
 */
#include <gmock/gmock.h>

#include "account/sdk/BraskData.h"
#include "account/sdk/JUXLog.h"
#include "account/sdk/JUXNativeUtils.h"
#include "account/sdk/JUXSDKManager.h"
#include "account/sdk/Localization.h"
#include "account/sdk/VantleInstance.h"
#include "account/sdk/ViewUtil.h"
#include "data/StringReader.h"
#include "engine/Frame.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "engine/web/Web.h"
#include "sdk/core/SdkTest.h"
#include "ui/UIManager.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIScreenBlock.h"

namespace JUX {
namespace {

class SdkGlue : public SdkTest {
protected:
    // The second code becomes the underlying error, which the readable form puts after a hyphen:
    // "110202" and "3000" read as 110202-3000.
    static JUXError MakeError(const std::string& code, const std::string& base) {
        return JUXError::Error(code).SetUnderlyingError(JUXError::Error(base));
    }
    // Gives up after 5000 frames, so a lost answer fails the test instead of hanging it. The short
    // sleep happens only while a web request is running, since frames alone would be used up
    // faster than a real answer can arrive. A timeout is an EXPECT failure, so the lines after the
    // call still run.
    static void RunUntil(const std::function<bool()>& done) {
        for (int frame = 0; frame < 5000 && !done(); ++frame) {
            if (Web::IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
            ::Frame::Run(0.02, false);
        }
        EXPECT_TRUE(done());
    }
};

TEST_F(SdkGlue, ShowsEachErrorInItsWords) {
    const std::string expired = StringReader::GetString(1811424);
    // `isShown` tells whether the message reaches the player when the last argument of
    // `ShowJUXException` is true. Where it is false, the same text has to turn up in the log
    // instead.
    const struct {
        JUXError error;
        std::string text;
        bool isShown;
    } cases[] = {{MakeError("110202", "3000"), "failed: 110202-3000", true},
                 {MakeError("111409", "910"), expired, true},
                 {MakeError("110404", "911"), StringReader::GetString(1811425), true},
                 {MakeError("111504", "910"), "failed: 111504-910", false},
                 {MakeError("114103", "114103"), "failed: 114103-114103", false},
                 {JUXError::Error("-1"), "failed: -1", false}};
    // The hint is opened once and waited for, so its object and its text can be looked up. The
    // loop below closes it and then checks it right after each call, without running a frame.
    UIManager::OpenUI<UIHint>();
    RunUntil([] { return UIManager::IsShow<UIHint>(); });
    const Object* window = UIManager::GetUI<UIHint>()->object;
    const Text* content = window->FindDeep("content")->Get<Text>();
    for (const auto& one : cases) {
        UIManager::CloseUI<UIHint>();
        // Without this, a line logged for an earlier case could satisfy the check of this one.
        sdkLog.clear();
        ViewUtil::ShowJUXException("failed: {0}", one.error, true);
        EXPECT_EQ(UIManager::IsShow<UIHint>(), one.isShown) << one.text;
        if (one.isShown) {
            EXPECT_EQ(content->GetText(), one.text);
        }
        EXPECT_EQ(Logged("showToastMessage code: " + one.text), !one.isShown);
        // With false as the last argument the message is logged in each case, also for the errors
        // that would otherwise open the hint.
        ViewUtil::ShowJUXException("failed: {0}", one.error, false);
        EXPECT_TRUE(Logged("showToastMessage code: " + one.text));
    }
    ViewUtil::ShowJUXException("failed: {1}", cases[0].error, true);
    EXPECT_FALSE(UIManager::IsShow<UIHint>()) << "a broken text shows nothing";

    // Cleared first, so that the flag found after the click can only come from the button of the
    // expired-session hint.
    BraskData::Instance().UpdateSessionExpiredStatus(false);
    ViewUtil::ShowJUXException("", cases[1].error, true);
    window->FindDeep("typeYes")->GetBelow<Button>()->click();
    EXPECT_TRUE(BraskData::Instance().IsExpiredLogin);
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
}

TEST_F(SdkGlue, KnowsWhenMaintenanceStopsWhom) {
    BraskData& data = BraskData::Instance();
    // The server's time is fixed at second 1000, so the windows below don't depend on the clock.
    // The start belongs to a window and the end doesn't: 1000 to 1001 counts as maintenance, 900
    // to 1000 no longer does.
    data.SetJUXServerTime(JUXEasternStandardTime::InitWithTimestampOfSecond(1000));
    data.SetMaintainStatus(true);
    const std::tuple<int, int, bool> windows[] = {
        {900, 1100, true}, {1000, 1001, true}, {900, 1000, false}, {1001, 1100, false}};
    for (const auto& [start, end, expected] : windows) {
        data.SetMaintainTimeData(start, end);
        EXPECT_EQ(data.IsUnderMaintenance(), expected) << start << " to " << end;
    }
    // An id may come as text or as a number, so 8 matches "8". Entries with an empty or absent id
    // must not let in a player whose id is empty.
    data.SetJUXWhiteList(Json::parse(R"([{"userList": "7"}, {"userList": ""}, {}, {"userList": 8}])"));
    EXPECT_TRUE(data.CheckInWhiteList("7"));
    EXPECT_TRUE(data.CheckInWhiteList("8"));
    EXPECT_FALSE(data.CheckInWhiteList(""));
}

TEST_F(SdkGlue, AReportLocksTheScreenUntilItIsAnswered) {
    VantleInstance::SetConfigurationProvider(Provider("1001"));
    // Showing the hint once beforehand lets the check below expect it directly after the call,
    // with no frames in between.
    UIManager::OpenUI<UIHint>();
    RunUntil([] { return UIManager::IsShow<UIHint>(); });
    UIManager::CloseUI<UIHint>();
    BraskData::Instance().IngameReport("7", "Somebody", "");
    EXPECT_TRUE(UIManager::IsShow<UIHint>()) << "nothing to report";
    EXPECT_FALSE(UIManager::IsShow<UIScreenBlock>());
    UIManager::CloseUI<UIHint>();

    bool isOver = false;
    // Must be added before the report is sent. The event fires when the screen is unlocked, which
    // may not happen within the call itself, hence the check for false before any frame runs.
    UIScreenBlock::OnUnLockEventOneTime().Add({this, [&] { isOver = true; }});
    BraskData::Instance().IngameReport("7", "Somebody", "a rude word");
    EXPECT_FALSE(isOver);
    RunUntil([&] { return isOver; });

    UIManager::CloseUI<UIHint>();
    BraskData::Instance().IngameReport("7", "Somebody", "a rude word");
    // The report is still unanswered here. The block is closed and a second lock is taken, so when
    // the answer comes, its hint appears while the block of `another` has to stay.
    UIManager::CloseUI<UIScreenBlock>();  // as it does by itself after a time
    const ScreenLock another;
    RunUntil([] { return UIManager::IsShow<UIHint>(); });
    EXPECT_TRUE(UIManager::IsShow<UIScreenBlock>()) << "the late answer lifts its own lock only";
    VantleInstance::Reset("");
}

TEST_F(SdkGlue, FindsItsGameId) {
    BraskData& data = BraskData::Instance();
    Settings::SetText("current_gameid", "stored");
    EXPECT_EQ(data.GetJuxGameID(), "stored");
    // {0} takes the game id and {1} the token, which is percent-encoded in lower case: "t+&="
    // becomes t%2b%26%3d.
    data.SetNewsEventURL("https://example.org/{0}?token={1}");
    EXPECT_EQ(data.GetNewsURL("t+&="), "https://example.org/stored?token=t%2b%26%3d");
    data.ResetJuxGameID();
    // Asking after the reset also writes the id back to the settings, so this call has to come
    // before the settings are read.
    const std::string usual = data.GetJuxGameID();
    EXPECT_EQ(Settings::GetText("current_gameid"), usual);
    EXPECT_NO_THROW(Configure(usual)) << "the settings know it";
}

TEST_F(SdkGlue, TheFacadeIsMadeAnewForAnotherGame) {
    VantleInstance::SetConfigurationProvider(Provider("1001"));
    Vantle& first = VantleInstance::Get();
    EXPECT_EQ(&first, &VantleInstance::Get());
    // The reference turns false once its object is destroyed, which shows that the reset really
    // removed the old facade.
    const Ref<Vantle> kept = &first;
    VantleInstance::Reset("1002");
    EXPECT_FALSE(kept);
    // A repeated reset finds no facade to remove and must do no harm.
    VantleInstance::Reset("1002");
    VantleInstance::SetConfigurationProvider(Provider("1002"));
    EXPECT_TRUE(BraskData::Instance().AgreementSigning().IsAlive());
    VantleInstance::Reset("");
}

TEST_F(SdkGlue, APlatformTokenComesToTheFrame) {
    std::string received;
    JUXNativeUtils::FetchGooglePlayToken(
        {this, [&](bool succeed, const std::string& token) { received = succeed ? token : "none"; }});
    // The token may not arrive within the call; it is delivered in a later frame. "none" would
    // mean that the platform refused.
    EXPECT_EQ(received, "");
    FramesUntil([&] { return !received.empty(); });
    EXPECT_NE(received, "none");
    EXPECT_FALSE(Logged(received));

    const Ref<JUXSDKManager> first = &JUXSDKManager::Instance();
    std::string order;
    // One queued action runs per frame, in the order of queuing: "1" after the first frame, "12"
    // after the second.
    first->RunInMainThread({this, [&] { order += "1"; }});
    first->RunInMainThread({this, [&] { order += "2"; }});
    Frame();
    EXPECT_EQ(order, "1");
    Frame();
    EXPECT_EQ(order, "12");
    first->object->Destroy();
    EXPECT_NE(&JUXSDKManager::Instance(), nullptr) << "made again";
}

TEST_F(SdkGlue, LogsFromALevelOn) {
    JUXLog::SetLevel(JUXLog::LEVEL::WARNING);
    JUXLog::Debug("hidden {0}", 1);
    JUXLog::Warning("shown {0}", 2);
    // NONE silences errors too. The level is shared, so it goes back to DEBUG before the log is
    // compared.
    JUXLog::SetLevel(JUXLog::LEVEL::NONE);
    JUXLog::Error("hidden");
    JUXLog::SetLevel(JUXLog::LEVEL::DEBUG);
    EXPECT_EQ(sdkLog, "shown 2\n");

    Localization::Init();
    EXPECT_EQ(Localization::GetText("confirm"), "确定");
    EXPECT_EQ(Localization::GetText("missing"), "UnKnow Text Key:missing");
}

}  // namespace
}  // namespace JUX
