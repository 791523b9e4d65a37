/*
 * Checks the loading overlay and the download state that reports through it. The Overlay fixture
 * loads the window with its logo showing, and the tests then set up questions, progress or
 * notices, run frames and read the texts that appear. Download adds a StateDownload and pretended
 * asset files, so that sizes and failures are under the test's control. Frame counts matter
 * throughout, since loading, the logo and the bar all move on with the frames.
 */
#include <chrono>

#include <fmt/core.h>
#include <gmock/gmock.h>

#include "account/overlay/UIHintLoading.h"
#include "account/sdk/BraskData.h"
#include "engine/assets/Assets.h"
#include "engine/render/Screen.h"
#include "engine/system/Settings.h"
#include "engine/ui/controls/Slider.h"
#include "session/StateCoroutine.h"
#include "session/SysPlugin.h"
#include "states/start/StateDownload.h"
#include "ui/Shown.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Overlay : ShownWindows {
    // The logo is shown from the load's callback, as the window doesn't exist before that. Tests
    // that need the content visible call EndLogo() first.
    Overlay() {
        UIHintLoading::Load({this, [] { Shown().ShowLogo(true); }});
        Run(2);
    }
    ~Overlay() override {
        // A test may end without a window, as the first one does after its failed load.
        if (UIHintLoading::Instance()) UIHintLoading::Instance()->object->Destroy();
        Run(3);
    }

    static UIHintLoading& Shown() { return *UIHintLoading::Instance(); }
    static const Object& Node(std::string_view name) { return *Shown().object->FindDeep(name); }
    static void EndLogo() { Run(20); }
    static float Bar() { return Node("_downloadProgress").Get<Slider>()->Value(); }
};

TEST_F(Overlay, IsThereOnceForAllWhoAskForIt) {
    // The window already exists, so the callback runs inside Load, before any frame.
    UIHintLoading::Load(Note("at once"));
    EXPECT_THAT(told, ElementsAre("at once"));
    const Object* root = Shown().object->Parent();
    Shown().object->Destroy();
    EXPECT_FALSE(UIHintLoading::Instance());
    // Both requests come while the window is still loading. They have to share one window and be
    // answered in the order they were made.
    UIHintLoading::Load(Note("first"));
    UIHintLoading::Load(Note("second"));
    Run(3);
    EXPECT_THAT(told, ElementsAre("at once", "first", "second"));
    EXPECT_EQ(root->ChildCount(), 1);
    EXPECT_TRUE(root->IsShown());
    Shown().object->Destroy();
    Run(2);
    EXPECT_FALSE(root->IsShown());

    // The callback must come even when the window can't be loaded, or whoever waits for it would
    // never go on. Instance() then stays null, so callers have to check it.
    Assets::Pretend("windows/UIHintLoading.json", std::nullopt);
    Assets::FreeUnused();
    UIHintLoading::Load(Note("without it"));
    Run(3);
    Assets::StopPretending();
    EXPECT_THAT(told, Contains("without it"));
    EXPECT_FALSE(UIHintLoading::Instance());
}

TEST_F(Overlay, QuestionsWaitForTheLogo) {
    // The retry handler opens the next question while the first is still being answered, so
    // closing the old one must not take the new one with it. The size is shown in units of
    // 1,048,576 bytes: 1,572,864 gives 1.500.
    Shown().SetupRetry({&Shown(), [] { Shown().SetupDownload(1'572'864, {}); }});
    Run(2);
    EXPECT_FALSE(Node("_hint").IsShown());
    EXPECT_FALSE(Node("_loadingRoot").IsShown());
    EndLogo();
    EXPECT_TRUE(Node("_loadingRoot").IsShown());
    EXPECT_THAT(TextsOf(Node("_hint")), Contains("Try again"));
    // The retry fails at once and asks again.
    Press(Node("_hint"), "Try again");
    EXPECT_THAT(TextsOf(Node("_hint")), Contains(HasSubstr("1.500")));
    Press(Node("_hint"), "Download");
    EXPECT_FALSE(Node("_hint").IsShown());
}

TEST_F(Overlay, RetryTextsGoByTheLanguageWithoutTables) {
    const int before = SysPlugin::Sys_GetLanguage();
    Settings::SetInt("lang", 41);
    // The window is built anew after the language has changed. This load doesn't show the logo, so
    // the question can be read without EndLogo().
    Shown().object->Destroy();
    UIHintLoading::Load({});
    Run(2);
    Shown().SetupRetry({});
    EXPECT_THAT(TextsOf(Node("_hint")), Contains("重試"));
    Settings::SetInt("lang", before);
}

TEST_F(Overlay, TheBarGlidesButJumpsToItsEnds) {
    EndLogo();
    Shown().SetProgressType(ProgressType::Downloading);
    // Sets a target that the bar approaches over the next frames: still 0 right after the call, in
    // between after one frame and at 0.5 after five.
    Shown().UpdateProgress(0.5f);
    EXPECT_EQ(Bar(), 0);
    Run(1);
    EXPECT_GT(Bar(), 0);
    EXPECT_LT(Bar(), 0.5f);
    Run(4);
    EXPECT_FLOAT_EQ(Bar(), 0.5f);
    EXPECT_THAT(TextsOf(Node("_loadingRoot")), Contains("Downloading 50.00%"));
    // Values above 1 are cut to 1, and this end is reached without running a frame.
    Shown().UpdateProgress(1.7f);
    EXPECT_EQ(Bar(), 1);
}

TEST_F(Overlay, AForcedUpdateCantBePutOff) {
    EndLogo();
    Shown().SetupUpdateStore("new", "", false);
    EXPECT_THAT(TextsOf(Node("_update")), Contains("Later"));
    // The last argument forces the update: it removes "Later", and the window stays open even
    // after "Update" is pressed, so there is no way past it.
    Shown().SetupUpdateStore("new", "", true);
    EXPECT_THAT(TextsOf(Node("_update")), testing::Not(Contains("Later")));
    Press(Node("_update"), "Update");
    EXPECT_TRUE(Node("_update").IsShown());
}

TEST_F(Overlay, WhenMaintenanceIsOverTheStartBeginsAnew) {
    EndLogo();
    const auto now = static_cast<std::int64_t>(BraskData::Instance().JuxServerTime);
    // Dropping the fraction keeps the countdown exact. 100 * 3600 + 61 seconds is shown as 100 h 1
    // min 1 s, so hours are not turned into days.
    BraskData::Instance().JuxServerTime = static_cast<double>(now);
    Shown().SetupMaintain("closed", now + 100 * 3600 + 61, "");
    EXPECT_THAT(TextsOf(Node("_maintain")), Contains("Back in 100 h 1 min 1 s"));
    Shown().SetupMaintain("closed", now - 1, "");
    Run(25);
    EXPECT_TRUE(Node("_maintain").IsShown());
    // The end has already passed, yet the notice stays for a while. Clearing the log here proves
    // that the new start comes together with its closing.
    log.clear();
    Run(10);
    EXPECT_FALSE(Node("_maintain").IsShown());
    EXPECT_THAT(log, Contains(HasSubstr("StateLoadGameData")));
}

/// The state by itself: nothing follows it.
struct Download : Overlay {
    Download() {
        host->Add<StateCoroutine>();
        EndLogo();
        log.clear();
    }
    ~Download() override {
        host->Destroy();
        Assets::StopPretending();
    }

    /// What no earlier run has got: 10 MB of "video", and 30 MB of "pk1" in files that come one a frame. The
    /// last of them can't be found.
    void Miss() {
        // The clock makes the names new for each run, so files fetched by an earlier run can't
        // count as present.
        const std::string run = std::to_string(std::chrono::system_clock::now().time_since_epoch().count());
        std::string pk1;
        for (int i = 0; i < 15; ++i) {
            last = fmt::format("pk1 {} {}", run, i);
            Assets::Pretend(last, "");
            // Fifteen files of 2 << 20 bytes make 30 MB, which with the 10 MB of video gives the
            // 40.000 that the question shows.
            pk1 += fmt::format("{}\"{}\": {}", i ? "," : "", last, 2 << 20);
        }
        // Replaces the empty content that the loop has just given the last file, so pk1 fails at
        // its very end.
        Assets::Pretend(last, std::nullopt);
        Assets::Pretend("video" + run, "");
        Assets::Pretend("groups.json", fmt::format(R"({{"video": {{"video{}": {}}}, "pk1": {{ {} }} }})", run,
                                                   10 << 20, pk1));
    }
    bool IsOver() const { return testing::Matches(Contains(HasSubstr("StateLaunch")))(log); }
    static Texts Question() { return TextsOf(Node("_hint")); }

    Object* host = Object::Create("host");
    std::string last;
    StateDownload state;
};

TEST_F(Download, NothingMissingLeadsOnAfterAMoment) {
    host->Add<SysPlugin>();
    state.Init(nullptr);
    Run(4);
    // The state lowers the frame rate to 20 while it works, and Del() has to bring it back to 30.
    EXPECT_EQ(Screen::FrameRate(), 20);
    EXPECT_THAT(Question(), IsEmpty());
    EXPECT_FALSE(IsOver());
    Run(4);
    EXPECT_TRUE(IsOver());
    EXPECT_TRUE(StateDownload::_IsFinish());
    state.Del();
    Run(2);
    EXPECT_EQ(Screen::FrameRate(), 30);
}

TEST_F(Download, AFailedGroupIsTriedAgainAlone) {
    Miss();
    state.Init(nullptr);
    Run(4);
    EXPECT_THAT(Question(), Contains(HasSubstr("40.000")));
    Press(Node("_hint"), "Download");
    Run(15);
    EXPECT_GT(Bar(), 0.5f);
    EXPECT_LT(Bar(), 0.9f);
    Run(5);
    EXPECT_THAT(Question(), Contains("Try again"));
    // Now the missing file can be found. The log is cleared so that any mention of video after the
    // retry would show that the finished group was fetched again.
    Assets::Pretend(last, "");
    log.clear();
    Press(Node("_hint"), "Try again");
    Run(12);
    EXPECT_TRUE(IsOver());
    EXPECT_THAT(log, testing::Not(Contains(HasSubstr("video"))));
}

TEST_F(Download, AnUnknownSizeIsNoEmptyGroup) {
    // An unreadable list must lead to a question, not pass for nothing to download. An empty but
    // valid list does mean that, so the retry leads on.
    Assets::Pretend("groups.json", "broken");
    state.Init(nullptr);
    Run(12);
    EXPECT_FALSE(IsOver());
    Assets::Pretend("groups.json", "{}");
    Press(Node("_hint"), "Try again");
    Run(12);
    EXPECT_TRUE(IsOver());
}

}  // namespace
